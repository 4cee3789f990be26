/*
 * Checks the content that is in place instead of files made for the test: the "person" template,
 * the machines in "figures" and the way the feet move. The fixture creates a person and gathers
 * log messages, so a test can demand that nothing was reported. States and bones are looked up by
 * name, a reset is judged by a text of all meshes, and the feet are measured over real frames.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/Figure.h"
#include "engine/animation/Machine.h"
#include "engine/animation/SkinnedMesh.h"
#include "engine/assets/Templates.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

struct PersonTest : testing::Test {
  PersonTest() {
    // The members, templates among them, are built before this body runs, so logged holds what is
    // reported from here on.
    listener = Log::OnEntry().Add(Owner(), [this](const LogEntry& entry) { logged += entry.message + "\n"; });
    person = templates.Create("person");
    animator = person->Get<Animator>();
  }
  // The listener captures this, so it is removed before the members it writes to are gone.
  ~PersonTest() override { Log::OnEntry().Remove(listener); }

  int listener;
  std::string logged;
  World world;
  Time time;
  Pictures pictures;
  Templates templates;
  Ref<Object> person;
  Ref<Animator> animator;
};

// The names are what the game plays; a missing one would leave people standing idle.
TEST_F(PersonTest, KnowsEveryStateAndEveryBone) {
  const std::string_view states[] = {
      "idle walk run sit sleep drive_0 drive_2 drive_3 ride_0 idle_bike drive_bike syncope jump_up cook "
      "proposal "
      "gratitude bar_boss_0 sit_1 walk_reverse run_reverse play_piano buddy_0 buddy_1 buddy_2 buddy_3 "
      "buddy_4 drive_4 "
      "drive_5 repair drive_yaoyaoche sit_yaoyi drive_0_speedUp jump_down jump_finished swim",
      "none drink eat_small eat_big read transport_item guitar piano greet greet_far boxing reclamation "
      "mining sweeping "
      "watering chop cry forking grasp lu_mao hug_baby scoop mow fishing drill fishing_get yahoo badminition "
      "shot_arrow "
      "lion_dance_idle lion_dance_attack shake_tree bat poke kiss massage be_massage squatting laugh "
      "meditate tick_head "
      "look_up haircut sleep_on_chair curse shrug nod"};
  const auto machine = Machine::Get("person");
  // The first text belongs to layer 0 and the second to layer 1; an index of 0 or more means that
  // the state was found.
  for (int layer = 0; layer < 2; ++layer)
    for (const std::string_view state : Split(states[layer], ' '))
      EXPECT_GE(machine->layers[layer].Find(state), 0) << state;
  for (const Machine::Property& property : machine->properties)
    EXPECT_TRUE(ResolvePath(property.target, person.Get())) << property.target;
  EXPECT_EQ(logged, "");
}

TEST_F(PersonTest, EveryMachineIsWhole) {
  const auto files = Files::List(Files::Content() / "figures", ".json");
  // Without a lower bound an empty folder would pass, as the loop would have nothing to check.
  EXPECT_GE(files.size(), 3u);
  for (const Files::Path& file : files) EXPECT_TRUE(Machine::Get(file.stem())) << file;
  EXPECT_EQ(logged, "");
}

TEST_F(PersonTest, IsResetToItsOwnLook) {
  // Puts the path, the visibility and the red part of the tint of each mesh into one text, so a
  // single comparison covers both clothes and colors.
  const auto look = [](Object& someone) {
    std::string seen;
    for (const Ref<SkinnedMesh>& mesh : someone.AllBelow<SkinnedMesh>())
      seen += mesh->Host().Path() + (mesh->IsEnabled() ? "+" : "-") + std::to_string(mesh->Tint().r) + " ";
    return seen;
  };
  const std::string fresh = look(*person);
  person->Get<Figure>()->Dress("cao_mao");
  // This green has no red part, so a skin with some red in it would show the change in the text.
  person->Get<Figure>()->SetColor("skin", {0, 1, 0, 1});
  templates.Reset(*person, "person");
  EXPECT_EQ(look(*person), fresh);
}

// A foot that carries the body must not slide over the ground.
TEST_F(PersonTest, FeetStayWhereTheyStand) {
  struct Case {
    const char* state;
    float speed, sprint;
  };
  for (const Case& one : {Case{"walk", 1, 0}, Case{"run", 1.5f, 0}, Case{"run", 2.5f, 1}}) {
    animator->SetFloat("RunBlend", one.sprint);
    animator->Play(one.state);
    const Ref<Object> foot = person->FindBelow("foot_right");
    // These start far out of reach, so the first position of the toe replaces them.
    float from = 100, to = -100, lowest = 100, x = 0;
    // A step is a hundredth of the state's length, so the twenty frames cover a fifth of it.
    const float step = animator->Length(one.state) / 100;
    for (int i = 0; i < 20; ++i) {  // from the first touch until the heel lifts
      time.BeginFrame(step);
      world.RunFrame();
      // The animation runs on the spot, so the way the body would have gone is added. At speed 1
      // and a step of 0.01 the toe has to move back by 0.01 in each frame for the sum to stay the
      // same.
      x += one.speed * step;
      const Vec2 toe = foot->ToWorld({0.13f, -0.07f});
      from = std::min(from, toe.x + x);
      to = std::max(to, toe.x + x);
      lowest = std::min(lowest, toe.y);
    }
    EXPECT_LT(to - from, 0.035f) << one.state << one.speed;
    EXPECT_NEAR(lowest, 0, 0.02f) << one.state << one.speed;
  }
}

}  // namespace
}  // namespace seaside
