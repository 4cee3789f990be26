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
  std::string saveId;             // whose save it is; empty for records of older versions
  std::string modifiedTime;       // local time, for example "2026/03/07 21:05:09"
  std::string coverUrl, gameUrl;  // set in lists: DownloadManager loads the two files from there
};

// The player's account at the store from which the game was downloaded.
class StoreAccount {
 public:
  static constexpr int kLoginCancelled = 80002;
  // The results of the play-time check.
  static constexpr int kMayPlay = 500, kSwitchedAccount = 1001, kMayNotPlayNow = 1030, kPlayTimeIsUp = 1050,
                       kCheckAgain = 9002;

  virtual ~StoreAccount() = default;
  virtual void Start() = 0;  // reads ids and keys from the settings
  virtual std::optional<StoreUser> CurrentUser() const = 0;
  virtual void Login(Owner owner, Done<StoreUser> done) = 0;
  // The id of the current user for the play-time check.
  virtual void FetchUnionId(Owner owner, Done<std::string> done) = 0;

  // Checks whether a user of this age may play now. Returns false if the check can't start. The results are
  // events; more of them can follow during the game.
  virtual bool StartPlayTimeCheck(const std::string& userId) = 0;
  Event<int, const std::string&> onPlayTimeResult;  // the code and the message

  // True if there is no real cloud: the copies are then in the data folder, like the saves.
  virtual bool KeepsSavesOnDevice() const { return false; }
  virtual void UploadSave(const CloudSave& save, const std::string& coverFile, const std::string& gameFile,
                          Owner owner, Done<Nothing> done) = 0;
  virtual void ListSaves(Owner owner, Done<std::vector<CloudSave>> done) = 0;
  virtual void DeleteSave(const std::string& id, Owner owner, Done<Nothing> done) = 0;

  virtual void OpenUpdatePage() = 0;
};

}  // namespace seaside
