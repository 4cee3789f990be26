#pragma once
#include "engine/base/Event.h"
#include "platform/Answer.h"

#include <optional>
#include <string>
#include <vector>

namespace seaside {

struct StoreUser {
  std::string objectId, nickname;
};

// A copy of a save in the store's cloud.
struct CloudSave {
  std::string id, name, summary;
  std::string modifiedTime;       // local date and time, "2026/03/07 21:05:09"
  std::string coverUrl, gameUrl;  // of listed ones: where DownloadManager finds the two files
};

// The player's account with the store that the game came from.
class StoreAccount {
 public:
  static constexpr int kLoginCancelled = 80002;
  // Results of the play-time check.
  static constexpr int kMayPlay = 500, kSwitchedAccount = 1001, kMayNotPlayNow = 1030, kPlayTimeIsUp = 1050,
                       kCheckAgain = 9002;

  virtual ~StoreAccount() = default;
  virtual void Start() = 0;  // ids and keys come from the settings
  virtual std::optional<StoreUser> CurrentUser() const = 0;
  virtual void Login(Owner owner, Done<StoreUser> done) = 0;
  // The id that the play-time check knows the current user by.
  virtual void FetchUnionId(Owner owner, Done<std::string> done) = 0;

  // Whether someone of the user's age may play now. False when the check can't start; results, of which more
  // may follow while the game runs, come as events.
  virtual bool StartPlayTimeCheck(const std::string& userId) = 0;
  Event<int, const std::string&> onPlayTimeResult;  // code, message

  // Without a cloud, the copies lie in the data folder like the saves themselves.
  virtual bool KeepsSavesOnDevice() const { return false; }
  virtual void UploadSave(const CloudSave& save, const std::string& coverFile, const std::string& gameFile,
                          Owner owner, Done<Nothing> done) = 0;
  virtual void ListSaves(Owner owner, Done<std::vector<CloudSave>> done) = 0;
  virtual void DeleteSave(const std::string& id, Owner owner, Done<Nothing> done) = 0;

  virtual void OpenUpdatePage() = 0;
};

}  // namespace seaside
