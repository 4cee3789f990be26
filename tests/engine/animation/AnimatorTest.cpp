/*
 * Plays small machines, given as JSON in each test, on a body with an arm and a lamp, and compares
 * placements, states and heard events with numbers worked out by hand. Make comes first in each
 * test: it writes the machine into a temporary content folder and builds the objects. Run then
 * moves the clock and the world by one frame, so a test alternates between calls to the animator,
 * frames and expectations. The destructor brings back the former content folder and removes the
 * temporary one.
 */
#include "engine/animation/Animator.h"
#include "engine/base/Files.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

// Gives the machines something to call. Each "Ring" adds its note to heard, and one without a note
// adds a dot, so the order and number of calls can be compared as one text.
struct RingingLamp : Component {
  float glow = 2;
  Color color{0, 0, 0, 1};
  std::string heard;
  void Describe(Fields& fields) override {
    FIELDS(glow, color);
    fields.Call("Ring", [this](const Json& note) { heard += note.IsNull() ? "." : note.AsText(); });
  }
};
REGISTER_COMPONENT(RingingLamp);

struct AnimatorTest : testing::Test {
  // An arm and a lamp below a body, which the machine moves.
  void Make(const char* machine) {
    // The machine is written as test.json each time, so the counter gives each Make a folder of
    // its own within the process.
    static int number = 0;
    folder = Files::Path(testing::TempDir()) / ("figures" + std::to_string(number++));
    std::filesystem::create_directories(folder / "figures");
    ASSERT_TRUE(Files::Write(folder / "figures/test.json", machine));
    before = Files::Content();
    Files::SetContent(folder);
    // The owner stays inactive while the arm is placed and the components are added; SetActive at
    // the end starts them together. The arm's own (1, 2) and 5 degrees are then what the
    // animator's offsets are added to.
    owner = world.CreateInactive("owner");
    lamp = owner->Add<RingingLamp>();
    body = world.Create("body", owner);
    arm = world.Create("arm", body);
    arm->SetLocalPosition({1, 2});
    arm->SetLocalRotation(5);
    animator = body->Add<Animator>(
        [](Animator& made) { FromJson(made, Json::Parse(R"({"machine": "test"})"), nullptr, ""); });
    owner->SetActive(true);
  }
  ~AnimatorTest() override {
    // Empty means that Make did not get as far as switching the content folder, so there is
    // nothing to bring back.
    if (!before.empty()) Files::SetContent(before);
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
  }
  void Run(float seconds) {
    // The scale makes up for the division: Run(0.05f) is a real frame of 0.005 seconds and a game
    // frame of 0.05.
    time.SetScale(10);  // a real frame is cut short when it takes long
    time.BeginFrame(seconds / 10);
    world.RunFrame();
    world.EndFrame();
  }

  World world;
  Time time;
  Files::Path folder, before;
  Ref<Object> owner, body, arm;
  Ref<RingingLamp> lamp;
  Ref<Animator> animator;
};

TEST_F(AnimatorTest, MovesPlacementsAndFieldsAndLetsThemGoAgain) {
  Make(R"({"layers": [{"states": {
    "rest": {},
    "wave": {"length": 0.1, "keys": {
      "0": {"ease": "linear", "arm": {"turn": 0, "move": [0, 0]}},
      "0.1": {"arm": {"turn": 90, "move": [0, 1]}}}}}},
    {"mask": ["arm"], "states": {"none": {}, "shine": {"loop": true, "keys": {"0": {"arm": 40, ".": 30}}}}}]})");
  // Neither Play here names a layer: the state is looked up by its name, so "wave" goes to the
  // lower layer and "shine" to the upper one.
  animator->Play("wave");
  Run(0.05f);
  EXPECT_NEAR(arm->LocalRotation(), 50, 0.01f);  // 5 where it was put, and half of 90
  EXPECT_NEAR(arm->LocalPosition().y, 2.5f, 0.001f);
  animator->Play("shine");  // the upper layer turns the arm, the lower one still moves it
  Run(0.05f);
  EXPECT_NEAR(arm->LocalRotation(), 45, 0.01f);
  EXPECT_EQ(body->LocalRotation(), 0);  // not in the layer's mask
  EXPECT_NEAR(arm->LocalPosition().y, 3, 0.001f);
  EXPECT_NEAR(animator->Share(0), 1, 0.0001f);
  animator->CrossFade("none", 0.1f, 1);
  animator->CrossFade("rest", 0.1f);
  Run(0.05f);
  // Half of the fade is over, so half of the offset of 1 is left: 2 + 0.5.
  EXPECT_NEAR(arm->LocalPosition().y, 2.5f, 0.001f);
  Run(0.1f);
  EXPECT_EQ(arm->LocalRotation(), 5);
  arm->SetLocalRotation(77);  // nothing plays on it, so it belongs to others now
  Run(0.1f);
  EXPECT_EQ(arm->LocalRotation(), 77);
  // An unknown state, a layer that does not exist and an unknown parameter must leave both layers
  // as they are.
  animator->Play("no such state");
  animator->CrossFade("wave", 0, 7);
  animator->SetFloat("no such parameter", 1);
  EXPECT_EQ(animator->State(0), "rest");
  EXPECT_EQ(animator->State(1), "none");
}

