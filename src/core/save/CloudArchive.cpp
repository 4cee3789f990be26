/*
 * Mirrors saves in the store's cloud through chains of asynchronous calls, in which each answer
 * starts the next step. An upload is followed by a listing and by deletions one at a time; a sync
 * lists the records and then downloads them one at a time. Each direction has its own token, and
 * replacing or resetting it cuts the chain wherever it stands.
 */
#include "core/save/CloudArchive.h"

#include "core/resources/DownloadManager.h"
#include "core/save/SaveDocument.h"
#include "engine/base/Dates.h"
#include "engine/base/Log.h"
#include "engine/time/Time.h"
#include "front/StartSceneUIManager.h"
#include "platform/Platform.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {

// Chooses the text for a store that keeps its copies in the cloud, or on this device.
const char* ForStore(const char* inCloud, const char* onDevice) {
  return Platform::instance().store->KeepsSavesOnDevice() ? onDevice : inCloud;
}

}  // namespace

// Up

void CloudArchive::Upload(const std::string& saveId, const std::string& name, const std::string& fullpath,
                          const std::string& imgpath, bool isAsked) {
  _upload = std::make_shared<int>();
  _isUploading = true;
  _uploadEnd = Time::instance().RealNow() + kMostSeconds;
  CloudSave save;
  save.saveId = saveId;
  save.name = name;
  save.summary = FormatDate("yyyy/MM/dd HH:mm");
  save.modifiedTime = FormatDate("yyyy/MM/dd HH:mm:ss");
  const bool tells = isAsked || !Platform::instance().store->KeepsSavesOnDevice();
  Platform::instance().store->UploadSave(save, imgpath, fullpath, _upload, [=, this](const auto& answer) {
    if (!answer.Succeeded()) return FailUpload();
    if (tells) CommonUIUtils::AddQuickMsg(ForStore("云存档已更新...", "本机副本已更新..."), 3);
    // Cleared before the cleanup, so that a new save needn't wait for the listing and the
    // deletions.
    _isUploading = false;
    RemoveIf([name](const CloudSave& other) {
      // With the error code, exists doesn't throw; if the check fails, the record stays.
      std::error_code error;
      return other.name != name && SaveDocument::IsSaveId(other.saveId) &&
             std::filesystem::exists(SaveDocument::FileOf(other.saveId), error);
    });
  });
}

// No timer runs, so the time limit takes effect only when somebody asks: an upload begun at 100
// fails at the first call after 160.
bool CloudArchive::IsUploading() {
  if (_isUploading && Time::instance().RealNow() > _uploadEnd) FailUpload();
  return _isUploading;
}

void CloudArchive::Remove(const std::string& id, const std::string& saveId) {
  _upload = std::make_shared<int>();
  RemoveIf([=](const CloudSave& save) { return save.id == id || save.saveId == saveId; });
}

void CloudArchive::RemoveIf(std::function<bool(const CloudSave&)> isUnwanted) {
  Platform::instance().store->ListSaves(_upload, [this, isUnwanted](const auto& answer) {
    if (!answer.Succeeded()) return FailUpload();
    std::vector<std::string> ids;
    for (const CloudSave& save : answer.value)
      if (isUnwanted(save)) ids.push_back(save.id);
    RemoveAll(std::move(ids));
  });
}

// Deletes from the back, one after another: of {a, b}, b goes first, then a, and the empty rest
// ends the chain. After a failure the others stay until a later upload lists them again.
void CloudArchive::RemoveAll(std::vector<std::string> ids) {
  if (ids.empty()) return Log::Info("SaveToCloud Finished.");
  const std::string id = ids.back();
  ids.pop_back();
  Platform::instance().store->DeleteSave(id, _upload, [this, ids](const auto& answer) {
    if (answer.Succeeded())
      RemoveAll(ids);
    else
      FailUpload();
  });
}

// Resetting the token keeps a late answer from reporting success after the time limit has run out.
void CloudArchive::FailUpload() {
  _upload.reset();
  _isUploading = false;
  Log::Warning("SaveToCloud Failed");
  CommonUIUtils::AddQuickMsg(
      ForStore("云存档更新失败，请检查网络...", "本机副本更新失败，请检查磁盘空间和文件夹权限"), 3);
}

// Down

void CloudArchive::Sync(Finished finished) {
  // The flag isn't set until the downloads begin, so a second call during the listing gets through
  // and starts over with a new token.
  if (_isInSyncCloudSave) return;
  StopDownloads();
  _sync = std::make_shared<int>();
  Platform::instance().store->ListSaves(_sync, [this, finished](const auto& answer) {
    if (!answer.Succeeded()) return FailSync();
    if (answer.value.empty()) return Log::Info("不存在云存档");
    Log::Info("存在云存档，开始同步");
    if (const Ref<StartSceneUIManager> title = StartSceneUIManager::instance) title->OfferContinue();
    Download(answer.value, finished);
  });
}

// Each call takes the first record and passes on the rest, whether its document arrives or fails.
// The call with an empty list clears the flag, which allows another Sync.
void CloudArchive::Download(std::vector<CloudSave> saves, Finished finished) {
  const Ref<DownloadManager> downloads = DownloadManager::instance;
  if (!downloads) return FailSync();
  _isInSyncCloudSave = !saves.empty();
  if (saves.empty()) return;
  const CloudSave save = saves.front();
  saves.erase(saves.begin());
  // Each record has its own string, so a cover that arrives late can't end up with the next one.
  const auto cover = std::make_shared<std::string>();
  // Holds the token weakly; a shared pointer here would keep it alive, and the check would never
  // stop a call.
  const auto ifWanted = [sync = std::weak_ptr<int>(_sync)](auto call) {
    return [sync, call](const std::string& text) {
      if (!sync.expired()) call(text);
    };
  };
  _download_cloudsave_img_taskid = downloads->StartDownload(
      save.coverUrl, ifWanted([cover](const std::string& bytes) { *cover = bytes; }), nullptr,
      ifWanted([](const std::string& error) { Log::Warning("Download Cloud Save Cover error: " + error); }));
  _download_cloudsave_taskid =
      downloads->StartDownload(save.gameUrl, ifWanted([=, this](const std::string& bytes) {
                                 Log::Info("云存档同步下载完成");
                                 finished(save.id, bytes, *cover);
                                 Download(saves, finished);
                               }),
                               nullptr, ifWanted([=, this](const std::string& error) {
                                 Log::Warning("Download Cloud Save File error: " + error);
                                 Download(saves, finished);
                               }));
}

void CloudArchive::CancelSync() {
  _isInSyncCloudSave = false;
  StopDownloads();
}

void CloudArchive::StopDownloads() {
  // Goes first, so that nothing a cancelled download might still report gets through.
  _sync.reset();
  if (const Ref<DownloadManager> downloads = DownloadManager::instance) {
    downloads->CancelDownload(_download_cloudsave_taskid);
    downloads->CancelDownload(_download_cloudsave_img_taskid);
  }
}

void CloudArchive::FailSync() {
  Log::Warning("SyncCloudSave Failed");
  CancelSync();
}

}  // namespace seaside
