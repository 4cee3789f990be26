/*
 * Sends HTTP requests with libcurl on one background thread and brings the answers back to the
 * main thread. Http::Send wraps a request in a Call, which Net queues under a lock; the net thread
 * empties that queue, starts a transfer for each call and keeps it among the open ones. When a
 * transfer ends, Finish stores the status, and End stores the error before it sets `isDone`, which
 * publishes the result. The accessors look at that flag first, so a caller may poll at any time. A
 * callback is served by a task that posts itself again until the call is done.
 */
#include "engine/net/Http.h"

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/time/Tasks.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <thread>

namespace seaside {

namespace {

// The net thread writes until `isDone` is set; then the main thread reads.
class Call : public HttpCall {
 public:
  explicit Call(HttpRequest request) : request(std::move(request)) {}
  // libcurl doesn't copy the header list, so it has to outlive the transfer. Finish cleans up the
  // handle before it lets go of the call.
  ~Call() override { curl_slist_free_all(headers); }

  bool IsDone() const override { return isDone; }
  float Progress() const override { return isDone ? 1 : progress.load(); }
  void Abort() override;
  bool Succeeded() const override { return isDone && error.empty(); }
  // Until the call is done the net thread may still write these members, so the accessors return
  // neutral values instead of reading them.
  int Status() const override { return isDone ? status : 0; }
  const std::string& Body() const override { return isDone ? body : kNone; }
  const std::string& Error() const override { return isDone ? error : kNone; }

  // `isDone` must be set last: whoever sees it as true may read the error, the status and the body
  // without a lock.
  void End(std::string fault) {
    error = std::move(fault);
    isDone = true;
  }

  // Gives Body and Error something lasting to refer to while the call is still running.
  inline static const std::string kNone;
  const HttpRequest request;
  curl_slist* headers = nullptr;
  std::string body, error;
  int status = 0;
  std::atomic<float> progress = 0;
  std::atomic<bool> isDone = false, isAborted = false;
};

// Returning less than it was given makes curl end the transfer with CURLE_WRITE_ERROR. A body of
// exactly `mostBytes` still passes; one more byte doesn't.
size_t TakeBody(const char* data, size_t size, size_t count, void* user) {
  auto& call = *static_cast<Call*>(user);
  if (call.isAborted || call.body.size() + size * count > call.request.mostBytes) return 0;
  call.body.append(data, size * count);
  return size * count;
}

// `whole` is 0 while the length is unknown, and the progress then stays as it was. A result other
// than 0 makes curl stop the transfer.
int TakeProgress(void* user, curl_off_t whole, curl_off_t now, curl_off_t, curl_off_t) {
  auto& call = *static_cast<Call*>(user);
  if (whole > 0) call.progress = std::min(1.f, static_cast<float>(now) / static_cast<float>(whole));
  return call.isAborted ? 1 : 0;
}

// Runs all requests on one thread, which sleeps while there are none.
class Net {
 public:
  static Net& instance() {
    static Net net;
    return net;
  }
  void Add(std::shared_ptr<Call> call) {
    {
      const std::lock_guard guard(_lock);
      _fresh.push_back(std::move(call));
    }
    // Woken after the lock is released, so that the net thread doesn't run straight into it.
    Wake();
  }
  // curl lets other threads call this during a poll. A wakeup that comes before the poll makes the
  // next poll return at once, so a call added just after the queue was emptied doesn't wait.
  void Wake() { curl_multi_wakeup(_multi); }

 private:
  Net() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    _multi = curl_multi_init();
    _thread = std::thread([this] { Run(); });
  }
  // The flag comes before the wakeup, or the thread could go back to sleep for up to a minute. The
  // multi handle may only go after the join, since Run uses it to the end.
  ~Net() {
    _isEnding = true;
    Wake();
    _thread.join();
    curl_multi_cleanup(_multi);
    curl_global_cleanup();
  }

