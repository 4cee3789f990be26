/*
 * Checks how a house's grade, dust, energy, owner, fees and furniture depend on each other, and
 * that they survive saving and loading. The tests put things into the home scene and then drive
 * the clock by calling its minute and day updates directly. GradeSoon is the step between a change
 * of dust and a look at the grade. Energy is filled from the grade at the day update, so dust of
 * one day can cost furniture use on it.
 */
#include "core/save/ArchiveManager.h"
#include "core/save/DataTranslateTool.h"
#include "dialog/FateManager.h"
#include "homes/Dust.h"
#include "homes/furniture/SII_CapeVilla.h"
#include "homes/furniture/SII_Furniture.h"
#include "homes/furniture/SII_Light.h"
#include "homes/furniture/SII_Wall.h"
#include "homes/panels/HouseStatusPanel.h"
#include "player/placing/PlaceItemCollider.h"
#include "player/placing/PlaceItemManager.h"
#include "support/HomeTest.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/SceneEntrance.h"

namespace seaside {

namespace {

class HouseStateTest : public HomeTest {
 protected:
  // Runs before the destructor of HomeTest, while the house can still be reached.
  ~HouseStateTest() override { House().ClearAllDust(); }

  // The grade follows the dust a minute later.
  static int GradeSoon() {
    // Two updates, because after the first the grade may still be that of the old dust.
    for (int minute = 0; minute < 2; ++minute) Clock().minuteUpdate();
    return House().GradeVal();
  }
};

TEST_F(HouseStateTest, TheGradeFollowsDustDroppingsAndFurniture) {
  const int clean = GradeSoon();
  int heaps = 0;
  // The pairs probe the edges of the steps: 1 to 3 heaps cost 10, 4 to 10 cost 20, and from 11 it
  // is 30. The heaps stay from case to case, so the inner loop adds just the missing ones, six of
  // them between 4 and 10.
  for (const auto& [dust, loss] : {std::pair{1, 10}, {3, 10}, {4, 20}, {10, 20}, {11, 30}}) {
    for (; heaps < dust; ++heaps) Put<Dust>("DustVfx");
    EXPECT_EQ(GradeSoon(), clean - loss) << dust;
  }
  Put<Dust>("ji_shi");
  Put<SceneItem>("hui_huo_jia");
  // The 11 heaps cost 30, the dropping 5 more, and the shelf gives 1 back, which makes 34 less
  // than clean.
  EXPECT_EQ(GradeSoon(), clean - 30 - 5 + 1);
  EXPECT_EQ(House()._val_energy.ThisVal(), House().GradeVal());

  const auto panel = UIManager::instance->GetPanel<HouseStatusPanel>();
  panel->SetTHouseState(&House());
  // The panel shows the term itself, -20, while the 30 above is the distance from a clean house.
  for (const char* line : {"卫生极差 : -20\n", "来自灰色货架 : 1\n", "动物粪便 : -5\n"})
    EXPECT_NE(panel->GradeInfo().desc.find(line), std::string::npos) << line;
}

TEST_F(HouseStateTest, DroppingsAreYieldedOnceAndOnlyToAHand) {
  const Ref<Dust> swept = Put<Dust>("ji_shi"), eaten = Put<Dust>("niu_shi");
  GradeSoon();
  swept->BeDamage(-0.6f, false);
  EXPECT_EQ(House().DustNum(), 2);
  // One blow of 0.6 isn't enough, the second brings 1.2 and finishes the heap. The third hits a
  // heap that is already done for but not yet destroyed, and must not yield a second item.
  for (int hit = 0; hit < 2; ++hit) swept->BeDamage(-0.6f, false);
  // With true the blow isn't a hand's, so the heap disappears and nothing gets into the bag.
  eaten->BeDamage(-1, true);
  EXPECT_EQ(House().DustNum(), 0);
  EXPECT_EQ(Holds("ji_shi"), 1);
  EXPECT_EQ(Holds("niu_shi"), 0);
  // The heap stops counting at once, but its object is destroyed a little later.
  Run(0.5f);
  EXPECT_FALSE(swept);
}

TEST_F(HouseStateTest, AWholeBroomIsTakenBeforeABrokenOne) {
  // The worn broom lies in slot 0, and the hand moves away to slot 3, so that taking it is visible
  // in the index.
  PutInBag("sao_ba")->_lastDurability = 0;
  Bag().UseBegItem(3);
  ItemGuideManager& guide = *ItemGuideManager::instance;
  guide.OfferItemGuide(Put<Dust>("DustVfx"));
  EXPECT_TRUE(guide.TakeTool());
  EXPECT_EQ(Bag().ThisUseItemIndex(), 0) << "the only one";
  PutInBag("sao_ba");
  PutInBag("sao_ba");
  // The whole brooms are in slots 1 and 2. The first of them replaces the worn one, although that
  // is a broom in the hand too.
  EXPECT_TRUE(guide.TakeTool());
  EXPECT_EQ(Bag().ThisUseItemIndex(), 1);
  Bag().UseBegItem(2);
  EXPECT_FALSE(guide.TakeTool()) << "one is in the hand";
}

TEST_F(HouseStateTest, WhoMovesOutLeavesALockedAndCleanHouse) {
  const auto door = BaseSceneManager::instance->GetSceneEntrance("scene_como_ground_3_to_scene_como_room");
  EXPECT_TRUE(door->CanbeUseByPlayer());
  Put<Dust>("DustVfx");
  GradeSoon();
  House().SetTHouseOwnerState(HouseOwnerState::NONE);
  EXPECT_FALSE(door->CanbeUseByPlayer());
  EXPECT_EQ(House().DustNum(), 0);
}

TEST_F(HouseStateTest, TheLandlordsFurnitureIsWorthNothingToATenant) {
  for (const char* thing : {"table", "picture", "bed", "seat_chair", "furn_floorlamp_camac_blue"}) {
    // These stand in the scene from the start instead of being put there by the test. They still
    // need a bag item of their own, whose price is zero.
    const Ref<Object> object = World::instance().Find(Format("scene_como_room/KeepShow/{0}", {thing}));
    ASSERT_TRUE(object) << thing;
    EXPECT_EQ(object->Get<SceneItem>()->OwnerBegItem()->GetReferencePrice(), 0) << thing;
  }
}

TEST_F(HouseStateTest, EnergyIsSpentUntilTheNextDay) {
  Clock().dayUpdate();
  const Ref<SII_Furniture> console = Put<SII_Furniture>("you_xi_ji");
  // Exactly enough for one use, so the first succeeds and the second must fail.
  House()._val_energy.SetThisVal(console->UseHouseActive());
  // The qualified call runs the version of SII_Furniture even if the console overrides it. The
  // next line goes through the override.
  EXPECT_TRUE(console->SII_Furniture::UseFurniture());
  EXPECT_FALSE(console->UseFurniture());
  EXPECT_TRUE(IsTold("当前房屋能源值不足,无法使用该家具"));
  Clock().dayUpdate();
  EXPECT_EQ(House()._val_energy.ThisVal(), House().GradeVal());
}

TEST_F(HouseStateTest, ACleanHouseHasItsFullEnergyOnMostDays) {
  const int clean = GradeSoon();
  int full = 0;
  for (int day = 0; day < 6; ++day) {
    Clock().SetDay(day);
    // The day and the time stamp move together by one day, 86400 seconds, before the update is
    // sent.
    Clock().SetSecondTimeStamp(Clock().SecondTimeStamp() + 86400);
    Clock().dayUpdate();
    full += House()._val_energy.ThisVal() == clean;
    // The day's dust is removed and the grade brought back to clean, so that one dirty day doesn't
    // lower the energy of the next.
    House().ClearAllDust();
    RunFrame();
    GradeSoon();
  }
  // Dust may cost energy on one to three of the six days: never at all would be as wrong as too
  // often.
  EXPECT_GE(full, 3);
  EXPECT_LT(full, 6);
}

TEST_F(HouseStateTest, NoDustGathersInTheGarden) {
  const Ref<HouseState> cottage = BaseSceneManager::instance->GetHouse("sea_valley");
  cottage->owningPlayer = Player();
  cottage->SetTHouseOwnerState(HouseOwnerState::BUYED);
  // The player must look up the houses again whenever an owner is changed by hand, here and at the
  // end.
  Player()->ReGetHouse();
  // Ten updates, two days apart, give enough heaps to judge where they fall.
  for (int day = 0; day < 20; day += 2) {
    Clock().SetDay(day);
    Clock().SetSecondTimeStamp(Clock().SecondTimeStamp() + 2 * 86400);
    Clock().dayUpdate();
  }
  EXPECT_GT(cottage->DustNum(), 5);
  // Each heap must lie in a closed part of the house.
  for (const Ref<Dust>& dust : cottage->DirectGetAllDust())
    EXPECT_TRUE(BaseSceneManager::instance->GetPointScene(dust->Host().Position())->IsClose());
  cottage->owningPlayer = nullptr;
  // Besides giving up the house, this state clears its dust, so the cottage isn't left dirty or
  // owned.
  cottage->SetTHouseOwnerState(HouseOwnerState::NONE);
  Player()->ReGetHouse();
}

TEST_F(HouseStateTest, ARecordBringsBackOwnerDustEnergyAndFees) {
  Put<Dust>("yang_shi", 4);
  GradeSoon();
  House()._val_energy.SetThisVal(7);
  // Two fees under the same name add up to 2.5 in the month's total.
  House().AddElectricFee("bin_xiang", 1.5f);
  House().AddElectricFee("bin_xiang", 1);
  Json record = House().ArchiveSave();
  // A record may name something that isn't dust. Loading must pass over it and keep the real heap.
  record["all_dusts"].Push(
      Json::MakeObject({{"id", "mu_chuang"}, {"pos", DataTranslateTool::VecToJson(At(3))}}));
  // Everything the record holds is changed first, the energy to 50 instead of 7, so the checks
  // below can't succeed on leftovers. The frame lets the cleared dust go.
  House().owningPlayer = nullptr;
  House().SetTHouseOwnerState(HouseOwnerState::NONE);
  House()._electricFeeDict.Clear();
  House()._val_energy.SetThisVal(50);
  RunFrame();

  House().ArchiveLoad(record);
  EXPECT_EQ(House().owningPlayer, Player());
  EXPECT_EQ(House().THouseOwnerState(), HouseOwnerState::BUYED);
  ASSERT_EQ(House().DischargeNum(), 1);
  EXPECT_EQ(House().DustNum(), 1) << "a bed is no dust";
  EXPECT_NEAR(House().DirectGetAllDust()[0]->Host().Position().x, At(4).x, 0.01);
  EXPECT_EQ(House()._val_energy.ThisVal(), 7);
  EXPECT_EQ(House().MonthElectricFee(), 2.5f);
}

TEST_F(HouseStateTest, NoSaveIsMadeWhileFurnitureIsBeingMoved) {
  ArchiveManager& archive = *ArchiveManager::instance;
  // Asks for an automatic save, then reads the files again, so the count reflects what was written
  // and not a list in memory.
  const auto savesAfterAsking = [&archive] {
    archive.AutoCache(false, false, false);
    archive.ReGetCacheDataFiles();
    return archive.GetAllCacheDataFileList().size();
  };
  PlaceItemManager::instance->PlayerBeginMovingItem(Put<SceneItem>("mu_zhuo_zi"));
  EXPECT_EQ(savesAfterAsking(), 0u);
  PlaceItemManager::instance->ForceCancelMoveItem();
  EXPECT_EQ(savesAfterAsking(), 1u);
}

TEST_F(HouseStateTest, LampsAndPaintAreSaved) {
  const Ref<SII_Light> lamp = Put<SII_Light>("tai_deng"), other = Put<SII_Light>("tai_deng");
  // Taken with both lamps in place but dark, so the difference comes from lighting them alone.
  const float dark = House()._rootScene->LightOnCountRatio();
  lamp->OnSceneInteractItemSelected(&Hero(), false);
  // The second lamp is never touched. It lights up because it loads the record of the first, hence
  // twice the contribution.
  other->ArchiveLoad(lamp->ArchiveSave());
  EXPECT_FLOAT_EQ(House()._rootScene->LightOnCountRatio(), dark + 2 * lamp->LightContribution());
  EXPECT_TRUE(InGameManager::instance->FateMgr().HasMark("has_use_light"));

  const Ref<SII_Wall> wall = House().Host().GetBelow<SII_Wall>();
  const Json bare = wall->ArchiveSave();
  Put<SII_PaintBucket>("bucket_red")->OnPaint(wall);
  EXPECT_NE(wall->ArchiveSave()["wall_col"], bare["wall_col"]);
  wall->ArchiveLoad(bare);
  EXPECT_EQ(wall->ArchiveSave()["wall_col"], bare["wall_col"]);
}

TEST_F(HouseStateTest, WhatStandsOnAMirroredTableIsLoadedAsItWasSeen) {
  const Ref<SceneItem> table = Put<SceneItem>("mu_zhuo_zi"), loaded = Put<SceneItem>("mu_zhuo_zi");
  const Ref<PlaceItemCollider> top = table->GetPlaceColliders().front();
  // The table's middle is at 8. The first lamp stands 3 tenths left of it, and turning the table
  // moves it to 3 tenths right, looking the other way. The second is added after the turn, so it
  // stays 2 tenths left and isn't mirrored. Loading must not turn either of them once more.
  table->AddSceneItem(Put<SceneItem>("tai_deng", 7.7f), top);
  table->Conversion();
  table->AddSceneItem(Put<SceneItem>("tai_deng", 7.8f), top);
  loaded->ArchiveLoad(table->ArchiveSave());
  std::vector<std::pair<long, float>> seen;  // tenths from the middle, and which way it looks
  for (const Ref<SII_Light>& lamp : loaded->Host().AllBelow<SII_Light>())
    seen.emplace_back(std::lround(10 * (lamp->Host().Position().x - At(8).x)), lamp->Host().Scale().x);
  EXPECT_EQ(seen, (std::vector{std::pair(3L, -1.f), {-2L, 1.f}}));
}

TEST_F(HouseStateTest, TheVillaIsRepairedWithAllMaterialsAndRoomForItsKey) {
  const Ref<SII_CapeVilla> villa = BaseSceneManager::instance->Host().GetBelow<SII_CapeVilla>();
  TBeg& bag = *Player()->MainBeg();
  for (const ItemNumberPair& need : villa->RepairMaterials()) PutInBag(need.item_id, need.numeber);
  // One piece is taken away, which leaves 199 of the 200 needed.
  bag.DeleteItem("tie");
  villa->Unlock();
  EXPECT_TRUE(IsTold("所需材料不足，暂时无法修复别墅"));

  // Now the materials are complete, but the beds fill the bag. Without room for the key the repair
  // must not begin, and no material may be taken.
  PutInBag("tie");
  while (!bag.GetIsFull()) PutInBag("mu_chuang");
  villa->Unlock();
  EXPECT_FALSE(SII_CapeVilla::IsUnlocked());
  EXPECT_EQ(Holds("tie"), 200);

  // Removing one bed frees the place for the key.
  bag.DeleteItem("mu_chuang");
  villa->Unlock();
  Run(1.2f);
  EXPECT_EQ(Holds("tie"), 0);
  EXPECT_EQ(Holds(SII_CapeVilla::KeyItemId), 1);
  EXPECT_TRUE(Player()->HasOwnHouse("lihuawan_cape_villa"));
  EXPECT_TRUE(villa->Host().Child("restored")->IsActiveSelf());
}

TEST_F(HouseStateTest, EachHouseholdHasItsOwnLooksAndAllThatItNeeds) {
  std::set<std::string> looks;
  for (const Ref<HouseState>& house : BaseSceneManager::instance->AllHouseList()) {
    if (!house->IsNpcHouse()) continue;
    // The insertion fails for a template that was already seen, so two households with the same
    // looks are caught here.
    EXPECT_TRUE(looks.insert(house->Host().TemplateId()).second) << house->HouseId();
    EXPECT_TRUE(house->GetBed() && house->Bath() && house->RandomHouseLandMark()) << house->HouseId();
    EXPECT_FALSE(house->_rootScene->AllChairs().empty()) << house->HouseId();
  }
  // Guards against a loop that found hardly any households and so proved nothing.
  EXPECT_GT(looks.size(), 10u);
}

}  // namespace

}  // namespace seaside
