/*
 * Runs downloads through one HttpCall interface, which is either a real request or a copy read
 * from disk at once. StartDownload stores the call and its callbacks under a random task id, and
 * OnFrame polls the calls and reports progress or the result. No callback runs inside
 * StartDownload or CancelDownload, so a caller has its task id before the first report.
 */
#include "core/resources/DownloadManager.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/net/Http.h"

#include <random>

namespace seaside {

namespace {

REGISTER_COMPONENT(DownloadManager);

// Reads a copy in the data folder as if a server had sent it.
class FileCall : public HttpCall {
 public:
  explicit FileCall(const Files::Path& file) {
    // A file cloud/a/b gives "a/b" and is accepted. A file beside the folder gives "../x", and the
    // folder itself gives ".".
    const Files::Path inside = file.lexically_relative(Files::Data() / "cloud");
    const bool isOurs = !inside.empty() && *inside.begin() != ".." && *inside.begin() != ".";
    if (!isOurs || !Files::Read(file, _body)) _error = "there is no such copy: " + file.string();
  }
  bool IsDone() const override { return true; }
  float Progress() const override { return 1; }
  void Abort() override {}
  bool Succeeded() const override { return _error.empty(); }
  int Status() const override { return 0; }
  const std::string& Body() const override { return _body; }
  const std::string& Error() const override { return _error; }

 private:
  std::string _body, _error;
};

// 8-4-4-4-12 hexadecimal digits.
std::string NewTaskId() {
  std::random_device random;  // doesn't change the game's own random numbers
  std::string id;
  for (const int digits : {8, 4, 4, 4, 12}) {
    if (!id.empty()) id += '-';
    for (int i = 0; i < digits; ++i) id += "0123456789abcdef"[random() % 16];
  }
  return id;
}

}  // namespace

std::string DownloadManager::StartDownload(const std::string& url, onSuccess success, onProgress progress,
                                           onError error) {
  static constexpr std::string_view kFile = "file://";
  Download download{nullptr, std::move(success), std::move(progress), std::move(error)};
  if (url.starts_with(kFile)) {
    // Normalised first, because FileCall looks only at the first part of the relative path:
    // cloud/a/../../x would otherwise begin with "a".
    download.call = std::make_shared<FileCall>(Files::Path(url.substr(kFile.size())).lexically_normal());
  } else {
    HttpRequest request = HttpRequest::Get(url);
    request.seconds = seconds;
    request.mostBytes = mostBytes;
    download.call = Http::Send(std::move(request));
  }
  const std::string taskId = NewTaskId();
  downloads[taskId] = std::move(download);
  return taskId;
}

void DownloadManager::CancelDownload(const std::string& taskId) {
  Download* download = downloads.Find(taskId);
  if (!download) return;
  download->call->Abort();
  _cancelled.push_back(std::move(*download));
  downloads.Remove(taskId);
}

void DownloadManager::OnFrame() {
  const auto tell = [](const auto& callback, const auto& what) {
    if (callback) Guarded([&] { callback(what); }, [] { return "a download"; });
  };
  // The list is emptied before the callbacks run, so a download cancelled by one of them is
  // reported in the next frame.
  for (const Download& download : std::exchange(_cancelled, {})) tell(download.error, "Download cancelled");
  std::vector<std::string> taskIds;  // a copy, because callbacks may start and cancel downloads
  for (const auto& [taskId, download] : downloads) taskIds.push_back(taskId);
  for (const std::string& taskId : taskIds) {
    const Download* found = downloads.Find(taskId);
    if (!found) continue;
    // A copy, because a callback may add or remove downloads and so make the pointer invalid.
    const Download download = *found;
    if (!download.call->IsDone()) {
      tell(download.progress, download.call->Progress());
      continue;
    }
    // Removed before the callback, so that cancelling the finished task there does nothing and no
    // second callback follows.
    downloads.Remove(taskId);
    if (download.call->Succeeded())
      tell(download.success, download.call->Body());
    else
      tell(download.error, download.call->Error());
  }
}

}  // namespace seaside
