#pragma once
#include "core/Singleton.h"

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace seaside {

class HttpCall;

// Downloads files into memory. Each download reports exactly one success or error, in a later frame.
class DownloadManager : public SingletonBehaviour<DownloadManager> {
 public:
  using onSuccess = std::function<void(const std::string& bytes)>;
  using onProgress = std::function<void(float share)>;
  using onError = std::function<void(const std::string& error)>;

  // Returns the task id.
  std::string StartDownload(const std::string& url, onSuccess success, onProgress progress, onError error);
  void CancelDownload(const std::string& taskId);
};

}  // namespace seaside
