/*
 * Checks the order and timing in which a message bus calls its listeners. The fixture's listeners
 * append their names to one string, so a result such as "ab" shows who was called and in what
 * order. Send delivers at once, while Tick moves the clock and then handles what is waiting.
 */
#include "core/MessageDispatcher.h"
#include "engine/base/Log.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

class MessageDispatcherTest : public testing::Test {
 protected:
  MessageDispatcherTest() { Log::SetPrinted(LogLevel::Exception); }

  // The name is both the mark left in heard and the key for removal. An empty Owner ties the
  // listener to no object's life.
  void Listen(const std::string& name, std::function<void()> act = nullptr) {
    bus.AddListener(
        "news",
        [this, name, act](const AH_Message&) {
          heard += name;
          if (act) act();
        },
        name, Owner());
  }
  std::string Send() {
    heard.clear();
    bus.SendMessage({"news"});
    return heard;
  }
  std::string Tick(float seconds = 0.1f) {
    heard.clear();
    // The clock moves first, as the bus measures delays by it.
    time.BeginFrame(seconds);
    bus.Tick();
    return heard;
  }

  Time time;
  MessageDispatcher bus;
  std::string heard;
};

// A round reaches those who were subscribed when it began, so "b" is still heard once. Afterwards
// "new" stands before "b", which joined again later, and "brief" is never called. The "b" under
// "other" is a separate subscription, and a repeated "b" isn't added twice.
TEST_F(MessageDispatcherTest, ChangesWhileSendingCountAfterwards) {
  Listen("a", [this] {
    bus.removeListener("news", "a");
    Listen("new");
    bus.removeListener("news", "b");
    Listen("b");  // subscribes anew
    Listen("brief");
    bus.removeListener("news", "brief");
  });
  Listen("b");
  bus.AddListener(
      "other", [](const AH_Message&) { FAIL(); }, "b", Owner());
  EXPECT_EQ(Send(), "ab");
  EXPECT_EQ(Send(), "newb");
  Listen("b");
  EXPECT_EQ(Send(), "newb");
}

TEST_F(MessageDispatcherTest, WhatListenersSendWaitsForATick) {
  int answers = 2;
  Listen("a", [&] {
    if (answers-- > 0) bus.SendMessage({"news"});
  });
  std::string log = Send() + ".";
  for (int i = 0; i < 5; ++i) log += Tick() + ".";
  // The first answer skips one tick and arrives in the second; the next, sent during that tick,
  // arrives in the third. Then the answers run out.
  EXPECT_EQ(log, "a..a.a...");
}

TEST_F(MessageDispatcherTest, ADelayIsCountedInFrames) {
  Listen("a");
  bus.SendMessage({"news", {}, 0.25f});
  std::string log;
  for (int i = 0; i < 6; ++i) log += Tick() + ".";
  // Three ticks make 0.3 seconds, past the delay of 0.25, and the message is heard in the tick
  // after that.
  EXPECT_EQ(log, "...a...");
}

TEST_F(MessageDispatcherTest, OneThatFailsStopsNobodyElse) {
  Listen("a", [this] {
    Listen("new");
    throw std::runtime_error("a fails");
  });
  Listen("b");
  EXPECT_EQ(Send(), "ab");
  bus.removeListener("news", "a");
  // What "a" subscribed before it threw still counts.
  EXPECT_EQ(Send(), "bnew");
}

TEST_F(MessageDispatcherTest, NobodyCallsTheDead) {
  auto owner = std::make_shared<int>();
  bus.AddListener(
      "news", [this](const AH_Message&) { heard += "x"; }, "panel", owner);
  // Ends the owner in the middle of a round, so "second", which shares it, is passed over at once.
  // The bus itself doesn't keep an owner alive.
  Listen("a", [&owner] { owner = nullptr; });
  bus.AddListener(
      "news", [this](const AH_Message&) { heard += "y"; }, "second", owner);
  EXPECT_EQ(Send(), "xa");
  Listen("panel");  // the name is free again
  EXPECT_EQ(Send(), "apanel");
}

TEST_F(MessageDispatcherTest, ArgumentsKeepTheirKind) {
  const AH_Message message("news", {std::string("id"), 3});
  EXPECT_EQ(message.Param<std::string>(0), "id");
  EXPECT_EQ(message.Param<int>(1), 3);
  // Nothing is converted: an int asked for as a float gives 0, and so does an index past the end.
  EXPECT_EQ(message.Param<float>(1), 0);
  EXPECT_EQ(message.Param<int>(2), 0);
}

}  // namespace
}  // namespace seaside
