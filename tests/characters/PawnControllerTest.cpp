/*
 * Drives one townsperson through activities, groups of activities, hiding, emotes and held items.
 * Activities are built from cells, some of which write to a shared log, so the order of events can
 * be compared as one string. Time passes either by ticking an activity directly or by running the
 * whole game for some seconds.
 */
#include "characters/PawnActivity.h"
#include "core/time/ClockManager.h"
#include "engine/scene/Object.h"
#include "player/tools/HandedItem.h"
#include "support/PlayedGame.h"

#include <cmath>

namespace seaside {
namespace {

using Cell = ActivityCell;

class PawnControllerTest : public PlayedGame {
 protected:
  // Writes its name into the log when it is reached.
  Cell::Ptr Note(const char* name) {
    // The cell keeps a pointer to the fixture, so it must not run after the test is over.
    return Cell::Delegate([this, name](Ref<PawnController>) { log += name; });
  }
  std::shared_ptr<PawnActivity> Noted(const char* name, float seconds) {
    // 48 units make one second. A full run logs "<", the name, then ">"; one cut short during the
    // wait logs "<>" without the name.
    return PawnActivity::Create({Cell::Empty(seconds * 48), Note(name)}, {Note("<")}, {Note(">")});
  }
  // A townsperson beside the player.
  PawnController& Neighbour() {
    // Made on first use and then kept, so repeated calls within a test give the same pawn. Its
    // target is set to where it stands before Init, which leaves it nowhere to walk.
    if (!neighbour) {
      neighbour = Templates::instance().Create("character")->Get<PawnController>();
      neighbour->Host().SetPosition(Hero().Host().Position());
      neighbour->SetTargetPos(neighbour->Host().Position());
      neighbour->Init();
      neighbour->_pawn->Init();
    }
    return *neighbour;
  }

