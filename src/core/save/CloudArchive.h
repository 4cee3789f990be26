#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

struct CloudSave;

// Copies the newest save to the store's cloud, and downloads the copies again.
class CloudArchive {
 public:
  static constexpr double kMostSeconds = 60;  // an upload without an answer fails after this time

  // Uploads both files of a life as a record named `name`. Then it removes the records with other names whose
  // life has a save on this device. The others are all that is left of their lives. A copy on this device is
  // there at once, so the player is told only if they have asked for it.
  void Upload(const std::string& saveId, const std::string& name, const std::string& fullpath,
              const std::string& imgpath, bool isAsked);
  bool IsUploading();
  void Remove(const std::string& id, const std::string& saveId);  // this record, and all others of the life

  // Downloads the records one after another. `finished` gets the id of each, the bytes of the document, and
  // those of the cover if it arrived first.
  using Finished =
      std::function<void(const std::string& id, const std::string& document, const std::string& cover)>;
  void Sync(Finished finished);
  void CancelSync();

 private:
  void RemoveIf(std::function<bool(const CloudSave& save)> isUnwanted);
  void RemoveAll(std::vector<std::string> ids);
  void FailUpload();
  void Download(std::vector<CloudSave> saves, Finished finished);
  void StopDownloads();
  void FailSync();

  // Answers to a request are ignored after its token was destroyed.
  std::shared_ptr<int> _upload, _sync;
  bool _isUploading = false;
  double _uploadEnd = 0;
  bool _isInSyncCloudSave = false;
  std::string _download_cloudsave_taskid, _download_cloudsave_img_taskid;
};

}  // namespace seaside
