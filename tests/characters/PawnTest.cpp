/*
 * Plays the player's pawn in a small scene and checks its movement, the hits it takes and its
 * tools. A test places it, holds axes or presses buttons, lets time run and then reads position,
 * state and flags. Held input stays until it is set again, so later steps often build on an axis
 * that is still down, and loops have to reset it for their next case. The tool tests go from a
 * button or a Pawn method through the item in hand to the action flags, which must be clear again
 * at the end.
 */
#include "characters/PawnActivity.h"
#include "characters/equipment/EquipmentInvoker.h"
#include "core/time/ClockManager.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Drawable.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "player/tools/HI_Jianyigong.h"
#include "support/PlayedGame.h"
#include "world/objects/CoinItem.h"

namespace seaside {
namespace {

using PawnTest = PlayedGame;

TEST_F(PawnTest, GoesAsFastAsTheInputAndItsShapeAllow) {
  struct Case {
    const char* name;
    bool runs, sprints, isTired, usesTool;
    float way;  // in a second; a run begins with the second step
    PawnState state;
  };
  // The distances add up from 0.02 seconds at speed 1 and 0.98 seconds at the faster one: 0.02 +
  // 0.98 * 1.5 = 1.49 for a run, 0.02 + 0.98 * 2.5 = 2.47 for a sprint. A tired pawn that asks for
  // a sprint gets the run, and one that uses a tool stays where it is.
  for (const Case& tried : {Case{"walk", false, false, false, false, 1, PawnState::Walk},
                            Case{"run", true, false, false, false, 1.49f, PawnState::Run},
                            Case{"sprint", true, true, false, false, 2.47f, PawnState::Run},
                            Case{"tired", true, true, true, false, 1.49f, PawnState::Run},
                            Case{"tool", true, true, false, true, 0, PawnState::Idle}}) {
    Place({-6, 0.02f});
    Hero().SetAutoInputNormalSpeedUp(tried.runs);
    Player()->SetIsInRun(false);
    Player()->SetIsInTired(tried.isTired);
    Man().SetIsInAction(tried.usesTool);
    const float from = At().x;
    Hold("Horizontal", 0.4f);
    Hold("SpeedUp", tried.sprints ? 1 : 0);
    Run(1);
    EXPECT_NEAR(At().x - from, tried.way, 0.001f) << tried.name;
    EXPECT_EQ(Hero().PState(), tried.state) << tried.name;
    EXPECT_FALSE(Hero().IsLeft()) << tried.name;
    Hold("Horizontal", 0);
    Man().SetIsInAction(false);
  }
  Player()->SetIsInTired(false);
  // SpeedUp is still held from the last case, so the sprint now starts and stops with the axis
  // alone.
  Hold("Horizontal", 1);
  Run(0.1f);
  EXPECT_TRUE(Player()->IsInPlusRun());
  Hold("Horizontal", 0);
  Run(0.1f);
  EXPECT_FALSE(Player()->IsInPlusRun()) << "it stands";
}

TEST_F(PawnTest, ADeckLetsItThroughFromBelowAndOnRequest) {
  Place({-4.5f, 0.02f});
  // Down and Jump together ask to drop through the floor, which solid earth refuses. The request
  // begins beyond -0.8 on the axis: at -0.8 the same button jumps, at -0.9 it drops through the
  // deck at 1.7.
  Hold("Vertical", -1);
  Press("Jump");  // solid earth
  EXPECT_FALSE(Man().IsInJump());
  Hold("Vertical", -0.8f);
  Press("Jump");
  Press("Jump");  // not in the air
  Run(0.4f);
  EXPECT_EQ(Man().TJumpState(), Pawn::UP);
  EXPECT_NEAR(At().y, 2.4f, 0.15f);
  Run(1);
  EXPECT_EQ(Man().TJumpState(), Pawn::NONE);
  EXPECT_NEAR(At().y, 1.7f, 0.05f);
  Hold("Vertical", -0.9f);
  Press("Jump");
  Run(1);
  EXPECT_EQ(Man().TJumpState(), Pawn::NONE);
  EXPECT_NEAR(At().y, 0, 0.05f);
}

TEST_F(PawnTest, FallsOffAnEdgeAndLands) {
  Place({-3.7f, 1.72f});
  Hold("Horizontal", 1);
  Run(0.6f);
  EXPECT_EQ(Man().TJumpState(), Pawn::DOWN);
  Hold("Horizontal", 0);
  Run(0.5f);
  EXPECT_EQ(Man().TJumpState(), Pawn::NONE);
  EXPECT_EQ(Hero().PState(), PawnState::Idle);
}

TEST_F(PawnTest, SwimsByStrokesAndDives) {
  const Body& body = *Man().Host().Get<Body>();
  const auto way = [](const char* axis, float value, float seconds) {
    Place({5, -2.5f});
    Hold(axis, value);
    const Vec2 from = At();
    Run(seconds);
    Hold(axis, 0);
    return At() - from;
  };
  EXPECT_NEAR(way("Horizontal", -0.5f, 0.5f).x, -0.5f * 1.2f * 0.3f / 2, 0.001f);
  EXPECT_TRUE(Man().IsInWater() && Man().IsHeadInWater() && Man().IsInJump() && Hero().IsLeft());
  // A second try with a zero axis is taken off, so that vertical movement without input does not
  // count. What is left is -0.12 in 0.2 seconds, or 0.6 a second.
  EXPECT_NEAR(way("Vertical", -1, 0.2f).y - way("Vertical", 0, 0.2f).y, -0.12f, 0.001f);
  way("Vertical", 1, 1.5f);
  EXPECT_GT(body.Velocity().y, -0.1f);
  Place({5, -6});
  // Strokes add up: the second press finds the speed of the first and brings it to about 18.
  for (const float speed : {9.f, 18.f}) {  // each press is a stroke
    Press("Jump");
    EXPECT_NEAR(body.Velocity().y, speed, 2);
  }
}

TEST_F(PawnTest, NobodyJumpsThroughAWallOrIntoTheEarth) {
  const Ref<Object> wall = Templates::instance().Create("wall");
  wall->SetPosition(kGround + Vec2{-7, 0});
  Place({-6, 0.02f});
  Hold("SpeedUp", 1);
  Hold("Horizontal", -1);
  for (int i = 0; i < 3; ++i) {
    Press("Jump");
    Run(1);
  }
  EXPECT_NEAR(At().x, -6.55f, 0.05f);
  for (int i = 0; i < 30; ++i) {  // nor does what it drops
    const Ref<CoinItem> dropped = CoinItem::CreateCoinItem("wood", Hero().Host().Position(), 0.5f);
    EXPECT_GT(dropped->Host().Position().x, kGround.x - 6.8f);
  }
  wall->Destroy();
  // Left and SpeedUp are still held, so the strokes drive it at the shore. After the release it
  // has two seconds to sink and must still be above -7.1.
  Place({2, -4});
  for (int i = 0; i < 4; ++i) {
    Press("Jump");  // in the water, towards its shore
    Run(0.5f);
  }
  Hold("SpeedUp", 0);
  Hold("Horizontal", 0);
  Run(2);
  EXPECT_GT(At().y, -7.1f);
}

TEST_F(PawnTest, AWalkEndsWhenItLeadsNowhere) {
  Templates::instance().Create("wall")->SetPosition(kGround + Vec2{-7, 0});
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"a wall",
       [] {
         Place({-6.5f, 0.02f});
       }},
      {"another place",
       [] {
         Hero().Host().SetPosition(kGround + Vec2{-4, 0.02f});
       }},
      {"the player's wish", [] { Hold("Horizontal", 1); }}};
  // Each walk heads for -9, past the wall at -7, so it cannot end by arriving. The last check
  // waits again without input, because an ended walk must not go on steering the pawn.
  for (const auto& [name, end] : ends) {
    Place({-6, 0.02f});
    Hero().AddActGroup(PawnActivity::Create({ActivityCell::ToPos(kGround.x - 9, 0, false)}));
    Run(0.1f);
    EXPECT_TRUE(Hero().TActivity()) << name;
    end();
    Run(0.2f);
    EXPECT_FALSE(Hero().TActivity()) << name;
    Hold("Horizontal", 0);
    const float at = At().x;
    Run(0.2f);
    EXPECT_NEAR(At().x, at, 0.05f) << name;
  }
}

