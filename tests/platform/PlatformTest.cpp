/*
 * Checks the platform services: records on a server or on the device, an offline store account
 * with its saves, adverts, and links. Services answer through callbacks that arrive only when
 * Frame delivers tasks, so a test either waits in Get or counts frames itself. A data folder of
 * the fixture holds what the local services write.
 */
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/net/Server.h"
#include "engine/time/Time.h"
#include "platform/HttpCloudObjects.h"
#include "platform/LocalCloudObjects.h"
#include "platform/LocalDevice.h"
#include "platform/LocalStoreAccount.h"
#include "support/DataFolder.h"

#include <gtest/gtest.h>

#include <chrono>

namespace seaside {
namespace {

struct PlatformTest : testing::Test {
  void Frame() {
    time.BeginFrame(0.02f);
    tasks.Deliver();
  }
  // Runs frames until the answer is there.
  template <class T, class Ask>
  Answer<T> Get(Ask ask) {
    // Waits up to 500 frames and sleeps 2 milliseconds in each, because a real server needs real
    // time and not just frames. Without an answer, the caller gets one with an error text instead
    // of a hang.
    std::optional<Answer<T>> answer;
    ask([&](const Answer<T>& given) { answer = given; });
    for (int i = 0; i < 500 && !answer; ++i) {
      Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return answer.value_or(Answer<T>{{}, "never answered"});
  }
  // Declared first, so it is there before the tasks and is removed after them.
  const DataFolder folder;
  Tasks tasks;
  Time time;
};

TEST_F(PlatformTest, RecordsComeFromAServerOrNotAtAll) {
  // The broken replies are JSON that is cut off, a list where one record is expected, and no text
  // at all. Other paths have no reply here, and each of these cases has to end as a failed answer.
  Server server({{"/game_static/5f", R"({"objectId":"5f","must_update":true})"},
                 {"/link_config", R"([{"objectId":"1","link_id":"qq"},{"objectId":"2"}])"},
                 {"/broken/1", R"({"objectId":)"},
                 {"/broken/2", R"(["5f"])"},
                 {"/broken/3", ""}});
  HttpCloudObjects cloud(server.url, "secret");
  // Ends a request well before Get gives up, which takes at least 500 * 2 milliseconds, one
  // second.
  cloud.seconds = 0.3f;
  const auto fetch = [&](const char* className, const char* id) {
    return Get<CloudObject>([&](auto done) { cloud.Fetch(className, id, {}, done); });
  };
  const Answer<CloudObject> settings = fetch("game_static", "5f");
  EXPECT_TRUE(settings.Succeeded() && settings.value.fields.At("must_update").AsBool());
  EXPECT_NE(server.LastRequest().find("Authorization: Bearer secret\r\n"), std::string::npos);
  const auto links = Get<std::vector<CloudObject>>([&](auto done) { cloud.Query("link_config", {}, done); });
  ASSERT_EQ(links.value.size(), 2u);
  EXPECT_EQ(links.value[0].fields["link_id"].AsText(), "qq");

  for (const auto& [className, id] :
       {std::pair("broken", "1"), {"broken", "2"}, {"broken", "3"}, {"missing", ""}, {"silence", ""}}) {
    const Answer<CloudObject> answer = fetch(className, id);
    EXPECT_FALSE(answer.Succeeded()) << className << id;
    // An error text may be shown or logged, so the key must not appear in it.
    EXPECT_EQ(answer.error.find("secret"), std::string::npos);
  }

  // An empty id makes a new record. The space in the class name is escaped in the path, and the
  // fish, U+9C7C, travels as an ASCII escape.
  const CloudObject report{"", Json::MakeObject({{"content", "鱼"}})};
  EXPECT_TRUE(Get<Nothing>([&](auto done) { cloud.Store("game crash", report, {}, done); }).Succeeded());
  EXPECT_TRUE(server.LastRequest().starts_with("POST /game%20crash "));
  EXPECT_TRUE(server.LastRequest().ends_with(R"({"content":"\u9C7C"})"));
}

TEST_F(PlatformTest, WithoutAServerRecordsStayOnTheDevice) {
  LocalCloudObjects cloud;
  const auto store = [&](const CloudObject& object) {
    return Get<Nothing>([&](auto done) { cloud.Store("game_crash", object, {}, done); }).Succeeded();
  };
  // Two more than fit, so the oldest two, numbers 0 and 1, are dropped and 2 is at the front.
  for (int i = 0; i < static_cast<int>(LocalCloudObjects::kMostStored) + 2; ++i)
    ASSERT_TRUE(store({"", Json::MakeObject({{"number", i}})}));
  // Ids count from 1, so record 7 holds number 6. Storing under a known id adds the field to it
  // and keeps the rest, and the count does not grow.
  ASSERT_TRUE(store({"7", Json::MakeObject({{"read", true}})}));
  const auto all =
      Get<std::vector<CloudObject>>([&](auto done) { cloud.Query("game_crash", {}, done); }).value;
  ASSERT_EQ(all.size(), LocalCloudObjects::kMostStored);
  EXPECT_EQ(all.front().fields["number"].AsInt(), 2);
  const auto seventh = Get<CloudObject>([&](auto done) { cloud.Fetch("game_crash", "7", {}, done); });
  EXPECT_EQ(seventh.value.fields, Json::MakeObject({{"number", 6}, {"read", true}}));
  EXPECT_FALSE(Get<CloudObject>([&](auto done) { cloud.Fetch("game_crash", "1", {}, done); }).Succeeded());
}

TEST_F(PlatformTest, AnOfflinePlayerHasAnAccountWithCopiesOfSaves) {
  LocalStoreAccount account;
  EXPECT_TRUE(account.CurrentUser());
  int result = 0;
  account.onPlayTimeResult.Add(Owner(), [&](int code, const std::string&) { result = code; });
  // True says only that the check has begun; its result comes with a later frame.
  EXPECT_TRUE(account.StartPlayTimeCheck("local"));
  for (int i = 0; i < 3; ++i) Frame();
  EXPECT_EQ(result, StoreAccount::kMayPlay);

  const Files::Path game = Files::Data() / "a.gsave", cover = Files::Data() / "a.png";
  Files::Write(cover, "cover");
  const auto upload = [&](const char* name, const char* content) {
    Files::Write(game, content);
    CloudSave save;
    save.name = name;
    return Get<Nothing>([&](auto done) { account.UploadSave(save, cover, game, {}, done); });
  };
  const auto list = [&] {
    return Get<std::vector<CloudSave>>([&](auto done) { account.ListSaves({}, done); }).value;
  };
  EXPECT_TRUE(list().empty());
  ASSERT_TRUE(upload("first", "1").Succeeded() && upload("second", "2").Succeeded());
  // A folder without the files of a save must not show up in the list.
  std::filesystem::create_directories(Files::Data() / "cloud/saves/9");  // one that was cut short
  std::vector<CloudSave> saves = list();
  ASSERT_EQ(saves.size(), 2u);
  // The newest save comes first.
  EXPECT_EQ(saves[0].name, "second");
  EXPECT_TRUE(Get<Nothing>([&](auto done) { account.DeleteSave(saves[0].id, {}, done); }).Succeeded());
  // An id becomes part of a path, so one that climbs out of the saves folder is refused; the next
  // list shows that the other save is still there.
  EXPECT_FALSE(Get<Nothing>([&](auto done) { account.DeleteSave("../..", {}, done); }).Succeeded());
  saves = list();
  ASSERT_EQ(saves.size(), 1u);
  EXPECT_EQ(saves[0].name, "first");
  // Without the game file there is nothing to copy, and the upload has to report that.
  std::filesystem::remove(game);
  EXPECT_FALSE(Get<Nothing>([&](auto done) { account.UploadSave({}, cover, game, {}, done); }).Succeeded());
}

TEST_F(PlatformTest, ATestChoosesAnswersAndTheirFrame) {
  LocalStoreAccount account;
  account.user.reset();
  // The answer comes in the fourth frame: three frames bring nothing, the next one brings it.
  account.frames = 4;
  // Failures are listed by the name of the call; the code given here reaches the caller unchanged.
  account.failures["Login"] = {"cancelled", StoreAccount::kLoginCancelled};
  int answers = 0, code = 0;
  const auto login = [&](const Answer<StoreUser>& answer) {
    ++answers;
    code = answer.code;
  };
  account.Login({}, login);
  for (int i = 0; i < 3; ++i) Frame();
  EXPECT_EQ(answers, 0);
  Frame();
  EXPECT_EQ(answers, 1);
  EXPECT_EQ(code, StoreAccount::kLoginCancelled);
  EXPECT_FALSE(account.CurrentUser());
  account.failures.clear();
  // With 0 frames no answer comes at all, which lets a test play a service that stays silent.
  account.frames = 0;
  account.Login({}, login);
  for (int i = 0; i < 20; ++i) Frame();
  EXPECT_EQ(answers, 1);
}

TEST_F(PlatformTest, AdvertsReportTheirEndOnce) {
  LocalAdverts adverts;
  std::vector<AdvertStatus> heard;
  const auto tell = [&](AdvertStatus status, const std::string&) { heard.push_back(status); };
  adverts.Show("", {}, tell);
  adverts.Show("", {}, tell);  // while the first one shows
  for (int i = 0; i < 3; ++i) Frame();
  using enum AdvertStatus;
  // The first advert tells that it was watched and then closed. The second is refused because one
  // is already showing, and it hears that once, without disturbing the first.
  EXPECT_EQ(heard, (std::vector{Watched, Closed, Failed}));
}

TEST(Links, OnlyPagesAreOpened) {
  LocalLinks links;
  // Only http and https addresses open. Spaces, backticks, dollar signs and a leading dash are
  // refused too, since a command that opens a page could read them as more than an address.
  const struct {
    const char* address;
    bool opens;
  } cases[] = {{"https://example.org/a?b=1&c=%20#d", true},
               {"http://example.org", true},
               {"file:///etc/passwd", false},
               {"javascript:alert(1)", false},
               {"https://example.org/$(reboot)`reboot`", false},
               {"https://example.org/ --new-window", false},
               {"-https://example.org", false},
               {"", false}};
  for (const auto& [address, opens] : cases) EXPECT_EQ(links.Open(address), opens) << address;
  // Refused addresses leave no trace: just the two that opened are recorded.
  EXPECT_EQ(links.shown.size(), 2u);
}

}  // namespace
}  // namespace seaside
