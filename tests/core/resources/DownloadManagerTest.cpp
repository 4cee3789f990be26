/*
 * Starts downloads from a local server and from files side by side and checks that each one
 * reports exactly one result, be it content or an error. The engine must run frames for the
 * results to arrive.
 */
#include "core/resources/DownloadManager.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/net/Server.h"
#include "engine/scene/World.h"
#include "support/DataFolder.h"

#include <gtest/gtest.h>

#include <chrono>

namespace seaside {
namespace {

TEST(DownloadManager, EachDownloadEndsOnce) {
  const DataFolder folder;
  Files::Write(Files::Data() / "cloud" / "copy", "from here");
  Files::Write(Files::Data() / "secret", "not for downloads");
  Engine::Options options;
  options.screen.headless = true;
  Engine engine(options);
  Server server({{"/long", std::string(2000, 'x')}});
  const Ref<DownloadManager> manager = World::instance().Create("downloads")->Add<DownloadManager>();
  manager->seconds = 0.3f;
  // The answer for /long has 2000 bytes, twice what is allowed here, so it must end in an error.
  manager->mostBytes = 1000;

  const std::string data = "file://" + Files::Data().string();
  const struct {
    std::string url;
    const char* result;
  } cases[] = {{server.url + "/", "hello"},
               {data + "/cloud/copy", "from here"},
               {server.url + "/long", "error"},
               {server.url + "/missing", "error"},
               {server.url + "/silence", "error"},
               {data + "/secret", "error"},
               {data + "/cloud/../secret", "error"},
               {"file:///etc/hostname", "error"},
               {"", "error"}};
  std::vector<std::string> results(std::size(cases));
  // The callbacks append to the result, so a second call would show up as "errorerror". The index
  // is captured by value, as the callbacks run after the loop.
  for (size_t i = 0; i < std::size(cases); ++i)
    manager->StartDownload(
        cases[i].url, [&, i](const std::string& bytes) { results[i] += bytes; }, nullptr,
        [&, i](const std::string&) { results[i] += "error"; });
  std::string cancelled;
  const std::string taskId = manager->StartDownload(
      server.url + "/silence", [&](const std::string&) { cancelled += "success"; }, nullptr,
      [&](const std::string& error) { cancelled += error; });
  manager->CancelDownload(taskId);
  // Neither the second cancel nor the unknown id may add anything to the text.
  manager->CancelDownload(taskId);
  manager->CancelDownload("never issued");
  manager->StartDownload(server.url, nullptr, nullptr, nullptr);

  const auto areDone = [&] {
    return std::none_of(results.begin(), results.end(), std::mem_fn(&std::string::empty));
  };
  // The network takes real time, so each frame also sleeps 10 ms. The loop gives up after 300
  // rounds, about 3 s.
  for (int i = 0; i < 300 && !areDone(); ++i) {
    engine.RunFrame(0.01f);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  for (size_t i = 0; i < std::size(cases); ++i) EXPECT_EQ(results[i], cases[i].result) << cases[i].url;
  EXPECT_EQ(cancelled, "Download cancelled");
}

}  // namespace
}  // namespace seaside
