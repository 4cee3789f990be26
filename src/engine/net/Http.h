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

// What to ask a server for.
struct HttpRequest {
  using Pairs = std::vector<std::pair<std::string, std::string>>;

  static HttpRequest Get(std::string url) { return {.url = std::move(url)}; }
  static HttpRequest WithJson(std::string method, std::string url, const Json& body);
  static HttpRequest WithForm(std::string method, std::string url, const Pairs& fields);

  std::string method = "GET";
  std::string url = {};  // http or https; certificates are checked
  Pairs headers = {};
  std::string body = {};
  float seconds = 30;           // after which it gives up
  size_t mostBytes = 64 << 20;  // a longer answer is refused
};

// A request on its way, and then its answer. Ask it each frame, or let yourself be told.
class HttpCall {
 public:
  virtual ~HttpCall() = default;
  virtual bool IsDone() const = 0;
  virtual float Progress() const = 0;  // of the download, 0 to 1
  // The server is asked no further and nobody is told.
  virtual void Abort() = 0;

  // Once it is done:
  virtual bool Succeeded() const = 0;            // answered with a status from 200 to 299
  virtual int Status() const = 0;                // 0: no answer
  virtual const std::string& Body() const = 0;   // also of a refusal
  virtual const std::string& Error() const = 0;  // in words; empty when it succeeded
};

class Http {
 public:
  // `done` runs on the main thread in a later frame, unless the owner is gone by then.
  static std::shared_ptr<HttpCall> Send(HttpRequest request, Owner owner = {},
                                        std::function<void(const HttpCall&)> done = nullptr);
  // Text as part of an address: "a b" is "a%20b".
  static std::string Escape(std::string_view text);
};

}  // namespace seaside
