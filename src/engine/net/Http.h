#pragma once
#include "engine/base/Owner.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace seaside {

class Json;

// A request to a server.
struct HttpRequest {
  using Pairs = std::vector<std::pair<std::string, std::string>>;

  static HttpRequest Get(std::string url) { return {.url = std::move(url)}; }
  static HttpRequest WithJson(std::string method, std::string url, const Json& body);
  static HttpRequest WithForm(std::string method, std::string url, const Pairs& fields);

  std::string method = "GET";
  std::string url = {};  // http or https; certificates are checked
  Pairs headers = {};
  std::string body = {};
  float seconds = 30;           // the request fails after this time
  size_t mostBytes = 64 << 20;  // longer answers are refused
};

// A request that is running, and later its answer. Check it each frame, or use the callback.
class HttpCall {
 public:
  virtual ~HttpCall() = default;
  virtual bool IsDone() const = 0;
  virtual float Progress() const = 0;  // of the download, 0 to 1
  // Cancels the request. The callback isn't called.
  virtual void Abort() = 0;

  // Valid when the request is done:
  virtual bool Succeeded() const = 0;            // answered with a status from 200 to 299
  virtual int Status() const = 0;                // 0 if there was no answer
  virtual const std::string& Body() const = 0;   // also filled if the server refused the request
  virtual const std::string& Error() const = 0;  // empty after success
};

class Http {
 public:
  // `done` runs on the main thread in a later frame, unless the owner was destroyed.
  static std::shared_ptr<HttpCall> Send(HttpRequest request, Owner owner = {},
                                        std::function<void(const HttpCall&)> done = nullptr);
  // Encodes a text for an address: "a b" becomes "a%20b".
  static std::string Escape(std::string_view text);
};

}  // namespace seaside
