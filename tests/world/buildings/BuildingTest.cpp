/*
 * Checks a building site from its materials to its demolition, and by itself the turning of a
 * brick. The site is judged by the option it offers the hero: to build, or its own name once it
 * stands.
 */
#include "homes/HouseState.h"
#include "player/input/PhoneTouchManager.h"
#include "support/FarmGame.h"
#include "world/SceneEntrance.h"
#include "world/buildings/BuildDataConfigFile.h"

namespace seaside {
namespace {

using BuildingTest = FarmGame;

TEST_F(BuildingTest, AShedNeedsAllItsMaterialsAndLeavesSomeWhenItIsPulledDown) {
  const Ref<DynamicBuildingItem> shed = Site("ji_she");
  // One piece short in the last material, so finishing must leave the site unbuilt.
  --shed->_thisNeedItemList.back()._this_number;
  shed->OnBuildFinished();
  Run(1.5f);
  EXPECT_EQ(Hero().GetOption(shed->Host()).optionName, "建造");

  ++shed->_thisNeedItemList.back()._this_number;
  shed->OnBuildFinished();
  Run(1.5f);
  EXPECT_EQ(Hero().GetOption(shed->Host()).optionName, shed->GetTxtName());
  const Ref<HouseState> inside = shed->BuildingHouseState();
  EXPECT_EQ(inside->owningPlayer, Player());
  EXPECT_TRUE(Player()->GetHasHouse(inside));
  // Read now, as the shed is gone when the door is looked up.
  const std::string door = shed->MainEntrance()->EntranceId();

  shed->OnUnbuild();
  Run(2);
  EXPECT_FALSE(shed);
  EXPECT_FALSE(inside);
  EXPECT_FALSE(BaseSceneManager::instance->GetSceneEntrance(door));
  for (const Ref<SceneEntrance>& left : Scene().AllSceneEntrances()) EXPECT_TRUE(left);
  EXPECT_GE(Count("wood"), 6);
  EXPECT_LE(Count("wood"), 15);
}

TEST_F(BuildingTest, WhatWasPlacedInReachIsOfferedOnceFurnishingEnds) {
  PhoneTouchManager::instance->SetIsInPlaceItemMode(true);
  const Ref<DynamicBuildingItem> shed = Site("ji_she");
  Run(0.2f);
  EXPECT_EQ(Hero().OptionCount(), 0);
  PhoneTouchManager::instance->SetIsInPlaceItemMode(false);
  // No frame is run in between: the option has to come with the switch.
  EXPECT_EQ(Hero().GetOption(shed->Host()).optionName, "建造");
}

TEST(BuildingBrick, TurnsClockwiseAndRemembersHowFar) {
  BuildingBrickData brick, loaded;
  brick._buildingCellList = {{._relativePos = {2, 1}}};
  brick.SetRotateIdx(1);
  // A quarter turn makes (x, y) into (y, -x). Unless the index is saved too, the loaded brick
  // could not turn back.
  EXPECT_EQ(brick._buildingCellList[0]._relativePos, (Vec2Int{1, -2}));
  loaded.ArchiveLoad(brick.ArchiveSave());
  loaded.SetRotateIdx(0);
  EXPECT_EQ(loaded._buildingCellList.at(0)._relativePos, (Vec2Int{2, 1}));
}

}  // namespace
}  // namespace seaside
