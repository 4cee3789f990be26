#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

// Uploads the newest save to the store's cloud, and downloads it again.
class CloudArchive {
 public:
  static constexpr double kMostSeconds = 60;  // an upload without an answer fails after this time

  // Uploads both files as a record named `name`, then removes the records with other names.
  void Upload(const std::string& name, const std::string& fullpath, const std::string& imgpath);
  bool IsUploading();
  void Clear();  // removes all records

  // Downloads the first record. `finished` gets the bytes of the document, and those of the cover if it
  // arrived first.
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

  // Answers to a request are ignored after its token was destroyed.
  std::shared_ptr<int> _upload, _sync;
  bool _isUploading = false;
  double _uploadEnd = 0;
  bool _isInSyncCloudSave = false;
  std::string _download_cloudsave_taskid, _download_cloudsave_img_taskid;
  std::string _cover_file;
};

}  // namespace seaside
