#pragma once
#include "core/Singleton.h"
#include "core/save/CacheDataFile.h"
#include "core/save/CloudArchive.h"
#include "engine/base/Vector.h"

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Saves the running game and loads saved ones. Each playthrough has one document. Also lists the saves on
// this device, and keeps a copy of the newest in the store's cloud.
class ArchiveManager : public SingletonManager<ArchiveManager> {
 public:
  // Collects the document now and writes it on another thread. Code that reads saves waits for that. Returns
  // false if nothing will be written: no complete game is running, or an upload is.
  bool Save(bool is_manual, bool force_cloud_save);
  // Requests a save. It waits as long as there is a SaveDelay. HourCache does it without messages.
  void AutoCache(bool is_manual, bool showMsg, bool force_cloud_save);
  void HourCache() { AutoCache(/*is_manual=*/false, /*showMsg=*/false, /*force_cloud_save=*/false); }
  void SaveByHand();  // for the button with the disk, and F5

  // The player's lives. Each save replaces the last one of the same life. The life that was saved last stands
  // first, whatever the device's clock says. ReGetCacheDataFiles reads the list again, and deletes what comes
  // after the third; LifeToGo tells the player before it gets that far. Copies from the cloud stand at the
  // end. They don't count, and none is deleted while its life has no save.
  void ReGetCacheDataFiles();
  // The life that will be deleted if this one is saved: none for a new game. Returns none if there is room.
  std::shared_ptr<CacheDataFile> LifeToGo(const std::shared_ptr<CacheDataFile>& played) const;
  std::vector<std::shared_ptr<CacheDataFile>> GetAllCacheDataFileList() const { return _cacheDataFileList; }
  bool CheckHasArchive();
  bool RemoveCacheDataFile(std::shared_ptr<CacheDataFile> slot);  // returns false if the file still exists
  void ReleaseAllCacheDataFiles();
  std::shared_ptr<CacheDataFile> _thisSelectCacheDataFile;  // none for a new game

  // Returns false if no slot is selected. Both throw if the document lacks a required section, before
  // anything has changed. A game that wasn't loaded completely is never saved.
  bool LoadSelectCache();
  void Load(std::shared_ptr<CacheDataFile> slot);
  bool InUse() const { return _inUse; }
  // About the document that was loaded last, or is being loaded.
  bool CheckHasUpdateTag(std::string_view tag) const;
  const std::string& ThisArchiveVersion() const { return _thisArchiveVersion; }
  bool CheckArchiveVerisonIsEquipToThisVersion() const { return true; }

  // Keeps what the save key has promised before the player leaves the game, and closes the panels that a save
  // waits for. Returns why it still has to wait, or null.
  const char* KeepPromise();

  void OnGameStart();
  void OnGameEnd();

  // Adds the copies in the cloud that are ahead of their save, or have none.
  void SyncCloudSave();
  void CancelCloudSaveSync() { _cloud.CancelSync(); }

  static bool ByteArrayToFile(const std::string& path, std::string_view bytes);

  void OnFrame() override;
  void OnDestroy() override;
  void Describe(Fields& fields) override;

 private:
  struct Writing;
  struct Request {
    bool is_manual = false, showMsg = false, force_cloud_save = false;
  };

  const char* WhyWait() const;  // null if the game can be saved now
  void Cache(const Request& request);
  std::shared_ptr<CacheDataFile> ReadSlot(Json document);  // throws if the document is broken
  Json MakeDocument(bool is_manual);
  static void ShowLoadedWorld();
  void OnWritten(const std::shared_ptr<Writing>& writing);
  void ShowSaved(bool isSaved, bool isAsked);
  void FinishWriting();
  void CaptureThumbnail(const std::string& path);
  void SaveToCloud_Courtinue();
  void OnCloudSaveSyncFinished(const std::string& copyId, const std::string& bytes, const std::string& cover);
  const Picture* MakeThumbnail(const std::string& png);

  bool _inUse = true;      // whether the selected slot is loaded
  bool _isConvert = true;  // whether documents are scrambled
  Vec2 _archivePngSize{800, 600};
  int max_auto_cache_number = 3;

  std::vector<std::shared_ptr<CacheDataFile>> _cacheDataFileList;
  int64_t _lastSavedAt = 0;  // of all saves seen so far
  int _thumbnailCount = 0;
  std::set<std::string> _toldUnreadable;  // reported only once
  std::string _thisArchiveVersion;
  std::vector<std::string> _archiveUpdateTagList;

  bool _isInGame = false;
  bool _isHalfLoaded = false;         // while loading, and after it failed
  std::optional<Request> _waiting;    // for the end of a SaveDelay
  std::shared_ptr<Writing> _writing;  // the last document, until it has reached the disk
  bool _isFailureKnown = false;       // to the player, until a save succeeds again
  bool _isInCaptureImg = false;       // until the thumbnail is written
  CloudArchive _cloud;
  struct {
    std::string saveId, name, fullpath, imgpath;
    bool isAsked = false;
  } _waitingForCloud;  // until both files are there
};

}  // namespace seaside
