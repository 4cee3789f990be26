/*
 * Feeds pointer and finger events at places on the screen and checks what comes of them: clicks
 * and long presses, the chosen object, the cursor and furniture being moved. Places in the world
 * become pixels through the main camera, so ForceCamMoveToTarget brings it to the hero before
 * ToScreen is asked. Time decides what a press becomes, so the frames run between down and up are
 * part of a test.
 */
#include "engine/assets/Templates.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Ui.h"
#include "farm/animals/AnimalPawn.h"
#include "items/bags/TBeg.h"
#include "player/NCamera.h"
#include "player/input/CursorManager.h"
#include "player/input/MouseInputManager.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/PlaceItemCollider.h"
#include "player/placing/PlaceItemManager.h"
#include "support/PlayedGame.h"
#include "world/SceneEntrance.h"

namespace seaside {
namespace {

class MouseInputManagerTest : public PlayedGame {
 protected:
  using Kind = InputEvent::Kind;
  static MouseInputManager& Mouse() { return *MouseInputManager::instance; }
  static void Feed(Kind kind, Vec2 at, int button = 0) {
    Input::instance().Feed({.kind = kind, .button = button, .position = at});
  }
};

TEST_F(MouseInputManagerTest, TellsClicksFromLongPresses) {
  std::string log;
  const auto note = [&](Event<>& event, const char* name) {
    event.Add(Owner(), [&log, name] { log += name; });
  };
  note(Mouse().onPress, "press ");
  note(Mouse().onClick, "click ");
  note(Mouse().onLongPress, "long ");
  note(Mouse().onLongClick, "end ");
  note(Mouse().onPressUp, "up");
  struct Case {
    int frames;  // of 0.02 s
    float locked;
    const char* events;
  };
  // Ten frames, 0.2 s, still make a click; at 11, 0.22 s, the press ends as a long one before a
  // long was told; at 13 the long has come twice, as it repeats while held. With input resting for
  // 0.15 s, 3 frames are over within the rest and leave just up, while 9 outlast it and click, but
  // without a press.
  for (const Case& each :
       {Case{10, -1, "press click up"}, Case{11, -1, "press end up"}, Case{13, -1, "press long long end up"},
        Case{3, 0.15f, "up"}, Case{9, 0.15f, "click up"}}) {
    log.clear();
    if (each.locked > 0) Input::instance().Rest(each.locked);
    Feed(Kind::PointerDown, {300, 500});
    Run(0.02f * static_cast<float>(each.frames));
    Feed(Kind::PointerUp, {300, 500});
    Run(0.02f);
    EXPECT_EQ(log, each.events) << each.frames;
  }
  log.clear();
  const Ref<Object> button = PhoneTouchManager::instance->Host().FindBelow("_btn_jump");
  // Asked before the button is hidden. The 0.04 s would be short enough for a click, and going
  // down on a control gives no press either.
  const Vec2 at = Ui::instance().ScreenPoint(*button);
  Feed(Kind::PointerDown, at);
  Run(0.04f);
  button->SetActive(false);
  Feed(Kind::PointerUp, at);
  Run(0.02f);
  EXPECT_EQ(log, "up") << "what it began on has gone";
}

TEST_F(MouseInputManagerTest, StaysWhereTheFirstFingerWasLifted) {
  Feed(Kind::FingerDown, {300, 500}, 1);
  Run(0.02f);
  Feed(Kind::FingerDown, {900, 100}, 2);
  Run(0.04f);
  const Vec3 at = Mouse().MouseUIPos();
  Feed(Kind::FingerUp, {300, 500}, 1);
  Run(0.04f);
  // The second finger is still down at its own place, but the pointer must not jump there.
  EXPECT_EQ(Mouse().MouseUIPos(), at);
}

class Machine : public SceneInteractItem {
 public:
  int uses = 0;
  void OnSceneInteractItemSelected(Ref<PawnController>, bool) override { ++uses; }
};

TEST_F(MouseInputManagerTest, PicksWhatCountsMost) {
  NCamera::instance->ForceCamMoveToTarget();
  const Ref<Camera> camera = Camera::Main();
  const Vec2 spot{Hero().Host().Position().x + 1, camera->Host().Position().y + 0.5f};
  const auto put = [&](const char* name, int order) {
    const Ref<Object> thing = World::instance().Create(name);
    thing->SetPosition(spot);
    thing->Add<BoxCollider>();
    if (order > 0) thing->Add<SpriteRenderer>()->SetSortingOrder(order);
    return thing;
  };
  const auto pick = [&] {
    Feed(Kind::PointerDown, camera->ToScreen(spot));
    Run(0.02f);
    Feed(Kind::PointerUp, camera->ToScreen(spot));
    Run(0.02f);
    const Ref<Object> object = Mouse().ThisSelectItem();
    return object ? object->Name() : "";
  };
  EXPECT_EQ(pick(), "");
  EXPECT_EQ(CursorManager::instance->TCursorType(), CursorType::ARROW);
  // Picked while it is alone, but later its 900 loses to the 5 of a SceneItem: this door, which
  // can't be used, ranks under things. Between equal orders the one made first wins, so high and
  // not high too.
  put("door", 900)->Add<SceneEntrance>()->SetCanbeUseByPlayer(false);
  EXPECT_EQ(pick(), "door");
  put("low", 3)->Add<SceneItem>();
  put("high", 5)->Add<SceneItem>();
  put("high too", 5)->Add<SceneItem>();
  put("mid", 4)->Add<SceneItem>();
  EXPECT_EQ(pick(), "high");
  // It has no sprite, yet comes before the items; the machine, with an order of just 1, comes
  // before it because it can be used.
  put("cat", 0)->Add<AnimalPawn>();
  EXPECT_EQ(pick(), "cat");
  EXPECT_EQ(CursorManager::instance->TCursorType(), CursorType::ARROW) << "nothing answers";
  put("machine", 1)->Add<Machine>();
  EXPECT_EQ(pick(), "machine") << "what can't be used lets the click through";
  EXPECT_EQ(CursorManager::instance->TCursorType(), CursorType::HAND);
}

TEST_F(MouseInputManagerTest, AClickUsesWhatIsWithinReach) {
  const Ref<Object> thing = World::instance().Create("machine");
  const Ref<Machine> machine = thing->Add<Machine>();
  thing->Add<BoxCollider>()->SetTrigger(true);
  // 1.9 to either side is in reach and 2.1 is not, hence 2 uses.
  for (const float away : {1.9f, 2.1f, -1.9f}) {
    thing->SetPosition(Vec2(Hero().Host().Position()) + Vec2{away, 1});
    NCamera::instance->ForceCamMoveToTarget();
    const Vec2 pixel = Camera::Main()->ToScreen(thing->Position());
    Feed(Kind::PointerDown, pixel);
    Run(0.04f);
    Feed(Kind::PointerUp, pixel);
    Run(0.02f);
  }
  EXPECT_EQ(machine->uses, 2);
}

TEST_F(MouseInputManagerTest, ALongPressTakesUpOneThingAndOnlyTheBagTakesItAway) {
  TBeg& bag = *Player()->MainBeg();
  const auto put = [&](float x) {
    const Ref<Object> object = World::instance().Create("furniture");
    object->SetPosition(Vec2(Hero().Host().Position()) + Vec2{x, 2});
    object->Add<BoxCollider>()->SetTrigger(true);
    const Ref<SceneItem> item = object->Add<SceneItem>();
    item->SetOwnerBegItem(std::make_shared<BegItem>("hui_huo_jia"));
    item->OwnerBegItem()->SetOwningPlayer(Player());
    return item;
  };
  PlaceItemManager& placing = *PlaceItemManager::instance;
  const auto hold = [&](const Ref<SceneItem>& item) {
    Feed(Kind::PointerDown, Camera::Main()->ToScreen(item->Host().Position()));
    Run(0.4f);
  };
  const auto release = [&] {
    Feed(Kind::PointerUp, Input::instance().Pointer());
    Run(0.02f);
  };
  // The vase and behind share one spot, so a long press there has two things to choose from and
  // must take one.
  const Ref<SceneItem> table = put(0), vase = put(2), behind = put(2);
  // The surface is a part of the table, so the vase counts as standing on the table.
  const Ref<Object> board = World::instance().Create("board", table->Host());
  ASSERT_TRUE(table->AddSceneItem(vase, board->Add<PlaceItemCollider>()));
  NCamera::instance->ForceCamMoveToTarget();
  hold(vase);
  EXPECT_FALSE(placing.IsPlayerMovingItem()) << "one doesn't furnish";
  release();

  PhoneTouchManager::instance->SetIsInPlaceItemMode(true);
  const int before = bag.GetItemNum();
  const Vec3 place = vase->Host().Position();
  Templates::instance().Create("DustVfx")->SetPosition(place - Vec3(0, 0.2f));  // before the vase
  hold(vase);
  EXPECT_TRUE(placing.IsPlayerMovingItem());
  release();
  EXPECT_FALSE(placing.IsPlayerMovingItem());
  // Let go without having moved, it is back exactly where it was.
  EXPECT_EQ(vase->Host().Position(), place);
  EXPECT_EQ(bag.GetItemNum(), before);

  // PutAway answers true even for the table, which stays, so success is told by the Ref: it is
  // empty once the thing has gone.
  const auto putAway = [&](const Ref<SceneItem>& item) {
    hold(item);
    EXPECT_TRUE(placing.PutAway());
    release();
    Run(0.75f);  // until presses count again
    return !item;
  };
  EXPECT_FALSE(putAway(table)) << "a vase stands on it";
  EXPECT_TRUE(putAway(vase));
  EXPECT_TRUE(behind);
  EXPECT_TRUE(putAway(table));
  EXPECT_EQ(bag.GetItemNum(), before + 2);
  bag.SetCapacity(bag.GetItemNum());
  EXPECT_FALSE(putAway(behind)) << "the bag is full";
}

}  // namespace
}  // namespace seaside