TEST_F(AnimatorTest, EveryEventIsHeardOnce) {
  Make(R"({"states": {"quiet": {},
    "loop": {"length": 0.1, "loop": true, "events": [
      {"at": 0, "call": "Ring", "with": "a"}, {"at": 0.05, "call": "Ring", "with": "b"}]},
    "once": {"length": 0.1, "events": [
      {"at": 0, "call": "Ring", "with": "x"}, {"at": 0.1, "call": "Ring", "with": "y"}, {"at": 0.02, "call": "Nobody"}]}}})");
  struct Case {
    const char* state;
    std::vector<float> frames;
    const char* heard;
  };
  // The sum of the frames tells which events were passed: 0.11 seconds of "loop" pass 0, 0.05 and
  // 0.1, and 0.23 seconds pass 0.15 and 0.2 as well. "once" stops at its end, so further frames
  // add nothing.
  const Case cases[] = {
      {"loop", {0.01f, 0.03f, 0.03f, 0.04f}, "aba"},  // one round and a bit
      {"loop", {0.23f}, "ababa"},                     // a long frame
      {"once", {0.06f, 0.06f, 0.06f}, "xy"},
      {"once", {0.25f}, "xy"},
  };
  for (const Case& one : cases) {
    lamp->heard.clear();
    animator->CrossFade(one.state, 0.2f);
    for (const float frame : one.frames) Run(frame);
    EXPECT_EQ(lamp->heard, one.heard) << one.state;
    // The state that was left must not ring in the 0.2 seconds that follow.
    animator->Play("quiet");
    Run(0.2f);
    EXPECT_EQ(lamp->heard, one.heard) << one.state;
  }
}

TEST_F(AnimatorTest, ParametersMixLooksAndScaleSpeed) {
  Make(R"({"parameters": {"Pace": 2},
    "clips": {"low": {"length": 3, "keys": {"0": {"arm": -10}}}},
    "states": {"walk": {"length": 1, "loop": true, "speed": "Pace", "keys": {"0": {"arm": 10}},
                        "blend": {"Tired": {"1": "low"}}}}})");
  // "walk" is the first state and plays without being asked. Pace doubles its speed, so 0.1
  // seconds are 0.2 of its length of 1, and the arm stands at 5 + 10.
  Run(0.1f);
  EXPECT_NEAR(animator->Share(), 0.2f, 0.0001f);
  EXPECT_NEAR(arm->LocalRotation(), 15, 0.001f);
  animator->SetFloat("Tired", 0.5f);  // half as far down, and 2 seconds long
  Run(0.1f);
  // The lengths 1 and 3 mix to 2, so 0.1 seconds at double speed add 0.1 to the share. The angles
  // 10 and -10 cancel out, which leaves the arm's own 5.
  EXPECT_NEAR(animator->Share(), 0.3f, 0.0001f);
  EXPECT_NEAR(arm->LocalRotation(), 5, 0.001f);
  // A value beyond the last look, which is at 1, counts like 1: the arm gets all of "low", 5 - 10.
  animator->SetFloat("Tired", 5);
  animator->Play("walk");
  animator->Evaluate();
  animator->SetSpeed(0);
  Run(0.1f);
  EXPECT_EQ(animator->Share(), 0);
  EXPECT_NEAR(arm->LocalRotation(), -5, 0.001f);
}