TEST_F(PawnTest, StandsWhereItArrivesHoweverItCame) {
  Place({5, -4});
  // This speed must not come along to the land, where it would press the pawn below the ground at
  // 0.
  Hero().Host().Get<Body>()->SetVelocity({0, -6});  // it sinks
  Run(0.1f);
  Hero().Host().SetPosition(kGround + Vec2{-6, 0.02f});
  Run(1);
  EXPECT_NEAR(At().y, 0, 0.05f);
}

TEST_F(PawnTest, AHitThrowsItBackAndThenNothingHurtsForAWhile) {
  const auto blood = [] { return Player()->_val_blood.ThisVal(); };
  const Ref<Object> wasp = World::instance().Create("wasp");
  wasp->SetPosition(Hero().Host().Position());
  const float before = blood();
  // Hits during a pause or with locked input are lost, not put off: the blood is unchanged after
  // both are lifted.
  ClockManager::instance->AddPauseGame();
  Man().BeAttacked(wasp, -5);
  ClockManager::instance->RemovePauseGame();
  Hero().AddLockPlayerInput();  // as over a book
  Man().BeAttacked(wasp, -5);
  Hero().RemoveLockPlayerInput();
  EXPECT_EQ(blood(), before);
  const float from = At().x;
  // The first hit counts, and the second falls into the shelter that follows it. That shelter
  // still covers the hit after 1.4 seconds and is over after 1.6, as the tint is, so four hits
  // cost 5 twice.
  Man().BeAttacked(wasp, -5);
  Man().BeAttacked(wasp, -5);
  EXPECT_EQ(blood(), before - 5);
  const auto tint = [] { return Man().Host().Get<SortingGroup>()->Tint(); };
  Run(0.1f);
  EXPECT_NE(tint(), Color());
  Run(1.3f);
  EXPECT_GT(At().x, from + 0.1f);
  Man().BeAttacked(wasp, -5);
  EXPECT_EQ(blood(), before - 5);
  Run(0.2f);
  EXPECT_EQ(tint(), Color());
  Man().BeAttacked(wasp, -5);
  EXPECT_EQ(blood(), before - 10);
}

