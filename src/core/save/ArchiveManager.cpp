/*
 * Writes the running game to save files, lists and loads them, and exchanges them with the cloud.
 * A request enters through AutoCache, waits until WhyWait gives no reason, and goes on to Cache
 * and Save. Save builds the document at once and leaves the writing to a task; OnWritten reports
 * the result. The upload starts when both the file and the thumbnail are finished.
 * ReGetCacheDataFiles fills the list of slots, and LoadSelectCache loads the selected one.
 * _isHalfLoaded blocks saving during a load and after one that threw.
 */
#include "core/save/ArchiveManager.h"

#include "characters/PawnManager.h"
#include "core/ConfigManager.h"
#include "core/ExceptionHandler.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "core/save/SaveDelay.h"
#include "core/save/SaveDocument.h"
#include "core/save/SaveSections.h"
#include "core/time/ClockManager.h"
#include "dialog/FateManager.h"
#include "engine/base/Dates.h"
#include "engine/base/Files.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Picture.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Tasks.h"
#include "front/LoadCachedataPanel.h"
#include "front/StartSceneUIManager.h"
#include "homes/furniture/SII_CapeVilla.h"
#include "platform/Platform.h"
#include "player/NCamera.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/PhoneAppPanel.h"
#include "ui/UIManager.h"
#include "world/BaseSceneManager.h"
#include "world/sky/DayLightManager.h"

#include <algorithm>
#include <mutex>

namespace seaside {

namespace {

REGISTER_COMPONENT(ArchiveManager);

constexpr uint32_t kLargestThumbnail = 2048;      // pixels on each side
constexpr int64_t kLatestSave = 253'402'300'799;  // the last second of the year 9999

// Reads the size from the PNG's header, because a small file can hold a picture that fills the memory.
bool IsSmallPng(const std::string& png) {
  // PNG numbers start with their highest byte: 00 00 02 80 is 2 * 256 + 128 = 640. The cast keeps
  // bytes above 127 from becoming negative. The width is at byte 16, the height at byte 20.
  const auto number = [&](size_t at) {
    uint32_t value = 0;
    for (size_t i = at; i < at + 4; ++i) value = value << 8 | static_cast<uint8_t>(png[i]);
    return value;
  };
  // The length is tested first, because the reads go up to byte 23.
  return png.size() > 24 && png.starts_with("\x89PNG") && number(16) <= kLargestThumbnail &&
         number(20) <= kLargestThumbnail;
}

}  // namespace

// A document that is being written on another thread. The first thread that needs the file writes it, and
// others wait.
struct ArchiveManager::Writing {
  // Can be called repeatedly: later calls return the stored result and don't touch the document,
  // which is empty by then.
  bool Finish() {
    std::call_once(_once, [this] {
      _isWritten = ByteArrayToFile(file, SaveDocument::ToBytes(document, isConvert));
      document = {};  // freed on this thread, because that takes time
      if (!_isWritten) Log::Warning("save file failed");
    });
    return _isWritten;
  }
  Json document;
  std::string file;
  bool isConvert = true;
  // Set by Cache after Save has returned, and read by OnWritten.
  bool showMsg = false;

