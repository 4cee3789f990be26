/*
 * Sends real requests to a small local server and checks how calls end, what the server receives,
 * and when callbacks are left out. Answers reach the test through Tasks, so nothing is heard until
 * WaitFor calls Deliver.
 */
#include "engine/base/Json.h"
#include "engine/net/Http.h"
#include "engine/net/Server.h"
#include "engine/time/Tasks.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

namespace seaside {
namespace {

struct HttpTest : testing::Test {
  template <class Test>
  bool WaitFor(Test test) {
    // Gives up after 500 rounds of 10 ms, about five seconds, and then returns what the test says
    // last.
    for (int i = 0; i < 500 && !test(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      tasks.Deliver();
    }
    return test();
  }
  Tasks tasks;
  Server server;
};

TEST_F(HttpTest, EveryAnswerEndsTheCall) {
  const struct {
    const char* path;
    int status;
    const char* body;
    bool succeeds;
  } cases[] = {{"/", 200, "hello", true},
               {"/missing", 404, "hello", false},
               {"/nonsense", 0, "", false},
               {"/silence", 0, "", false},
               {"/file", 302, "", false}};
  for (const auto& [path, status, body, succeeds] : cases) {
    HttpRequest request = HttpRequest::Get(server.url + path);
    // Ends the call to "/silence", which gets no answer, well before WaitFor gives up.
    request.seconds = 0.3f;
    int heard = 0;
    const auto call = Http::Send(request, {}, [&](const HttpCall&) { ++heard; });
    EXPECT_TRUE(WaitFor([&] { return heard > 0; })) << path;
    // Status 0 means that no proper answer came. A 404 keeps its body but is a failure, and so is
    // the redirect, which is not followed.
    EXPECT_EQ(call->Status(), status) << path;
    EXPECT_EQ(call->Body(), body) << path;
    EXPECT_EQ(call->Succeeded(), succeeds) << path;
    EXPECT_EQ(call->Error().empty(), succeeds) << path;
  }
  // Addresses that cannot be fetched end as failed calls too, without an exception.
  for (const char* url : {"file:///etc/hostname", "", "http://"}) {
    const auto call = Http::Send(HttpRequest::Get(url));
    EXPECT_TRUE(WaitFor([&] { return call->IsDone(); }) && !call->Succeeded()) << url;
  }
}

TEST_F(HttpTest, BodiesAndHeadersArrive) {
  std::string heard;
  const auto ask = [&](HttpRequest request) {
    heard.clear();
    request.headers.push_back({"X-Shell", "conch"});
    Http::Send(request, {}, [&](const HttpCall& call) { heard = call.Body(); });
    WaitFor([&] { return !heard.empty(); });
    return heard;
  };
  const std::string json = ask(HttpRequest::WithJson("PUT", server.url + "/echo", Json::Array{1, "鱼"}));
  // The echo holds the whole request, so the body is what follows the empty line. JSON is sent
  // with the character escaped, the form with its UTF-8 bytes as %C3%A9.
  EXPECT_TRUE(json.starts_with("PUT /echo ") && json.ends_with("\r\n\r\n[1,\"\\u9C7C\"]")) << json;
  EXPECT_NE(json.find("X-Shell: conch\r\n"), json.npos);
  EXPECT_NE(json.find("Content-Type: application/json\r\n"), json.npos);
  EXPECT_TRUE(ask(HttpRequest::WithForm("POST", server.url + "/echo", {{"a b", "1&2"}, {"c", "é"}}))
                  .ends_with("\r\n\r\na%20b=1%262&c=%C3%A9"));
  EXPECT_TRUE(ask({.method = "DELETE", .url = server.url + "/echo"}).starts_with("DELETE /echo "));
}

TEST_F(HttpTest, WhatIsNotWantedIsCutShort) {
  bool isTold = false;
  const auto tell = [&](const HttpCall&) { isTold = true; };
  const auto aborted = Http::Send(HttpRequest::Get(server.url + "/silence"), {}, tell);
  aborted->Abort();
  auto owner = std::make_shared<int>();
  Http::Send(HttpRequest::Get(server.url), owner, tell);
  // The owner goes before the next Deliver, so its callback must be dropped, like that of the
  // aborted call.
  owner.reset();
  HttpRequest request = HttpRequest::Get(server.url);
  // "hello" has five bytes, one more than allowed.
  request.mostBytes = 4;
  const auto tooLong = Http::Send(request);
  EXPECT_TRUE(WaitFor([&] { return aborted->IsDone() && tooLong->IsDone(); }));
  EXPECT_FALSE(aborted->Succeeded() || tooLong->Succeeded() || isTold);
  EXPECT_EQ(tooLong->Error(), "the answer is too long");
}

}  // namespace
}  // namespace seaside
