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

// Saves the running game, one document for each playthrough, and loads it again; lists the saves on this
// device, and keeps a copy of the newest in the store's cloud.
class ArchiveManager : public SingletonManager<ArchiveManager> {
 public:
  // The document is gathered now and written beside the game; whatever reads saves waits for that. False when
  // none will be written: there is no whole game to save, or an upload is under way.
  bool Save(bool is_manual, bool force_cloud_save);
  // Requests that are dropped during a cut-scene, a time skip or a boat ride, and wait while the player is in
  // the middle of something: what left the bag has not arrived yet.
  void AutoCache(bool is_manual, bool showMsg, bool force_cloud_save);
  void HourCache() { AutoCache(/*is_manual=*/false, /*showMsg=*/false, /*force_cloud_save=*/false); }

  // The slots: newest first, a copy from the cloud last.
  void ReGetCacheDataFiles();
  std::vector<std::shared_ptr<CacheDataFile>> GetAllCacheDataFileList() const { return _cacheDataFileList; }
  bool CheckHasArchive();
  bool RemoveCacheDataFile(std::shared_ptr<CacheDataFile> slot);  // false when its file stays
  void ReleaseAllCacheDataFiles();
  std::shared_ptr<CacheDataFile> _thisSelectCacheDataFile;  // none for a new game

  // False when no slot is selected. Both throw when the document lacks what a game needs, before anything has
  // changed. A game whose save could not be loaded is not saved.
  bool LoadSelectCache();
  void Load(std::shared_ptr<CacheDataFile> slot);
  bool InUse() const { return _inUse; }
  // About the document that is being loaded, or was loaded last.
  bool CheckHasUpdateTag(std::string_view tag) const;
  const std::string& ThisArchiveVersion() const { return _thisArchiveVersion; }
  bool CheckArchiveVerisonIsEquipToThisVersion() const { return true; }

  void OnGameStart();
  void OnGameEnd();

  // The copy in the cloud becomes a slot if it is ahead of the local one.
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

  static bool MayCache();
  bool IsReady() const;
  void Cache(const Request& request);
  static Json MakeDocument(bool is_manual);
  static void ShowLoadedWorld();
  void OnWritten(const std::shared_ptr<Writing>& writing);
  void ShowSaved(bool isSaved, bool isAsked);
  void FinishWriting();
  void CaptureThumbnail(const std::string& path);
  void SaveToCloud_Courtinue();
  void OnCloudSaveSyncFinished(const std::string& bytes, const std::string& cover);
  const Picture* MakeThumbnail(const std::string& png);

  bool _inUse = true;      // whether the selected slot is loaded
  bool _isConvert = true;  // whether documents are scrambled
  Vec2 _archivePngSize{800, 600};
  int max_auto_cache_number = 3;

  std::vector<std::shared_ptr<CacheDataFile>> _cacheDataFileList;
  int _thumbnailCount = 0;
  std::set<std::string> _toldUnreadable;  // once is enough
  std::string _thisArchiveVersion;
  std::vector<std::string> _archiveUpdateTagList;

  bool _isInGame = false;
  bool _isHalfLoaded = false;         // while loading, and after it failed
  std::optional<Request> _waiting;    // until nothing is under way
  std::shared_ptr<Writing> _writing;  // the last document, until it has reached the disk
  bool _isFailureKnown = false;       // to the player, until a save succeeds again
  bool _isInCaptureImg = false;       // until the thumbnail is written
  CloudArchive _cloud;
  struct {
    std::string name, fullpath, imgpath;
  } _waitingForCloud;  // until both files are there
};

}  // namespace seaside
