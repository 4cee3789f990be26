/*
 * Tells the hero's SceneDector by hand what comes and goes, then checks what it reports, which
 * coin it gives and which thing the keys choose. Put makes an object beside the hero and calls
 * OnEnterObj itself, so nothing waits for physics and the order of entry is the order of the
 * calls.
 */
#include "items/bags/BegItem.h"
#include "player/SceneDector.h"
#include "support/PlayedGame.h"
#include "world/SceneEntrance.h"
#include "world/objects/CoinItem.h"

namespace seaside {
namespace {

// Usable, and tells who was chosen.
class Thing : public SceneInteractItem {
 public:
  // Shared by Thing and Door, so a test has to clear it first.
  inline static std::string chosen;
  void OnSceneInteractItemSelected(Ref<PawnController>, bool) override { chosen += Host().Name(); }
};
class Door : public SceneEntrance {
 public:
  bool CanInteracted(Ref<PawnController>) override { return true; }
  void OnSceneInteractItemSelected(Ref<PawnController>, bool) override { Thing::chosen += Host().Name(); }
};

class SceneDectorTest : public PlayedGame {
 protected:
  static SceneDector& Near() { return *Hero().MainDector(); }
  template <class T>
  static Ref<Object> Put(const char* name, float side) {
    const Ref<Object> thing = World::instance().Create(name);
    thing->SetPosition(Vec2(Hero().Host().Position()) + Vec2{side, 0});
    thing->Add<T>();
    Near().OnEnterObj(thing);
    return thing;
  }
};

TEST_F(SceneDectorTest, KeepsWhatComesInOrderAndTellsOnce) {
  std::string log;
  Near().OnDectoredObjChanged.Add(Owner(), [&log](Ref<Object> object, bool isAdd) {
    log += (isAdd ? "+" : "-") + (object ? object->Name() : "?");
  });
  const Ref<Object> a = Put<CoinItem>("a", 0), b = Put<CoinItem>("b", 0);
  for (const Ref<Object>& coin : {a, b}) coin->Get<CoinItem>()->Init(std::make_shared<BegItem>("wood"));
  const Ref<Object> partA = World::instance().Create("c", a), partB = World::instance().Create("d", b);
  for (const Ref<Object>& each : {a, partB, partA}) Near().OnEnterObj(each);
  // The coins are found through their parts: d came in before c and gives b; with b gone c gives
  // a; with c gone a itself, though entered, gives none.
  EXPECT_EQ(Near().GetCoinItem(), b->Get<CoinItem>());
  b->Get<CoinItem>()->ToDestory();
  EXPECT_EQ(Near().GetCoinItem(), a->Get<CoinItem>());
  partA->DestroyNow();
  EXPECT_FALSE(Near().GetCoinItem());
  Near().OnExitObj(b);
  // Going out twice is told once, as coming in twice was for a.
  Near().OnExitObj(b);
  EXPECT_EQ(log, "+a+b+d+c-b");
}

TEST_F(SceneDectorTest, KeysUseTheNearestThingButTheFirstDoor) {
  Thing::chosen.clear();
  // Both near and as near are 0.3 away, and the earlier wins; first door at 0.8 wins over next
  // door at 0.1.
  Put<Thing>("far", 0.9f);
  Put<Door>("first door", 0.8f);
  Put<Door>("next door", 0.1f);
  Put<Thing>("near", -0.3f);
  Put<Thing>("as near", 0.3f);
  for (const char* axis : {"Interact", "Scene"}) Press(axis);
  EXPECT_EQ(Thing::chosen, "nearfirst door");
}

}  // namespace
}  // namespace seaside
