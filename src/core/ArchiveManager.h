#pragma once
#include "core/CacheDataFile.h"
#include "core/Singleton.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Target;

// Saves the running game, one document for each playthrough, and loads it again; lists the saves on this
// device, and keeps a copy of the newest in the store's cloud.
class ArchiveManager : public SingletonManager<ArchiveManager> {
 public:
  // False when nothing was written: another save or an upload is under way, or the disk refused.
  bool Save(bool is_manual, bool force_cloud_save);
  // Requests that are dropped during a cut-scene, a time skip or a boat ride.
  void AutoCache(bool is_manual, bool showMsg, bool force_cloud_save);
  void HourCache();

  // The slots: newest first, a copy from the cloud last.
  void ReGetCacheDataFiles();
  std::vector<std::shared_ptr<CacheDataFile>> GetAllCacheDataFileList() const { return _cacheDataFileList; }
  bool CheckHasArchive();
  void RemoveCacheDataFile(std::shared_ptr<CacheDataFile> slot);
  void ReleaseAllCacheDataFiles();
  std::shared_ptr<CacheDataFile> _thisSelectCacheDataFile;  // none for a new game

  // False when no slot is selected. Throws, before anything has changed, when the document lacks what a game
  // needs.
  bool LoadSelectCache();
  void Load(std::shared_ptr<CacheDataFile> slot);
  bool InUse() const { return _inUse; }
  // About the document that is being loaded, or was loaded last.
  bool CheckHasUpdateTag(std::string_view tag) const;
  const std::string& ThisArchiveVersion() const { return _thisArchiveVersion; }
  bool CheckArchiveVerisonIsEquipToThisVersion() const { return true; }

  void OnGameStart();
  void OnGameEnd();

  // The copy in the cloud
  void SyncCloudSave();
  void CancelCloudSaveSync();

  static bool ByteArrayToFile(const std::string& path, std::string_view bytes);

  bool _isInCaptureImg = false;  // set until the camera has written the thumbnail

  void Describe(Fields& fields) override;

 private:
  std::vector<std::shared_ptr<CacheDataFile>> _cacheDataFileList;
  bool _inUse = true;
  std::string _thisArchiveVersion;
};

}  // namespace seaside
