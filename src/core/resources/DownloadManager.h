#pragma once
#include "core/Singleton.h"
#include "engine/base/OrderedMap.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

class HttpCall;

// Downloads files into memory. Each download calls exactly one of its callbacks, success or error, in a later
// frame.
class DownloadManager : public SingletonBehaviour<DownloadManager> {
 public:
  using onSuccess = std::function<void(const std::string& bytes)>;
  using onProgress = std::function<void(float share)>;
  using onError = std::function<void(const std::string& error)>;

  float seconds = 60;           // the download fails after this time
  size_t mostBytes = 32 << 20;  // longer files are refused

  // Returns the task id. Besides http and https, it accepts the addresses of the local store account's
  // copies.
  std::string StartDownload(const std::string& url, onSuccess success, onProgress progress, onError error);
  void CancelDownload(const std::string& taskId);

  void OnFrame() override;

 private:
  struct Download {
    std::shared_ptr<HttpCall> call;
    onSuccess success;
    onProgress progress;
    onError error;
  };
  OrderedMap<std::string, Download> downloads;  // the key is the task id
  std::vector<Download> _cancelled;             // their error callbacks run in the next frame
};

}  // namespace seaside
