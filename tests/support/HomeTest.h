/*
 * Prepares a home in the game that the suite shares and clears it again after each test. The
 * constructor makes the player the owner before moving the player inside. Put remembers each
 * object that it creates, and the destructor destroys those objects, so a test needn't clean up
 * what it placed.
 */
#pragma once
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Random.h"
#include "homes/HouseState.h"
#include "support/TownTest.h"
#include "ui/notices/MsgCell.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// The player owns the flat and stands in it. After each test, the things that it has put there are removed.
class HomeTest : public TownTest {
 protected:
  HomeTest() {
    House().owningPlayer = Player();
    House().SetTHouseOwnerState(HouseOwnerState::BUYED);
    Player()->ReGetHouse();
    Bag().RemoveAllItems();
    BaseSceneManager::instance->DirectSetPawnSceneAndPos(&Hero(), At(5), "scene_como_room");
  }
  ~HomeTest() override {
    Hero().CheckAndUnHoldItem();
    // A test may already have destroyed a thing, which leaves its reference empty. The frame after
    // the loop runs before the next test begins.
    for (const Ref<Object>& thing : _things)
      if (thing) thing->Destroy();
    RunFrame();
  }

  static HouseState& House() { return *BaseSceneManager::instance->GetHouse("como_room_0"); }
  static PawnController& Guest() { return *Person("fu_meng").Controller(); }
  static Vec3 At(float x) { return House().Host().Position() + Vec3(x, 0); }
  static void Run(float seconds) {
    for (int i = 0; i < std::lround(seconds * 10); ++i) RunFrame(0.1f);
  }

  template <class T>
  Ref<T> Put(const std::string& id, float x = 8) {
    const Ref<Object> thing = TotalGameManager::instance->RscMgr().InstanceObj(id, House().Host());
    _things.push_back(thing);
    thing->SetPosition(At(x));
    thing->Get<SceneItem>()->Init();
    // The new object is a child of the house, whose record of its items is rebuilt here to take it
    // in.
    House().ReInitHouseItemsOwning();
    return thing->Get<T>();
  }

  // Whether the screen shows that message.
  static bool IsTold(std::string_view text) {
    // Watches up to 30 frames of 0.05 seconds, thus 1.5 seconds of game time, and stops at the
    // first message whose whole text is equal.
    for (int frame = 0; frame < 30; ++frame) {
      RunFrame(0.05f);
      for (const Ref<MsgCell>& message : World::instance().All<MsgCell>())
        if (message->MsgVal() == text) return true;
    }
    return false;
  }

 private:
  std::vector<Ref<Object>> _things;
};

}  // namespace seaside
