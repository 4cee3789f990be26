/*
 * Exercises an event whose listeners change it while it runs: they remove and add others, let
 * their own owner go, call it again or destroy it. What runs leaves a mark in a string or a
 * counter, so the marks show who was called and in what order.
 */
#include "engine/base/Event.h"

#include <gtest/gtest.h>

#include <optional>
#include <string>

namespace seaside {
namespace {

TEST(Event, ListenersComeAndGoWhileItRuns) {
  Event<> event;
  std::string heard;
  int second = 0;
  const int first = event.Add(Owner(), [&] {
    heard += '1';
    // The id is still 0 when this listener is made; the reference lets it read the real one by the
    // time the event runs.
    event.Remove(second);
    event.Add(Owner(), [&] { heard += '4'; });
  });
  second = event.Add(Owner(), [&] { heard += '2'; });
  auto owner = std::make_shared<int>();
  event.Add(owner, [&] {
    heard += '3';
    owner.reset();  // its own owner
  });
  event();
  // The second is removed before its turn, and '4', added during the call, waits for the next one.
  // By then the third has lost its owner, so the second call adds '4' alone.
  EXPECT_EQ(heard, "13");
  event.Remove(first);
  event();
  EXPECT_EQ(heard, "134");
  event.Clear();
  EXPECT_TRUE(event.IsEmpty());
}

TEST(Event, ListenersMayDestroyTheEventOrCallItAgain) {
  std::optional<Event<int>> event(std::in_place);
  std::string heard;
  event->Add(Owner(), [&](int depth) {
    heard += static_cast<char>('0' + depth);
    if (depth < 2)
      (*event)(depth + 1);
    else
      event.reset();
  });
  event->Add(Owner(), [&](int) { heard += '!'; });
  (*event)(0);
  // Depths 0, 1 and 2 nest inside the first listener, and the innermost destroys the event, so '!'
  // never gets its turn in any of the three calls.
  EXPECT_EQ(heard, "012");
}

// What a listener holds may take leave from the same event when it ends.
TEST(Event, LeavingInADestructorIsSafe) {
  struct Guest {
    Event<>& event;
    int id = 0;
    ~Guest() { event.Remove(id); }
  };
  Event<> event;
  int first = 0, heard = 0;
  for (int i = 0; i < 20; ++i) {
    auto guest = std::make_shared<Guest>(event);
    const int id = event.Add(Owner(), [guest] {});
    // Each guest removes the listener added just before its own. Removing the last one therefore
    // ends its guest, which removes the one before, and so on down the chain while the first
    // removal is still under way.
    guest->id = id - 1;
    if (i == 0) first = id;
  }
  event.Add(Owner(), [&] { ++heard; });
  event.Remove(first);
  for (int id = first + 19; id > first; --id) event.Remove(id);
  event();
  EXPECT_EQ(heard, 1);
}

}  // namespace
}  // namespace seaside
