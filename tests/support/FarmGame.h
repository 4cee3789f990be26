/*
 * Builds on a game started for each test and gives the test a field without land items, plus ways
 * to fill it. Plant puts a land item on the field and reports it as placed, while Put places a
 * scene item in the player's current scene and Wield uses one from the bag. The constructor enters
 * the scene before it looks up the field, because every later position is measured from that
 * field.
 */
#pragma once
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "farm/FarmLandBlock.h"
#include "farm/LandItem.h"
#include "support/PlayedGame.h"
#include "world/BaseSceneManager.h"
#include "world/buildings/DynamicBuildingItem.h"
#include "world/objects/CoinItem.h"

namespace seaside {

// A game whose player stands on the cleared field in the bamboo grove.
class FarmGame : public PlayedGame {
 protected:
  FarmGame() {
    Enter("scene_main_to_scene_zhuzilin");
    field = Scene().Host().GetBelow<FarmLandBlock>();
    // Walks over a copy, so that taking items off the field can't disturb the loop. The field is
    // told of each loss before the object is destroyed.
    for (const Ref<LandItem>& item : std::vector(field->AllLandItemList())) {
      field->OnLandItemDead(item);
      item->Host().DestroyNow();
    }
    Hero().Host().SetPosition(On(0));
    Run(1.5f);
  }

  static void Enter(const std::string& entrance) {
    BaseSceneManager::instance->PawnChangeScene(&Hero(),
                                                BaseSceneManager::instance->GetSceneEntrance(entrance));
    Run(1.5f);
  }
  static BaseScene& Scene() { return *BaseSceneManager::instance->GetMainPlayerScene(); }
  // Measures sideways from the field's own position, so On(0) is where the constructor leaves the
  // player.
  Vec3 On(float x) const { return field->Host().Position() + Vec3(x, 0); }

  template <class T>
  Ref<T> Plant(const char* id, float x) {
    const Ref<Object> thing = TotalGameManager::instance->RscMgr().InstanceObj(id, field->Host());
    thing->SetPosition(On(x));
    thing->Get<LandItem>()->Init();
    field->OnNewLandItemPlacedFinished(thing->Get<LandItem>(), true, false, true);
    return thing->Get<T>();
  }

  // Places the thing where the player stands.
  template <class T>
  static Ref<T> Put(const char* id) {
    const Ref<SceneItem> item =
        TotalGameManager::instance->RscMgr().InstanceObj(id, Scene().Host())->Get<SceneItem>();
    item->Host().SetPosition(Hero().Host().Position());
    item->SetOwnerBegItem(std::make_shared<BegItem>(id));
    item->Init();
    item->OnPlaceFinished();
    return item->Host().Get<T>();
  }
  // Places a building site that has all its materials.
  static Ref<DynamicBuildingItem> Site(const char* id) {
    const Ref<DynamicBuildingItem> site = Put<DynamicBuildingItem>(id);
    // Sets the number in hand to the number needed, so a need of 5 counts as 5 delivered.
    for (auto& need : site->_thisNeedItemList) need._this_number = need._need_number;
    return site;
  }

  static std::shared_ptr<BegItem> Wield(const char* id) {
    const auto item = PutInBag(id);
    // Finds the slot by comparing pointers, so another stack with the same id isn't used by
    // mistake. The first empty result ends the search.
    for (int index = 0; Bag().GetItem(index); ++index)
      if (Bag().GetItem(index) == item) Bag().UseBegItem(index);
    Run(0.4f);
    return item;
  }
  // Counts the item in the bag and on the ground.
  static int Count(const char* id) {
    int count = Holds(id);
    // Adds the size of each stack, not the number of coins: 2 in the bag and one coin holding 3
    // give 5.
    for (const Ref<CoinItem>& coin : World::instance().All<CoinItem>())
      if (coin->BegItem()->itemId == id) count += coin->BegItem()->number;
    return count;
  }

  Ref<FarmLandBlock> field;
};

}  // namespace seaside
