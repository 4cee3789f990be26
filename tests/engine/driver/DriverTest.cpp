/*
 * Drives a small world through text alone: paths that read and write fields, command lines, and
 * scripts that play frame by frame. Keeper and Clock describe their fields, and the Inspector
 * finds its way by those descriptions; scripts then use the same paths in their own lines. The
 * fixture holds the world, the time and the input together, because a frame needs all three, in
 * the order shown in the script test.
 */
#include "engine/base/Log.h"
#include "engine/driver/Command.h"
#include "engine/driver/Inspector.h"
#include "engine/driver/PlayScript.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

struct Clock {
  int hour = 6;
  void Describe(Fields& fields) { FIELDS(hour); }
};
struct Keeper : Component {
  Clock clock;
  std::vector<Ref<Object>> friends;
  Ref<Keeper> boss;
  std::string mood = "calm";
  int jumps = 0;
  void Describe(Fields& fields) override {
    // The order matters: the message about an unknown field lists the names as they stand here.
    FIELDS(clock, friends, boss, mood, jumps);
    fields.Call("Cheer", [this](const Json& with) { mood = with.AsText(); });
    // Logs an error without throwing, so that a script can fail by the log alone.
    fields.Call("Break", [] { Log::Error("it broke"); });
  }
  // Counts presses, not frames held: IsDown is true only in the frame where the key goes down.
  void OnFrame() override { jumps += Input::instance().IsDown(Key::Space); }
};
const ComponentType keeperType = ComponentType::Of<Keeper>("DriverTestKeeper");

enum class Taste { Sweet, Sour };
// The names must follow the order of the enumerators, as "sour" has to become Taste::Sour.
std::vector<const char*> NamesOf(Taste) { return {"sweet", "sour"}; }
const Command give("test_give", "Gives", {"item", "count", "taste", "really"},
                   [](const std::string& item, int count, Taste taste, bool really) {
                     if (!really) throw std::runtime_error("not really");
                     return item + "*" + std::to_string(count) + (taste == Taste::Sour ? " sour" : "");
                   });

struct DriverTest : testing::Test {
  DriverTest() {
    // Keeps the errors that are provoked here out of the output. They still reach the log, where
    // the scripts look for them.
    Log::SetPrinted(LogLevel::Exception);
    ann->SetPosition({3, 4, 5});
    ann->Add<Keeper>();
    bob->Add<Keeper>([&](Keeper& keeper) {
      // The empty reference in front counts as well: friends.count is 2, and ann is number 1.
      keeper.boss = ann->Get<Keeper>(), keeper.friends = {nullptr, ann};
    });
  }
  ~DriverTest() override { Log::SetPrinted(LogLevel::Info); }

  World world;
  Time time;
  Input input;
  // Must come after world, which creates them; members are initialised in the order they are
  // declared.
  const Ref<Object> ann = world.Create("ann"), bob = world.Create("bob", world.Create("house"));
};

TEST_F(DriverTest, PathsLeadThroughObjectsFieldsAndReferences) {
  const struct {
    const char *path, *value;
  } cases[] = {
      {"@ann.position.x", "3.0"},
      {"@house/bob.active", "true"},
      {"@house/bob/DriverTestKeeper.clock.hour", "6"},
      {"@bob.mood", "\"calm\""},
      {"@bob.boss.clock", "{\"hour\":6}"},
      {"@bob.boss.object.name", "\"ann\""},
      {"@bob.friends.count", "2"},
      {"@bob.friends.1.position.y", "4.0"},
      {"@bob.parent.children.0.name", "\"bob\""},
      {"DriverTestKeeper.object", "\"/world/ann\""},
      {"@ann.boss", "null"},
  };
  // A path starts at an object after "@", or else at a component type. Fields of components can be
  // reached from the object without naming the component, and references are followed on the way,
  // so "@bob.boss.object.name" ends at ann.
  for (const auto& [path, value] : cases) EXPECT_EQ(Inspector::Get(path).Write(), value) << path;

  const struct {
    const char *path, *fault;
  } wrong[] = {
      {"@carl.name", "there is no object \"carl\""},
      {"Weather.rain", "nothing is called \"Weather\""},
      {"@ann.clock.minute", "there is no \"minute\" in {hour: 6}"},
      {"@ann/DriverTestKeeper.age", "there is no \"age\" among clock, friends, boss, mood, jumps"},
      {"@bob.friends.2", "there is no \"2\" in"},
  };
  for (const auto& [path, fault] : wrong) {
    try {
      Inspector::Get(path);
      ADD_FAILURE() << path;
    } catch (const std::exception& error) {
      EXPECT_NE(std::string(error.what()).find(fault), std::string::npos) << error.what();
    }
  }

  // Goes through a reference and must change ann's own clock, not a copy. Setting x leaves y and z
  // alone, and switching off the house switches off bob inside it.
  Inspector::Set("@bob.boss.clock.hour", 9);
  Inspector::Set("@ann.position.x", 7);
  Inspector::Set("@house.active", false);
  Inspector::Call("@bob.Cheer", "merry");
  EXPECT_EQ(ann->Get<Keeper>()->clock.hour, 9);
  EXPECT_EQ(ann->Position(), Vec3(7, 4, 5));
  EXPECT_FALSE(bob->IsActive());
  EXPECT_EQ(bob->Get<Keeper>()->mood, "merry");
}