// Tools

TEST_F(PawnTest, AToolIsUsedOnlyInGoodShapeAndTheFirstHindranceIsTold) {
  constexpr const char *kShape =
                           "<color=red>当前身体状态异常，不能使用工具</color>\n太累了，吃点东西或者歇一歇吧",
                       *kBroken = "<color=red>工具已损坏，不能继续使用</color>";
  struct Case {
    void (Pawn::*use)();
    bool holds, isTired;
    int durability;
    const char* answer;
  };
  // The rows fix the order of the checks. With empty hands Chop speaks of exhaustion while Mining
  // stays silent, a tired pawn with a broken tool hears of its tiredness first, and
  // LionDanceAttack passes over tiredness and gets to the broken tool.
  for (const Case& tried :
       {Case{&Pawn::Chop, false, true, 1, kShape}, Case{&Pawn::Mining, false, true, 1, nullptr},
        Case{&Pawn::Mining, true, true, 0, kShape}, Case{&Pawn::Chop, true, false, 0, kBroken},
        Case{&Pawn::LionDanceAttack, true, true, 0, kBroken}}) {
    const auto axe = std::make_shared<BegItem>("fu_tou");
    axe->_lastDurability = tried.durability;
    Hero().HandItem(tried.holds ? axe : nullptr);
    Player()->SetIsInTired(tried.isTired);
    (Man().*tried.use)();
    EXPECT_FALSE(Man().IsInAction());
    // Compares pointers, which works because the rows hold these very constants; a null answer
    // matches neither, so neither may be told.
    for (const char* answer : {kShape, kBroken}) EXPECT_EQ(IsTold(answer), answer == tried.answer) << answer;
    Run(4);
  }
}