  std::string log;
  Ref<PawnController> neighbour;
};

TEST_F(PawnControllerTest, EachStepOfAnActivityTakesItsTime) {
  struct Case {
    const char* name;
    Cell::Ptr cell;
    // 0 means the cell is still unfinished when the loop gives up after five ticks, because 5 % 5
    // is 0.
    int ticks;  // of half a second
  };
  PawnController& pawn = Neighbour();
  const float x = pawn.Host().Position().x;
  for (const Case& tried :
       {Case{"wait", Cell::Empty(48), 2}, Case{"pose", Cell::SetState(PawnState::Cook, 48), 3},
        Case{"turn", Cell::SetDirection(true), 1}, Case{"there", Cell::ToPos(x + 0.09f, 99, false), 1},
        Case{"away", Cell::ToPos(x + 0.11f, 0, false), 0},
        Case{"ever", Cell::CreateEmptyForeverActCell(), 0}}) {
    const auto activity = PawnActivity::Create({tried.cell}, {}, {Note(tried.name)});
    activity->Begin(&pawn);
    int ticks = 0;
    while (!tried.cell->IsFinished() && ticks < 5) activity->Tick(&pawn, 0.5f), ++ticks;
    EXPECT_EQ(ticks % 5, tried.ticks) << tried.name;
    // The closing cells have not run yet; they take the one further tick below.
    EXPECT_FALSE(activity->IsFinished());
    if (!tried.cell->IsFinished()) {
      // Run is set first to make the effect of Kill visible: only a cell that walks somewhere puts
      // the pawn back to Idle.
      pawn.SetPState(PawnState::Run);
      activity->Kill(&pawn);
      EXPECT_EQ(pawn.PState(), tried.cell->Type() == ActivityType::TO_POS ? PawnState::Idle : PawnState::Run);
    }
    activity->Tick(&pawn, 0.5f);
    EXPECT_TRUE(activity->IsFinished());
  }
  // Left over from the "turn" case; the cases after it did not turn the pawn back.
  EXPECT_TRUE(pawn.IsLeft());
}

TEST_F(PawnControllerTest, ANewGroupEndsTheOneBefore) {
  PawnController& pawn = Neighbour();
  pawn.AddActGroup(Noted("a", 10));
  // While it ends it wants to begin something else, and would do so for ever.
  std::function<void(Ref<PawnController>)> again = [&](Ref<PawnController> controller) {
    // The lambda holds itself by reference, so this variable has to outlive every call of it.
    log += "!";
    controller->AddActGroup(PawnActivity::Create({}, {}, {Cell::Delegate(again)}));
  };
  pawn.AddActGroup(PawnActivity::Create({Cell::CreateEmptyForeverActCell()}, {}, {Cell::Delegate(again)}));
  pawn.AddActGroup(Noted("b", 0.1f));
  // "<" begins a and ">" ends it early, "!" is the closing cell of the endless group, run once,
  // and the last "<" begins b. The group added from inside that closing cell never replaces b.
  EXPECT_EQ(log, "<>!<");
  EXPECT_EQ(pawn.GetActGroupNum(), 1);
  Run(0.2f);
  EXPECT_EQ(log, "<>!<b>");
  EXPECT_EQ(pawn.GetActGroupNum(), 0);
  EXPECT_FALSE(pawn.TActivity() || pawn.TSecondActivity());

  // With all three flags false the group cannot be pushed aside: d is turned away and the player
  // gets a message.
  const auto firm = std::make_shared<ActivityGroup>(Noted("c", 1), nullptr, "", false, false, false);
  pawn.AddActGroup(firm);
  pawn.AddActGroup(Noted("d", 1));
  EXPECT_EQ(pawn.ThisActGroup(), firm);
  EXPECT_TRUE(IsTold("当前不能进行其他活动"));
}

TEST_F(PawnControllerTest, AGroupCanWaitForItsSecondActivity) {
  PawnController& pawn = Neighbour();
  pawn.AddActGroup(
      std::make_shared<ActivityGroup>(Noted("main", 0.1f), Noted("second", 0.1f), "", true, true, true));
  // The first flag makes the main activity wait, so there is none until the second has ended.
  EXPECT_FALSE(pawn.TActivity());
  Run(0.5f);
  EXPECT_EQ(log, "<second><main>");
  log.clear();
  pawn.AddActGroup(
      std::make_shared<ActivityGroup>(Noted("m", 0.1f), Noted("s", 0.1f), "", false, true, true));
  Run(0.5f);
  // Without waiting, both advance side by side, step for step, instead of one after the other.
  EXPECT_EQ(log, "<<ms>>");
  EXPECT_FALSE(pawn.TActivity() || pawn.TSecondActivity());
}

TEST_F(PawnControllerTest, AHiddenOneKeepsItsPoseAndHandsAndGoesOn) {
  PawnController& pawn = Neighbour();
  const auto make = [] { return Templates::instance().Create("hand_fu_tou")->Get<HandedItem>(); };
  const Ref<HandedItem> axe = make(), spade = make();
  pawn.SetRightHandItem(axe);
  pawn.SetSecondPState(SecondPawnState::Hug_Baby);
  // Facing left now lets the last check notice that the walk to the right turned the pawn.
  pawn.SetIsLeft(true);
  pawn.SetIsShow(false);
  // While hidden, the visible pawn drops the pose but the controller remembers it, and gives it
  // back on showing.
  EXPECT_EQ(pawn._pawn->SecondPState(), SecondPawnState::None);
  EXPECT_EQ(pawn.SecondPState(), SecondPawnState::Hug_Baby);
  EXPECT_TRUE(pawn.IsLeft());
  EXPECT_EQ(pawn.THandedItem(), axe);
  pawn.SetIsShow(true);
  Run(2.1f);
  EXPECT_TRUE(pawn._pawn->IsActive() && pawn._pawn->TBody()->IsActive());
  EXPECT_EQ(pawn._pawn->SecondPState(), SecondPawnState::Hug_Baby);

  pawn.SetIsShow(false);
  pawn.SetRightHandItem(spade);
  // Passes whether the replaced axe is gone or merely inactive.
  EXPECT_FALSE(axe && axe->Host().IsActive());
  // An item handed to a hidden pawn is kept far below the world until its holder is shown.
  EXPECT_LT(spade->Host().Position().y, -90000);
  const Vec3 at = pawn.Host().Position();
  pawn.SetTargetPos(Vec3(at.x + 5.03f, at.y, 0));
  Run(0.5f);
  // About 5 units a second, so half a second covers 2.5 of the 5.03. Walking goes on although
  // nothing is visible.
  EXPECT_NEAR(pawn.Host().Position().x - at.x, 2.5f, 0.11f);
  Run(2);
  EXPECT_FALSE(pawn._pawn->IsActive() || pawn._pawn->TBody()->IsActive());
  EXPECT_NEAR(pawn.Host().Position().x - at.x, 5.03f, 0.011f);
  EXPECT_EQ(pawn.PState(), PawnState::Idle);
  pawn.SetIsShow(true);
  EXPECT_EQ(pawn._pawn->RightHandItem(), spade);
  EXPECT_FALSE(pawn._pawn->IsLeft());
}

TEST_F(PawnControllerTest, AnEmoteEndsOnlyItself) {
  PawnController& pawn = Neighbour();
  pawn.Greet();
  Run(1);
  pawn.Greet_Far();
  // 1.6 seconds after the first greeting its own end is already due, yet it must not cut off the
  // second, which lasts until some time before 0.9 seconds.
  Run(0.6f);
  EXPECT_EQ(pawn.SecondPState(), SecondPawnState::Greet_Far);
  Run(0.3f);
  EXPECT_EQ(pawn.SecondPState(), SecondPawnState::None);
  pawn.Laugh();
  pawn.SetSecondPState(SecondPawnState::Drink);
  // Long enough for the laugh to run out; its end must leave the drinking pose alone.
  Run(2.7f);
  EXPECT_EQ(pawn.SecondPState(), SecondPawnState::Drink);
}

TEST_F(PawnControllerTest, ArmsReturnToWhatTheyHold) {
  PawnController& pawn = Neighbour();
  pawn.SetRightHandItem(Templates::instance().Create("hand_lao_hu_tou_tao")->Get<HandedItem>());
  EXPECT_EQ(pawn.SecondPState(), SecondPawnState::Lion_Dance_Idle);
  pawn.Greet();
  EXPECT_EQ(pawn.SecondPState(), SecondPawnState::Greet);
  Run(1.3f);
  // The end of an emote falls back to the idle pose of the held item, not to None.
  EXPECT_EQ(pawn.SecondPState(), SecondPawnState::Lion_Dance_Idle);
  pawn.SetIsShow(false);
  pawn.SetRightHandItem(nullptr);
  pawn.SetIsShow(true);
  // The item was taken away while hidden, so its idle pose must not come back on showing.
  EXPECT_EQ(pawn.SecondPState(), SecondPawnState::None);
}

TEST_F(PawnControllerTest, NobodyKissesWithABroomInHandOrGoesOnEating) {
  PawnController& pawn = Neighbour();
  const Ref<HandedItem> broom = Templates::instance().Create("hand_sao_ba")->Get<HandedItem>();
  pawn.SetRightHandItem(broom);
  pawn.SetSecondPState(SecondPawnState::Kiss);
  EXPECT_FALSE(broom->Host().IsActive());
  pawn.SetSecondPState(SecondPawnState::None);
  EXPECT_TRUE(broom->Host().IsActive());

  // 1000 units are almost 21 seconds, so the eating activity would still be going at the last
  // check if the kiss did not override it.
  pawn.AddActGroup(PawnActivity::Create({Cell::SetState(SecondPawnState::Eat_Big, 1000)}));
  pawn.SetIsInEating(true);
  Run(0.1f);
  pawn.SetSecondPState(SecondPawnState::Kiss);
  Run(0.1f);
  EXPECT_EQ(pawn.SecondPState(), SecondPawnState::Kiss);
}

}  // namespace
}  // namespace seaside