 private:
  std::once_flag _once;
  bool _isWritten = false;
};

// Saving

bool ArchiveManager::Save(bool is_manual, bool force_cloud_save) {
  if (!_isInGame || _isHalfLoaded || _cloud.IsUploading()) return false;
  // The earlier save may go to the same file, and written late it would replace the newer one.
  FinishWriting();
  ConfigManager& config = *ConfigManager::instance;
  // A life keeps its id, so each of its saves replaces the one before. Only an unusable id is
  // exchanged for a new one.
  if (!SaveDocument::IsSaveId(config._archive_uuid)) config.CreateArchiveUUID();
  const std::string file = SaveDocument::FileOf(config._archive_uuid).string();
  const std::string thumbnail = SaveDocument::ThumbnailOf(config._archive_uuid).string();

  const auto writing = std::make_shared<Writing>();
  // An exception from a section ends the save before the file is touched, so the previous save
  // remains.
  try {
    writing->document = MakeDocument(is_manual);
  } catch (...) {
    LogCurrentException("saving");
    return false;
  }
  if (NCamera::instance) {
    // The path is stored before the picture exists. If the picture can't be read later, the slot
    // shows a white one. The document must be complete before the task starts, because another
    // thread uses it from then on.
    writing->document["img_path"] = thumbnail;
    CaptureThumbnail(thumbnail);
  }
  writing->isConvert = _isConvert;
  // The extra ending keeps an unconverted document apart from the normal file of the same id.
  writing->file = _isConvert ? file : file + ".nc";
  _writing = writing;
  Tasks::instance().Run(
      this, [writing] { writing->Finish(); }, [this, writing] { OnWritten(writing); });

  // force_cloud_save overrides the player's setting, but not the condition on the login.
  const bool hasCloud = TotalGameManager::instance->TLoginType() == LoginType::TAPTAP_ &&
                        (force_cloud_save || config.PlayerConfig()._use_cloudsave);
  // This only notes the upload; SaveToCloud_Courtinue starts it later.
  if (hasCloud)
    _waitingForCloud = {config._archive_uuid, ClockManager::instance->G_Time().GetTotalTime().ToStr(),
                        writing->file, thumbnail};
  return true;
}

void ArchiveManager::OnWritten(const std::shared_ptr<Writing>& writing) {
  const bool isWritten = writing->Finish();
  ShowSaved(isWritten, writing->showMsg);
  // A newer save has started since. The fields below now belong to it, and its own call continues
  // from here.
  if (writing != _writing) return;
  _writing = nullptr;
  // An empty path stops the upload, so a file that wasn't written is not sent.
  if (!isWritten) _waitingForCloud = {};
  _waitingForCloud.isAsked = writing->showMsg;
  SaveToCloud_Courtinue();
}

// Successful automatic saves show no message, but the player must know if they fail.
void ArchiveManager::ShowSaved(bool isSaved, bool isAsked) {
  if (isSaved && isAsked) {
    CommonUIUtils::AddQuickMsg("存档已更新...", 2);
    PlaySound("notice", 0.35f);
  }
  // If automatic saves keep failing, the player is told once, and again only after a save has
  // succeeded in between. A failure of a requested save is always shown.
  if (!isSaved && (isAsked || !_isFailureKnown))
    CommonUIUtils::AddQuickMsg("<color=red>存档失败，进度没有保存！请检查磁盘空间和文件夹权限</color>", 6);
  _isFailureKnown = !isSaved;
}

Json ArchiveManager::MakeDocument(bool is_manual) {
  const G_Time& now = ClockManager::instance->G_Time();
  Json document = Json::MakeObject();
  document["second_time_stamp"] = now.SecondTimeStamp();
  document["data_time_str"] = FormatDate("yyyy/MM/dd HH:mm");
  document["total_time"] = now.GetTotalTime().ArchiveSave();
  document["is_manual"] = is_manual;
  SaveSections::Save(document);
  // Later than all other saves, even if the clock was set back.
  _lastSavedAt = std::max<int64_t>(std::time(nullptr), _lastSavedAt + 1);
  document["saved_at"] = _lastSavedAt;
  return document;
}

void ArchiveManager::CaptureThumbnail(const std::string& path) {
  if (_isInCaptureImg) return;  // the thumbnail that is being written is new enough
  _isInCaptureImg = true;
  // The reference is tested, because the manager may be destroyed before the picture is finished.
  const auto done = [archive = Ref<ArchiveManager>(this)] {
    if (!archive) return;
    archive->_isInCaptureImg = false;
    archive->SaveToCloud_Courtinue();
  };
  NCamera::instance->Capture(Truncate(_archivePngSize.x), Truncate(_archivePngSize.y), path, done);
}

void ArchiveManager::FinishWriting() {
  // _writing stays set, so OnWritten still shows the message and starts the upload.
  if (_writing) _writing->Finish();
}

bool ArchiveManager::ByteArrayToFile(const std::string& path, std::string_view bytes) {
  if (Files::Write(path, bytes)) return true;
  Log::Warning("ByteArrayToFile failed");
  return false;
}

void ArchiveManager::SaveByHand() {
  Story().AddMark("manual_archive");  // before the save, which contains the mark
  AutoCache(/*is_manual=*/false, /*showMsg=*/true, /*force_cloud_save=*/false);
  if (PlayerTaskManager::OfPlayer()->GetTaskByID("delivery_order"))
    CommonUIUtils::AddQuickMsg("进行中的骑士订单不会存入存档", 5);
}

const char* ArchiveManager::WhyWait() const {
  // Null means that saving is possible now; otherwise the text is the reason shown to the player.
  return _isInGame && !_isHalfLoaded ? SaveDelay() : "马上就会存档";
}

void ArchiveManager::AutoCache(bool is_manual, bool showMsg, bool force_cloud_save) {
  Request request{is_manual, showMsg, force_cloud_save};
  const char* reason = WhyWait();
  if (!reason) return Cache(request);
  if (showMsg) CommonUIUtils::AddQuickMsg(reason, 3);
  // At most one request waits, and it collects the flags of all that came in. A silent automatic
  // request after a requested one therefore doesn't lose the message: {false, true, false} and
  // {true, false, false} become {true, true, false}.
  if (_waiting)
    request = {is_manual || _waiting->is_manual, showMsg || _waiting->showMsg,
               force_cloud_save || _waiting->force_cloud_save};
  _waiting = request;
}

// Carries out a waiting save that the player was told about, and cancels phone panels that stand
// in its way. Returns null if no such save is waiting or it was handed to Cache, else the reason
// that remains.
const char* ArchiveManager::KeepPromise() {
  if (!_waiting || !_waiting->showMsg) return nullptr;
  // The reason is asked again after each closed window, because another one may lie below it. Any
  // other kind of panel ends the attempt.
  while (const char* reason = WhyWait()) {
    auto* window = dynamic_cast<PhoneAppPanel*>(UIManager::instance->PanelWithKeys().Get());
    if (window) window->Cancel();
    if (!window || window->Host().IsActive()) return reason;  // it stays, or asks first
  }
  // _waiting is emptied before the call, so a request that comes in during the save is kept.
  Cache(*std::exchange(_waiting, std::nullopt));
  return nullptr;
}

void ArchiveManager::OnFrame() {
  // Here, because cut-scenes and negotiations hide the button.
  if (_isInGame && Input::instance().IsAxisDown("Save")) SaveByHand();
  if (_waiting && !WhyWait()) Cache(*std::exchange(_waiting, std::nullopt));
}

void ArchiveManager::Cache(const Request& request) {
  // If Save succeeds, _writing is the new save, and its message waits until the file is written. A
  // refusal because of an upload isn't a failure, so it doesn't change _isFailureKnown.
  if (Save(request.is_manual, request.force_cloud_save))
    _writing->showMsg = request.showMsg;
  else if (!_cloud.IsUploading())
    ShowSaved(false, request.showMsg);
  else if (request.showMsg)
    CommonUIUtils::AddQuickMsg("存档过于频繁，请稍后再试", 3);
}

// Lives

std::shared_ptr<CacheDataFile> ArchiveManager::ReadSlot(Json document) {
  auto slot = std::make_shared<CacheDataFile>();
  slot->secondTimeStamp = document.Get("second_time_stamp", 0);
  // The limit matters beyond this slot: the time goes into _lastSavedAt, and all later saves must
  // be later than that.
  if (document.Has("saved_at"))
    slot->savedAt = std::clamp<int64_t>(document["saved_at"].AsInt64(), 0, kLatestSave);
  slot->date_time_str = document.Get("data_time_str", "");
  slot->archive_uuid = document.Get("archive_uuid", "");
  slot->is_manual = document.Get("is_manual", false);
  if (document.Has("total_time")) slot->total_time.ArchiveLoad(document["total_time"]);
  // Moved last, because the lines above still read the document.
  slot->jsondata = std::move(document);
  _lastSavedAt = std::max(_lastSavedAt, slot->savedAt);
  return slot;
}

void ArchiveManager::ReGetCacheDataFiles() {
  // A save that is still being written must be in the folder before it is listed.
  FinishWriting();
  ReleaseAllCacheDataFiles();
  std::error_code error;
  std::filesystem::create_directories(SaveDocument::Folder(), error);
  for (const Files::Path& file : Files::List(SaveDocument::Folder(), ".gsave")) {
    // The try is inside the loop, so that one bad file doesn't hide the others.
    try {
      std::string bytes;
      if (!Files::Read(file, bytes)) throw std::runtime_error("can't be read");
      std::shared_ptr<CacheDataFile> slot = ReadSlot(SaveDocument::FromBytes(std::move(bytes)));
      slot->player_name = slot->jsondata.At("player_set_name").AsText();
      slot->file_name = file.string();
      _cacheDataFileList.push_back(slot);
    } catch (const std::exception& fault) {
      Log::Warning("read cache file error : " + file.string() + " (" + fault.what() + ")");
      // The insertion succeeds only the first time, so a file is announced once, however often the
      // list is read.
      if (_toldUnreadable.insert(file.string()).second)
        StartSceneUIManager::_noticeNext = GText::GFormat(
            "存档文件 {0} 无法读取，所以没有列出。它保持原样，没有改动。", {file.filename().string()});
    }
  }
  // Newest first; the date text decides between equal times.
  std::ranges::stable_sort(_cacheDataFileList, std::greater(),
                           [](const auto& slot) { return std::pair(slot->savedAt, slot->date_time_str); });
  // Because of the order, the count passes the limit at the oldest automatic saves. With a limit
  // of 3, the fourth and all after it are deleted. Manual saves neither count nor go.
  int count = 0;
  for (const auto& slot : GetAllCacheDataFileList())
    if (!slot->is_manual && ++count > max_auto_cache_number) RemoveCacheDataFile(slot);
  for (const auto& slot : _cacheDataFileList) {
    // Uses only the file name, so that a document can't name files in other folders.
    const std::string path = slot->jsondata.Get("img_path", "");
    std::string png;
    if (!path.empty()) Files::Read(SaveDocument::Folder() / Files::Path(path).filename(), png);
    slot->img_tex = MakeThumbnail(png);
  }
}

// Returns the automatic save that a new life would push out, or null if there is room. With a
// limit of 3 and three automatic saves, it is the third; with two, there is none.
std::shared_ptr<CacheDataFile> ArchiveManager::LifeToGo(const std::shared_ptr<CacheDataFile>& played) const {
  std::shared_ptr<CacheDataFile> last;
  int count = 0;
  for (const auto& slot : _cacheDataFileList) {
    if (slot->is_cloud_save || slot->is_manual) continue;
    if (played && slot->archive_uuid == played->archive_uuid) return nullptr;  // its save is replaced
    if (++count == max_auto_cache_number) last = slot;
  }
  return last;
}

const Picture* ArchiveManager::MakeThumbnail(const std::string& png) {
  Pictures& pictures = Pictures::instance();
  // The count starts at 0 again when the list is released, so the next list uses the same ids. It
  // grows only if the picture was accepted.
  const std::string id = "save_thumbnail_" + std::to_string(_thumbnailCount);
  if (!IsSmallPng(png) || !pictures.SetFile(id, png)) return &pictures.Get("white");
  ++_thumbnailCount;
  return &pictures.Get(id);
}

bool ArchiveManager::CheckHasArchive() {
  // Reading the list anew also deletes surplus automatic saves and clears the selection.
  ReGetCacheDataFiles();
  return !_cacheDataFileList.empty();
}

// The slot is passed by value, because the erasure may destroy the list's own pointer, to which a
// reference could lead.
bool ArchiveManager::RemoveCacheDataFile(std::shared_ptr<CacheDataFile> slot) {
  if (!slot) return true;
  std::erase(_cacheDataFileList, slot);
  if (slot->is_cloud_save) {
    // On other stores, the copy only disappears from the list.
    if (Platform::instance().store->KeepsSavesOnDevice()) _cloud.Remove(slot->copyId, slot->archive_uuid);
    return true;
  }
  slot->Release();
  // A write that finishes later would bring the file back.
  FinishWriting();
  std::error_code error;
  if (std::filesystem::remove(slot->file_name, error)) return true;
  Log::Warning("delete file error : " + slot->file_name);
  return !error;  // true if the file was already gone
}

void ArchiveManager::ReleaseAllCacheDataFiles() {
  for (const auto& slot : _cacheDataFileList) slot->Release();
  _cacheDataFileList.clear();
  _thumbnailCount = 0;
  _thisSelectCacheDataFile = nullptr;
}

// Loading

bool ArchiveManager::LoadSelectCache() {
  if (!_thisSelectCacheDataFile) return false;
  // If Load throws, this stays true until the game ends, so a partly loaded game can't replace the
  // good save.
  _isHalfLoaded = true;
  Load(_thisSelectCacheDataFile);
  _isHalfLoaded = false;
  return true;
}

void ArchiveManager::Load(std::shared_ptr<CacheDataFile> slot) {
  if (!slot || slot->jsondata.IsNull()) return;
  const Json& document = slot->jsondata;
  // Done first, so that an exception here leaves the tags and the game's state as they were.
  SaveSections::Check(document);
  _isHalfLoaded = true;
  _thisArchiveVersion = document.Get("game_version", "");
  _archiveUpdateTagList.clear();
  // Filled before the sections load, so that their code can already ask CheckHasUpdateTag.
  for (const Json& tag : document["update_tag_list"].Items()) _archiveUpdateTagList.push_back(tag.AsText());
  SaveSections::Load(document);
  ShowLoadedWorld();
  _isHalfLoaded = false;
}

void ArchiveManager::ShowLoadedWorld() {
  SII_CapeVilla::RestoreOwnershipState();
  BaseSceneManager& scenes = *BaseSceneManager::instance;
  // The pawns come first, because the scene to use is then looked up through the main controller.
  scenes.ReInitAllScenePawns();
  const Ref<PawnManager> pawns = PawnManager::instance;
  if (const Ref<BaseScene> scene = scenes.GetPawnScene(pawns->MainController())) scene->UseSceneData();
  if (NCamera::instance) NCamera::instance->ForceCamMoveToTarget();
  scenes.UpdateSceenShowStatus();
  if (DayLightManager::instance) DayLightManager::instance->Tick();
}

bool ArchiveManager::CheckHasUpdateTag(std::string_view tag) const {
  return Contains(_archiveUpdateTagList, tag);
}

void ArchiveManager::OnGameStart() {
  StartUse();
  _isInGame = true;
  // Clears the selection, too, so LoadSelectCache must run before this.
  ReleaseAllCacheDataFiles();
}

void ArchiveManager::OnGameEnd() {
  _isInGame = _isHalfLoaded = false;
  // Drops a request that is still waiting. A write that has begun continues.
  _waiting.reset();
}

// A started save may exist only in memory, so it is completed before the manager goes.
void ArchiveManager::OnDestroy() { FinishWriting(); }

// The cloud

void ArchiveManager::SaveToCloud_Courtinue() {
  // Both OnWritten and the end of the capture call this. Whichever comes last finds nothing
  // pending and starts the upload.
  if (_waitingForCloud.fullpath.empty() || _isInCaptureImg || _writing) return;
  // Taken out of the member, so that each save is uploaded once.
  const auto [saveId, name, fullpath, imgpath, isAsked] = std::exchange(_waitingForCloud, {});
  std::error_code error;
  // A missing thumbnail doesn't hold up the upload; its path is then empty.
  _cloud.Upload(saveId, name, fullpath, std::filesystem::exists(imgpath, error) ? imgpath : "", isAsked);
}

void ArchiveManager::SyncCloudSave() {
  _cloud.Sync([this](const std::string& copyId, const std::string& document, const std::string& cover) {
    OnCloudSaveSyncFinished(copyId, document, cover);
  });
}

void ArchiveManager::OnCloudSaveSyncFinished(const std::string& copyId, const std::string& bytes,
                                             const std::string& cover) {
  try {
    const std::shared_ptr<CacheDataFile> copy = ReadSlot(SaveDocument::FromBytes(bytes));
    // Searched from the back, where earlier calls have added their copies. A second copy of a life
    // is thus compared with the first one, not with the local save. A copy without an id matches
    // nothing and is listed.
    const auto local =
        std::find_if(_cacheDataFileList.rbegin(), _cacheDataFileList.rend(), [&](const auto& slot) {
          return !copy->archive_uuid.empty() && slot->archive_uuid == copy->archive_uuid;
        });
    // At equal play times the local save is kept, because IsBefore is false.
    if (local != _cacheDataFileList.rend() && !(*local)->total_time.IsBefore(copy->total_time))
      return Log::Info("云存档的时间小于本地存档的时间，故而不加载");
    copy->is_cloud_save = true;
    copy->copyId = copyId;
    copy->img_tex = MakeThumbnail(cover);
    _cacheDataFileList.push_back(copy);
    const Ref<StartSceneUIManager> title = StartSceneUIManager::instance;
    // The title and its panel may be gone by the time the copy arrives.
    if (title && title->_loadCahceDataPanel) title->_loadCahceDataPanel->OnLoadCloudSaveFinished();
    Log::Info("云存档添加完成");
  } catch (const std::exception& error) {
    Log::Info(std::string("云存档数据错误 ") + error.what());
    const Ref<ExceptionHandler> reporter = TotalGameManager::instance->TExceptionHandler();
    if (reporter) reporter->UploadWarnning("OnCloudSaveSyncFinished Error");
  }
}

void ArchiveManager::Describe(Fields& fields) {
  FIELDS(_inUse, _isConvert, _archivePngSize, max_auto_cache_number);
  fields.Call("HourCache", [this] { HourCache(); });
  // Uses the same flags as SaveByHand, but sets no mark in the story.
  fields.Call("AutoCache",
              [this] { AutoCache(/*is_manual=*/false, /*showMsg=*/true, /*force_cloud_save=*/false); });
}

}  // namespace seaside