TEST_F(AnimatorTest, FlagsAndTriggersChangeStates) {
  Make(R"({"states": {
      "closed": {"keys": {"0": {"arm": 0}}},
      "open": {"keys": {"0": {"arm": {"turn": 80, "isActive": false}}}},
      "shaking": {"length": 0.1}, "torn off": {}},
    "transitions": [
      {"to": "open", "when": "IsDoorOpen"}, {"from": "open", "to": "closed", "when": "!IsDoorOpen"},
      {"from": "closed", "to": "shaking", "when": "shake"}, {"from": "shaking", "to": "closed", "afterEnd": true},
      {"to": "closed", "when": "shut"}, {"to": "torn off", "when": "tear"}]})");
  animator->SetBool("IsDoorOpen", true);
  Run(0.01f);
  EXPECT_EQ(animator->State(), "open");
  EXPECT_FALSE(arm->IsActive());
  animator->SetTrigger("shake");  // waits until it is allowed
  animator->SetBool("IsDoorOpen", false);
  Run(0.01f);
  EXPECT_EQ(animator->State(), "closed");
  EXPECT_TRUE(arm->IsActive());
  // A frame takes one transition. The last one led from "open" to "closed", and the trigger that
  // was kept now leads on to "shaking".
  Run(0.01f);
  EXPECT_EQ(animator->State(), "shaking");
  Run(0.2f);
  Run(0.01f);
  EXPECT_EQ(animator->State(), "closed");  // and the trigger is used up
  animator->SetTrigger("shut");
  Run(0.01f);
  // Were "shut" still pending, the second frame would lead from "torn off" back to "closed", as
  // that transition has no "from".
  animator->SetTrigger("tear");
  Run(0.01f);
  Run(0.01f);
  EXPECT_EQ(animator->State(), "torn off");  // to shut a closed door is over and done
}

TEST_F(AnimatorTest, LimbsReachTheirPointsAndABrokenStateIsLeftOut) {
  Make(R"({"limbs": {"leg": {"bones": ["thigh", "shin", "foot"], "at": [0, 0], "lengths": [1, 1], "bend": -1,
                             "ground": "arm", "groundAt": [0, 2]}},
    "poses": {"stand": {"leg": [0, 0.5]}},
    "states": {"stand": {"keys": {"0": "stand"}}, "broken": {"keys": {"0": "no such pose"}},
               "sunk": {"keys": {"0": {"use": "stand", "arm": {"move": [0, -0.5]}}}}}})");
  EXPECT_FALSE(animator->HasState("broken"));
  // The leg hangs from the arm at (1, 2), and its bones are 1 long, like the lengths of the limb.
  // The second animator is added once the bones exist.
  const Ref<Object> thigh = world.Create("thigh", arm), shin = world.Create("shin", thigh),
                    foot = world.Create("foot", shin);
  shin->SetLocalPosition({0, -1});
  foot->SetLocalPosition({0, -1});
  arm->SetLocalRotation(0);
  const Ref<Animator> walker = body->Add<Animator>(
      [](Animator& made) { FromJson(made, Json::Parse(R"({"machine": "test"})"), nullptr, ""); });
  for (const char* state : {"stand", "sunk"}) {  // the hip sinks, the foot stays, the knee bends forward
    walker->Play(state);
    walker->Evaluate();
    // The hip is 1.5 above the foot in "stand" and 1 in "sunk", less than the 2 that both bones
    // span, so the knee has to give way, by about 0.66 and 0.87.
    EXPECT_NEAR(foot->Position().x, 1, 0.001f) << state;
    EXPECT_NEAR(foot->Position().y, 0.5f, 0.001f) << state;
    EXPECT_NEAR(foot->Rotation(), 0, 0.01f) << state;
    EXPECT_GT(shin->Position().x, 1.1f) << state;
  }
}

}  // namespace
}  // namespace seaside
