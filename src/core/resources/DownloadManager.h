#pragma once
#include "core/Singleton.h"
#include "engine/base/OrderedMap.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

class HttpCall;

// Downloads files into memory. Each download reports exactly one success or error, in a later frame.
class DownloadManager : public SingletonBehaviour<DownloadManager> {
 public:
  using onSuccess = std::function<void(const std::string& bytes)>;
  using onProgress = std::function<void(float share)>;
  using onError = std::function<void(const std::string& error)>;

  float seconds = 60;           // after which a download has failed
  size_t mostBytes = 32 << 20;  // a longer file is refused

  // Returns the task id. Besides http and https, addresses of the copies that the local store account keeps
  // will do.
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
  OrderedMap<std::string, Download> downloads;  // by task id
  std::vector<Download> _cancelled;             // to be told so
};

}  // namespace seaside