TEST_F(PawnTest, ASwingHitsOnceAndEndsByItself) {
  const auto axe = std::make_shared<BegItem>("fu_tou");
  ASSERT_TRUE(Hero().HandItem(axe));
  auto& tool = dynamic_cast<HI_Tool&>(*Hero().THandedItem());
  // The length shrinks with the speed: 0.95 seconds at 1 become 0.95 / 1.9 = 0.5 at 1.9.
  for (const auto& [speed, seconds] : {std::pair(1.f, 0.95f), {1.9f, 0.5f}}) {
    Man().SetToolSpeed(speed);
    const float energy = Player()->_val_energy.ThisVal();
    EXPECT_FALSE(Man().PlayPawnAction(false, 0));  // only a bow is drawn
    EXPECT_FALSE(Man().IsInAction());
    Press("Action");
    Press("Action");
    EXPECT_EQ(Hero().SecondPState(), SecondPawnState::Chop);
    EXPECT_EQ(energy - Player()->_val_energy.ThisVal(), 2);
    bool hasHit = false;
    // Counting begins at 0.04 for the two presses. The loop stops about 0.03 seconds short of the
    // end and the 0.06 seconds after it run across, so the swing must end close to the expected
    // moment. hasHit needs a step in which the tool is in action and its collider is on.
    for (float passed = 0.04f; passed < seconds - 0.03f; passed += 0.02f) {
      EXPECT_TRUE(Man().IsInAction()) << passed;
      Run(0.02f);
      hasHit = hasHit || (tool.IsInToolAction() && tool.Host().Get<Collider>()->IsEnabled());
    }
    Run(0.06f);
    EXPECT_TRUE(hasHit);
    EXPECT_FALSE(tool.IsInToolAction());
    EXPECT_FALSE(Man().IsInAction());
    EXPECT_EQ(Hero().SecondPState(), SecondPawnState::None);
  }
  tool.SetIsInToolAction(true);
  Hero().WithDrawHandItem(true);
  EXPECT_FALSE(tool.IsInToolAction()) << "somebody else may take it next";
}

// A bow that always finds an arrow.
class TestBow : public HI_Jianyigong {
 public:
  bool CheckAndUseArrow() override { return true; }
  void OnEndUse() override { ++shots; }
  int shots = 0;
};

TEST_F(PawnTest, ADrawnBowLetsGoOfItsOwnerHoweverItEnds) {
  // A draw can end with the action or with the bow being put away; both must call OnEndUse() once
  // and clear the flags of Man() and Hero() alike.
  for (const bool isPutAway : {false, true}) {
    const Ref<TestBow> bow = World::instance().Create("bow")->Add<TestBow>();
    bow->_actionId = "shot_arrow";
    bow->_begItem = std::make_shared<BegItem>("jian_yi_gong");
    Hero().SetLeftHandItem(bow);
    EXPECT_FALSE(Man().PlayPawnAction(true, 0));
    EXPECT_TRUE(Man().PlayPawnAction(false, 0));
    EXPECT_TRUE(Man().IsInAction() && Hero().IsInRunningAction());
    if (isPutAway)
      Hero().WithDrawHandItem(true);
    else
      Hero().EndPlayAction();
    EXPECT_EQ(bow->shots, 1);
    EXPECT_FALSE(Man().IsInAction() || Hero().IsInRunningAction());
    EXPECT_EQ(Hero().SecondPState(), SecondPawnState::None);
    Hero().SetLeftHandItem(nullptr);
  }
}

}  // namespace
}  // namespace seaside
