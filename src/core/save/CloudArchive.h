#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

// Brings the newest save to the store's cloud, and back from it.
class CloudArchive {
 public:
  static constexpr double kMostSeconds = 60;  // an upload without an answer has failed by then

  // Uploads both files as a record of that name, then removes those of other names.
  void Upload(const std::string& name, const std::string& fullpath, const std::string& imgpath);
  bool IsUploading();
  void Clear();  // removes all records

  // Downloads the first record. `finished` hears the document's bytes, and those of the cover if they came
  // first.
  using Finished = std::function<void(const std::string& document, const std::string& cover)>;
  void Sync(Finished finished);
  void CancelSync();

 private:
  void RemoveAllBut(const std::string& name);
  void Remove(std::vector<std::string> ids);
  void FailUpload();
  void Download(const std::string& coverUrl, const std::string& fileUrl, Finished finished);
  void StopDownloads();
  void FailSync();

  // Answers count as long as the token that they were asked with lives.
  std::shared_ptr<int> _upload, _sync;
  bool _isUploading = false;
  double _uploadEnd = 0;
  bool _isInSyncCloudSave = false;
  std::string _download_cloudsave_taskid, _download_cloudsave_img_taskid;
  std::string _cover_file;
};

}  // namespace seaside
