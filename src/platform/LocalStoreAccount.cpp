/*
 * Keeps the copies of saves as numbered folders on the disk and answers with canned values for the
 * user and the play-time check. Requests go through Give with a lambda that holds copies of its
 * input and throws when it fails. Upload, list and delete share the same folder, and Numbers tells
 * the first two which copies are there.
 */
#include "platform/LocalStoreAccount.h"

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Text.h"
#include "platform/Platform.h"

#include <algorithm>

namespace seaside {

namespace {

// Each copy is a folder with a number as its name. The record is written last and removed first, so an
// unfinished copy has none and is ignored.
constexpr const char *kRecord = "record.json", *kCover = "cover.png", *kGame = "game.gsave";

Files::Path Folder() { return Files::Data() / "cloud" / "saves"; }

// Returns the numeric folder names, highest first, so front() is the newest copy. If the folder
// can't be opened, `error` takes the failure and the list is empty. Names that ParseInt refuses
// are passed over.
std::vector<int64_t> Numbers(const Files::Path& folder) {
  std::vector<int64_t> numbers;
  std::error_code error;
  for (const auto& entry : std::filesystem::directory_iterator(folder, error))
    if (int64_t number; ParseInt(entry.path().filename().string(), number)) numbers.push_back(number);
  std::sort(numbers.rbegin(), numbers.rend());
  return numbers;
}

// Holds the whole file in memory, and throws with the path that failed.
void Copy(const Files::Path& from, const Files::Path& to) {
  std::string bytes;
  if (!Files::Read(from, bytes)) throw std::runtime_error("can't read " + from.string());
  if (!Files::Write(to, bytes)) throw std::runtime_error("can't write " + to.string());
}

}  // namespace

void LocalStoreAccount::Login(Owner owner, Done<StoreUser> done) {
  const StoreUser known = user.value_or(StoreUser{"local", "玩家"});
  // `user` is set before `done` runs, so the caller's callback already finds the new user in
  // CurrentUser. The check of `account` covers an account that is gone by then.
  const auto login = [account = Ref<LocalStoreAccount>(this), done](const Answer<StoreUser>& answer) {
    if (answer.Succeeded() && account) account->user = answer.value;
    if (done) done(answer);
  };
  Give<StoreUser>("Login", std::move(owner), login, [known] { return known; });
}

void LocalStoreAccount::FetchUnionId(Owner owner, Done<std::string> done) {
  const std::string id = user ? user->objectId : "";
  Give<std::string>("FetchUnionId", std::move(owner), std::move(done), [id] { return id; });
}

// Takes the result from the queue at the call, not when the event comes. With 1030 alone in the
// queue, the first check reports 1030 and the second kMayPlay.
bool LocalStoreAccount::StartPlayTimeCheck(const std::string&) {
  if (!canCheckPlayTime) return false;
  int result = kMayPlay;
  if (!playTimeResults.empty()) {
    result = playTimeResults.front();
    playTimeResults.pop_front();
  }
  Later([account = Ref<LocalStoreAccount>(this), result] {
    if (account) account->onPlayTimeResult(result, "");
  });
  return true;
}

void LocalStoreAccount::UploadSave(const CloudSave& save, const std::string& coverFile,
                                   const std::string& gameFile, Owner owner, Done<Nothing> done) {
  Give<Nothing>("UploadSave", std::move(owner), std::move(done), [=, folder = Folder()] {
    const std::vector<int64_t> numbers = Numbers(folder);
    // Folders 1 and 3 give 4, and an empty list gives 1. Folders without a record count too, so a
    // new copy doesn't mix with the files of an unfinished one.
    const Files::Path copy = folder / std::to_string(numbers.empty() ? 1 : numbers.front() + 1);
    if (!coverFile.empty()) Copy(coverFile, copy / kCover);
    Copy(gameFile, copy / kGame);
    const Json record = Json::MakeObject({{"name", save.name},
                                          {"summary", save.summary},
                                          {"modified_time", save.modifiedTime},
                                          {"save_id", save.saveId}});
    if (!Files::Write(copy / kRecord, record.Write()))
      throw std::runtime_error("can't write " + copy.string());
    return Nothing();
  });
}

void LocalStoreAccount::ListSaves(Owner owner, Done<std::vector<CloudSave>> done) {
  Give<std::vector<CloudSave>>("ListSaves", std::move(owner), std::move(done), [folder = Folder()] {
    std::vector<CloudSave> saves;
    for (const int64_t number : Numbers(folder)) {
      const Files::Path copy = folder / std::to_string(number);
      std::string text;
      if (!Files::Read(copy / kRecord, text)) continue;
      const Json record = Json::Parse(text);
      // The values follow the order of the fields in CloudSave, where saveId comes before
      // modifiedTime. The cover's address is filled in even if the copy was uploaded without a
      // cover.
      saves.push_back({std::to_string(number), record.Get("name", ""), record.Get("summary", ""),
                       record.Get("save_id", ""), record.Get("modified_time", ""),
                       "file://" + (copy / kCover).string(), "file://" + (copy / kGame).string()});
    }
    return saves;
  });
}

void LocalStoreAccount::DeleteSave(const std::string& id, Owner owner, Done<Nothing> done) {
  Give<Nothing>("DeleteSave", std::move(owner), std::move(done), [id, folder = Folder()] {
    int64_t number = 0;
    // The folder's name is made again from the parsed number, so an id that isn't a number throws
    // before anything is removed.
    if (!ParseInt(id, number)) throw std::runtime_error("no such copy: " + id);
    const Files::Path copy = folder / std::to_string(number);
    std::filesystem::remove(copy / kRecord);
    std::filesystem::remove_all(copy);
    return Nothing();
  });
}

void LocalStoreAccount::OpenUpdatePage() { Platform::instance().links->Open(_updatePage); }

}  // namespace seaside
