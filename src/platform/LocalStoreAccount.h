#pragma once
#include "platform/LocalAnswers.h"
#include "platform/StoreAccount.h"

#include <deque>

namespace seaside {

// An offline account: always logged in and of age. The "cloud" copies are in the data folder.
class LocalStoreAccount : public StoreAccount, public LocalAnswers {
 public:
  explicit LocalStoreAccount(std::string updatePage = {}) : _updatePage(std::move(updatePage)) {}

  std::optional<StoreUser> user = StoreUser{"local", "玩家"};
  bool canCheckPlayTime = true;
  std::deque<int> playTimeResults;  // the results of the next checks; after these, everybody may play

  void Start() override {}
  std::optional<StoreUser> CurrentUser() const override { return user; }
  void Login(Owner owner, Done<StoreUser> done) override;
  void FetchUnionId(Owner owner, Done<std::string> done) override;
  bool StartPlayTimeCheck(const std::string& userId) override;
  bool KeepsSavesOnDevice() const override { return true; }
  void UploadSave(const CloudSave& save, const std::string& coverFile, const std::string& gameFile,
                  Owner owner, Done<Nothing> done) override;
  void ListSaves(Owner owner, Done<std::vector<CloudSave>> done) override;  // newest first
  void DeleteSave(const std::string& id, Owner owner, Done<Nothing> done) override;
  void OpenUpdatePage() override;

 private:
  std::string _updatePage;
};

}  // namespace seaside