  void Run() {
    while (!_isEnding) {
      std::vector<std::shared_ptr<Call>> fresh;
      {
        const std::lock_guard guard(_lock);
        // Takes the whole queue in one swap, so that Send never waits while transfers are being
        // set up.
        fresh.swap(_fresh);
      }
      for (auto& call : fresh) Begin(std::move(call));
      int running = 0;
      curl_multi_perform(_multi, &running);
      int left = 0;
      // curl discards the message when its handle is removed, so Finish gets the handle and the
      // result by value.
      while (const CURLMsg* message = curl_multi_info_read(_multi, &left))
        if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
      // Ends aborted calls even when no data arrives for them. It counts down because Finish
      // erases entry i, which only shifts entries that were already checked.
      for (size_t i = _open.size(); i-- > 0;)
        if (_open[i].call->isAborted) Finish(_open[i].easy, CURLE_ABORTED_BY_CALLBACK);
      curl_multi_poll(_multi, nullptr, 0, _open.empty() ? 60'000 : 1000, nullptr);
    }
    while (!_open.empty()) Finish(_open.back().easy, CURLE_ABORTED_BY_CALLBACK);
  }

  // curl gets raw pointers into the call here. They stay valid because the shared pointer moves
  // into `_open` at the end, and the call itself never moves.
  void Begin(std::shared_ptr<Call> call) {
    const HttpRequest& request = call->request;
    CURL* easy = curl_easy_init();
    const bool isSafe = request.url.starts_with("https:");
    for (const auto& [name, value] : request.headers)
      call->headers = curl_slist_append(call->headers, (name + ": " + value).c_str());
    curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    // A request that starts with https can't be redirected to plain http.
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, isSafe ? "https" : "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(easy, CURLOPT_USERAGENT, "seaside");
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
    // Keeps curl from using signals for timeouts, which don't go well with several threads.
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    // So that the game can end without waiting for a name server.
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);
    // For curl 0 means no limit, so the least is 1: 30 seconds give 30000, and 0.0005 would be cut
    // to 0 but gives 1.
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, std::max(1L, static_cast<long>(request.seconds * 1000)));
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, call->headers);
    if (!request.body.empty() || request.method == "POST" || request.method == "PUT") {
      // curl keeps only the pointer, so the body must stay unchanged during the transfer. With the
      // size given, it may also contain zero bytes.
      curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.body.data());
      curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
    }
    // Setting a body turns the request into a POST. This puts the wanted method back, also for a
    // GET that has a body.
    if (request.method != "GET" || !request.body.empty())
      curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, request.method.c_str());
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, TakeBody);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, call.get());
    curl_easy_setopt(easy, CURLOPT_XFERINFOFUNCTION, TakeProgress);
    curl_easy_setopt(easy, CURLOPT_XFERINFODATA, call.get());
    // Without this curl never calls TakeProgress.
    curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
    curl_multi_add_handle(_multi, easy);
    _open.push_back({easy, std::move(call)});
  }

  // The handle must be in `_open`. The local pointer keeps the call alive after its entry is
  // erased, and the status is read before the handle is destroyed.
  void Finish(CURL* easy, CURLcode result) {
    const auto found =
        std::find_if(_open.begin(), _open.end(), [easy](const Open& open) { return open.easy == easy; });
    const std::shared_ptr<Call> call = std::move(found->call);
    _open.erase(found);
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    curl_multi_remove_handle(_multi, easy);
    curl_easy_cleanup(easy);
    call->status = static_cast<int>(status);
    // Checked first, because an aborted call can also arrive here as a write error or even as a
    // success.
    if (call->isAborted) return call->End("aborted");
    if (result == CURLE_WRITE_ERROR) return call->End("the answer is too long");
    if (result != CURLE_OK) return call->End(curl_easy_strerror(result));
    // To curl an answer with status 404 is a success, so the status decides here. The body is kept
    // either way.
    call->End(status >= 200 && status < 300 ? ""
                                            : "the server answered with status " + std::to_string(status));
  }

  struct Open {
    CURL* easy;
    std::shared_ptr<Call> call;
  };
  CURLM* _multi;
  std::vector<Open> _open;  // used only by the net thread
  std::mutex _lock;
  std::vector<std::shared_ptr<Call>> _fresh;
  std::atomic<bool> _isEnding = false;
  std::thread _thread;
};

// Only the first abort wakes the net thread. The call counts as done a little later, when Finish
// has run, unless it was done already.
void Call::Abort() {
  if (!isAborted.exchange(true)) Net::instance().Wake();
}

// Checks once a frame whether the call is done.
void TellWhenDone(std::shared_ptr<Call> call, Owner owner, std::function<void(const HttpCall&)> done) {
  Tasks::instance().Post([call, owner, done = std::move(done)]() mutable {
    if (call->isAborted || owner.IsGone()) return;
    if (call->IsDone()) return done(*call);
    TellWhenDone(std::move(call), std::move(owner), std::move(done));
  });
}

}  // namespace

HttpRequest HttpRequest::WithJson(std::string method, std::string url, const Json& body) {
  return {.method = std::move(method),
          .url = std::move(url),
          .headers = {{"Content-Type", "application/json"}},
          .body = body.Write()};
}

// The fields q = "a b" and n = "1" become "q=a%20b&n=1".
HttpRequest HttpRequest::WithForm(std::string method, std::string url, const Pairs& fields) {
  HttpRequest request{.method = std::move(method),
                      .url = std::move(url),
                      .headers = {{"Content-Type", "application/x-www-form-urlencoded"}}};
  for (const auto& [name, value] : fields)
    request.body += (request.body.empty() ? "" : "&") + Http::Escape(name) + "=" + Http::Escape(value);
  return request;
}

std::shared_ptr<HttpCall> Http::Send(HttpRequest request, Owner owner,
                                     std::function<void(const HttpCall&)> done) {
  const auto call = std::make_shared<Call>(std::move(request));
  // A line break would end the header early and start another one. Such a call never reaches the
  // net thread: it is done at once, but its callback still comes through a task.
  const bool isWhole =
      std::all_of(call->request.headers.begin(), call->request.headers.end(), [](const auto& header) {
        return (header.first + header.second).find_first_of("\r\n") == std::string::npos;
      });
  if (isWhole) {
    Net::instance().Add(call);
  } else {
    call->End("a header has a line break");
  }
  if (done) TellWhenDone(call, std::move(owner), std::move(done));
  return call;
}

std::string Http::Escape(std::string_view text) {
  std::string out;
  for (const char c : text) {
    // Setting the bit 0x20 turns capitals into small letters, so one range covers both. Bytes
    // above 127 are never plain: "é" in UTF-8 becomes "%C3%A9".
    const bool isPlain = (c >= '0' && c <= '9') || ((c | 0x20) >= 'a' && (c | 0x20) <= 'z') ||
                         std::string_view("-._~").find(c) != std::string_view::npos;
    static constexpr char kDigits[] = "0123456789ABCDEF";
    if (isPlain)
      out += c;
    else
      out += {'%', kDigits[static_cast<unsigned char>(c) >> 4], kDigits[c & 15]};
  }
  return out;
}

}  // namespace seaside
