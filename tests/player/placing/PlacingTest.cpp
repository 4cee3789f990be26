/*
 * Tries placing from three sides: a ghost is made and cancelled for the items that can be placed,
 * footprints are held against a surface by plain numbers, and a sprinkler runs near one crop and
 * far from another.
 */
#include "farm/CropItem.h"
#include "farm/Sprinkers.h"
#include "player/placing/PlaceItemManager.h"
#include "player/placing/UsePlaceItem.h"
#include "support/FarmGame.h"
#include "tables/ItemConfig.h"

namespace seaside {
namespace {

using PlacingTest = FarmGame;

TEST_F(PlacingTest, EveryThingToBePlacedHasAGhostThatLeavesNoTrace) {
  PlaceItemManager& placing = *PlaceItemManager::instance;
  const size_t things = Scene().Host().Children().size();
  const Heard heard;
  for (const std::string& id : ItemConfig::GetKeys()) {
    const int kind = ItemConfig::GetData(id)->ItemType;
    if (kind != BegItemType::ART_WORK_ && kind != BegItemType::SEED_ && kind != BegItemType::LAND_) continue;
    EXPECT_TRUE(placing.PlayerBeginPlaceItem(std::make_shared<BegItem>(id), true)) << id;
    RunFrame();
    placing.ForceCancelPlaceItem();
  }
  // Gives cancelled ghosts time to go before the children are counted.
  Run(0.1f);
  EXPECT_EQ(heard.lines, std::vector<std::string>());
  EXPECT_EQ(Scene().Host().Children().size(), things);
}

TEST(Footprint, MustLieWhollyOnItsSurface) {
  const WorldRect table{0, 1, 2, 0.1f};
  // The table spans 0 to 2 and its top is at 1.1. A foot at 1.2 is 0.1 off, within 0.2; at 1.4 it
  // is 0.3 off; from 1.5 to 2.5 it sticks out. Hanging below counts from the underside at 1: a top
  // at 0.9 fits, 0.7 doesn't.
  EXPECT_TRUE(UsePlaceItem::CheckRectInHorizontal(table, {0.5f, 1.2f, 1, 0.3f}, 0.2f));
  EXPECT_FALSE(UsePlaceItem::CheckRectInHorizontal(table, {0.5f, 1.4f, 1, 0.3f}, 0.2f));
  EXPECT_FALSE(UsePlaceItem::CheckRectInHorizontal(table, {1.5f, 1.05f, 1, 0.3f}, 0.2f));
  EXPECT_TRUE(UsePlaceItem::CheckRectInOppHorizontal(table, {0.5f, 0, 1, 0.9f}, 0.2f));
  EXPECT_FALSE(UsePlaceItem::CheckRectInOppHorizontal(table, {0.5f, 0, 1, 0.7f}, 0.2f));
}

TEST_F(PlacingTest, ASprinklerWatersWhatIsNearIt) {
  const Ref<CropItem> near = Plant<CropItem>("seed_tudou", 0.6f), far = Plant<CropItem>("seed_tudou", 4);
  Put<Sprinkers>("low_sprinker");
  // Eight seconds have to be enough to bring the near crop up to 1.
  Run(8);
  EXPECT_EQ(near->MoistVal(), 1);
  EXPECT_EQ(far->MoistVal(), 0);
}

}  // namespace
}  // namespace seaside