TEST_F(DriverTest, CommandsCheckTheirArguments) {
  const struct {
    const char *line, *answer;
  } cases[] = {
      {"test_give \"old wood\" 3 sour true", "old wood*3 sour"},
      {"test_give wood 3 sweet 1", "wood*3"},
      {"test_give wood many sweet true", "test_give: count: expected a whole number, found \"many\""},
      {"test_give wood 3 salty true", "test_give: taste: unknown name \"salty\""},
      {"test_give wood", "usage: test_give item:text count:int taste:sweet|sour really:bool (1 given)"},
      {"test_give wood 3 sweet false", "not really"},
      {"test_take", "there is no command \"test_take\""},
  };
  for (const auto& [line, answer] : cases) {
    // Takes the answer or the message of the exception, so that one column covers both.
    std::string said;
    try {
      said = Command::Run(line);
    } catch (const std::exception& error) {
      said = error.what();
    }
    EXPECT_EQ(said, answer);
  }
}

TEST_F(DriverTest, ScriptsPlayAndStopAtTheFirstFault) {
  const struct {
    const char *script, *fault;
    int frames;
  } cases[] = {
      {"# nothing\n\nwait 0.5s\nexpect @ann.mood == calm", "", 30},
      {"key Space\nkey Space  # twice\nexpect @ann.jumps == 2", "", 4},
      {"expect @ann.position.x ~ 3.02\nexpect @ann.position.x ~ 4 1.5\nexpect @ann.mood ~ al", "", 0},
      {"set @ann.clock.hour 8\nexpect @ann.clock.hour >= 8\nexpect @ann.boss == none", "", 0},
      {"frames 3\nexpect @ann.clock.hour > 6", "test:2: expect @ann.clock.hour > 6: it is 6", 3},
      {"wait 0.1s until @carl.active == true",
       "test:1: wait 0.1s until @carl.active == true: it is still there is no object \"carl\"", 6},
      {"frames 1\njump high", "test:2: jump high: there is no such command", 0},
      {"wait 3", "test:1: wait 3: expected a time like 0.5s", 0},
      {"frames 1 2", "test:1: frames 1 2: too many words, usage: frames 10", 0},
      {"call @ann.Break\nframes 1", "test:1: call @ann.Break: the log says: it broke", 0},
      {"call @ann.Break\nframes 1\nexpect log broke", "", 1},
      {"log hello\nexpect log hello\nexpect log bye", "test:3: expect log bye: the log does not say so", 0},
  };
  // The last column counts the calls of RunFrame that gave true. Half a second at 60 frames is 30,
  // and each "key" takes two. "jump high" fails with 0 frames although "frames 1" stands before
  // it, so the whole script is checked before it plays. A logged error is a fault unless the
  // script expects it, even in a later line.
  for (const auto& [text, fault, frames] : cases) {
    // The cases share one world, so what they change has to be put back.
    Inspector::Set("@ann.jumps", 0);
    Inspector::Set("@ann.clock.hour", 6);
    PlayScript script("test", text);
    int played = 0;
    // The script goes first, so that its keys are there when the world runs, and EndFrame comes
    // last, or the press would be over before Keeper saw it. The limit of 99 keeps a script that
    // does not end from hanging the test.
    for (; script.RunFrame() && played < 99; ++played) {
      time.BeginFrame(1.f / 60);
      world.RunFrame();
      input.EndFrame();
    }
    EXPECT_EQ(script.Fault(), fault) << text;
    EXPECT_EQ(played, frames) << text;
  }
}

}  // namespace
}  // namespace seaside
