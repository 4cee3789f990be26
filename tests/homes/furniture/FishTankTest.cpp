/*
 * Fills fish tanks through the panel, by direct calls and by dragging, and checks what fits, what
 * is kept in a record and where ornaments may stand. Fish and ornaments come from bag items, and
 * objects below the tank show them, so the tests compare the bag, the tank's lists and those
 * objects. The points along the bottom given by the tank serve as reference for positions.
 */
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "farm/animals/WildAnimalPawn.h"
#include "homes/furniture/AquariumPlacementManager.h"
#include "homes/furniture/SII_FishTank.h"
#include "homes/panels/FishTankPanel.h"
#include "support/HomeTest.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

namespace seaside {

namespace {

using FishTankTest = HomeTest;
constexpr const char* kTank = "Minimalist_Glass_Tank_Red";  // with room for 10

TEST_F(FishTankTest, LiveFishGoInWhileThereIsRoomAndComeOutAgain) {
  const Ref<SII_FishTank> tank = Put<SII_FishTank>(kTank);
  CommonUIUtils::ShowFishTankPanel(tank);
  FishTankPanel& panel = *UIManager::instance->GetPanel<FishTankPanel>();
  const auto catfish = PutInBag("nian_yu", 2), perch = PutInBag("lu_yu", 2), dead = PutInBag("xiao_chou_yu");
  dead->_animal_is_dead = true;
  EXPECT_FALSE(panel.AddFishToTank(dead));
  EXPECT_TRUE(panel.AddFishToTank(perch));
  EXPECT_TRUE(panel.AddFishToTank(catfish));
  // A perch takes 3 and a catfish 4. With one of each, 7 of 10 are used: another catfish would
  // make 11, while another perch fills the tank exactly.
  EXPECT_FALSE(panel.AddFishToTank(catfish));
  EXPECT_TRUE(panel.AddFishToTank(perch));
  EXPECT_EQ(Holds("nian_yu"), 1);
  // A tank with fish in it can't be picked up.
  EXPECT_FALSE(tank->CanGet(&Hero()));

  const auto swimmers = tank->Host().AllBelow<WildAnimalPawn>();
  ASSERT_EQ(swimmers.size(), 3u);
  panel.ConvertFishToBeg(tank->FishItemList()[1]);
  panel.Close();
  // Long enough for the fish to swim about, so that the check below shows whether they stay inside
  // the glass.
  Run(8);
  EXPECT_EQ(Holds("nian_yu"), 2);
  EXPECT_EQ(tank->UseCapacity(), 6);
  EXPECT_FALSE(swimmers[1]);
  for (const size_t i : {0, 2}) EXPECT_TRUE(tank->Contains(swimmers[i]->Host().Position()));
}

TEST_F(FishTankTest, ALoadedTankHasItsFishStonesAndOrnaments) {
  const Ref<SII_FishTank> tank = Put<SII_FishTank>(kTank), loaded = Put<SII_FishTank>(kTank);
  tank->AddNewFish(PutInBag("li_yu"));
  tank->FillBottomWithStones(PutInBag("Riverbed_Pebble", 4));
  tank->AddOnePlaceItem(PutInBag("Branch_Coral_Red"), 4);
  // Place 4 is valid, 9 is beyond the last one and throws.
  EXPECT_THROW(tank->AddOnePlaceItem(PutInBag("Branch_Coral_Blue"), 9), std::out_of_range);
  Json record = tank->ArchiveSave();
  // An entry that isn't a fish must be skipped without losing the real one, whose size of 3 is
  // checked below.
  record["fish_list"].Push("broken");
  loaded->ArchiveLoad(record);

  EXPECT_EQ(loaded->UseCapacity(), 3);
  const auto stones = loaded->GetPlaceRecordList(PlaceType::LayerFillType).at(0);
  EXPECT_EQ(stones._ownBegItem->number, 4);
  // Four pebbles are spread as about three stones each, and the exact number may differ a little.
  EXPECT_NEAR(static_cast<double>(stones._allPlaceItemList.size()), 12, 2);
  const Vec2 middle = (tank->GetEvenlyDividedPoint(1, 0) + tank->GetEvenlyDividedPoint(1, 1)) * 0.5f;
  EXPECT_NEAR(loaded->GetFishTankRecordByIdx(4)->_allPlaceItemList.at(0)->Host().Position().x, middle.x,
              0.01);

  // Removing the layer takes all its stones along, so the ornament alone is left a frame later.
  loaded->RemovePlaceRecordByBegItem(stones._ownBegItem);
  RunFrame();
  EXPECT_EQ(loaded->Host().AllBelow<FishTankPlaceableItem>().size(), 1u);
}

TEST_F(FishTankTest, AnOrnamentIsDroppedWhereTheBottomIsNearAndFree) {
  const Ref<SII_FishTank> tank = Put<SII_FishTank>(kTank);
  const Vec2 middle = tank->GetEvenlyDividedPoint(2, 1);
  const auto ornaments = [&] { return tank->Host().AllBelow<FishTankPlaceableItem>(); };
  // Moves, presses and releases at one point, with a frame for each event, and returns how many
  // ornaments the tank then has. Placing is over after the release, whether or not it succeeded,
  // so the player's input must be free again.
  const auto drop = [&](Vec2 at) {
    AquariumPlacementManager::instance->StartPlacing(PutInBag("Branch_Coral_Red"), tank);
    const Vec2 pixel = Camera::Main()->ToScreen(at);
    for (const auto kind :
         {InputEvent::Kind::PointerMove, InputEvent::Kind::PointerDown, InputEvent::Kind::PointerUp}) {
      Input::instance().Feed({.kind = kind, .position = pixel});
      RunFrame();
    }
    EXPECT_FALSE(Hero().LockPlayerInput());
    return ornaments().size();
  };
  EXPECT_EQ(drop(middle + Vec2{0, 1.5f}), 0u);
  // From 0.2 above, the ornament is taken down to the bottom line. From 1.5 it was too far away
  // and nothing was placed.
  EXPECT_EQ(drop(middle + Vec2{0, 0.2f}), 1u);
  EXPECT_NEAR(ornaments()[0]->GetPlacementCenter().y, middle.y, 0.01);
  EXPECT_EQ(drop(middle), 1u) << "on another one";
}

}  // namespace

}  // namespace seaside
