/*
 * Checks the life of what stands on farm land: growth by the hour, harvest, clearing with tools,
 * spacing, saving and regrowth. Plants are put at offsets on the fixture's current field, and
 * their ripeness is either set directly or reached by calling the field's hourly update. Tool and
 * key scenarios run frames as well, because a blow or a pick-up takes time to play out. References
 * to plants are tested for being empty, which is how a test sees that the object is gone.
 */
#include "characters/buffs/Buffs.h"
#include "characters/buffs/PawnBuffManager.h"
#include "core/InGameManager.h"
#include "dialog/FateManager.h"
#include "farm/CropItem.h"
#include "farm/TreeFencing.h"
#include "farm/TreeItem.h"
#include "farm/WildLandItems.h"
#include "farm/animals/WildAnimalPawn.h"
#include "support/FarmGame.h"

namespace seaside {
namespace {

class PlantsTest : public FarmGame {
 protected:
  // Hits the thing with the tool until it is gone, and returns the number of hits.
  static int Clear(const Ref<LandItem>& item) {
    int blows = 0;
    // The reference turns empty once the object is destroyed, so it is tested before use. Thirty
    // blows is the limit: a result of 30 means the thing may still stand, which is why callers
    // expect less.
    for (; item && !item->IsDead() && blows < 30; ++blows) {
      Press("Action");
      Run(1.2f);
    }
    return blows;
  }
};

TEST_F(PlantsTest, ACropGrowsByWaterAndFertiliser) {
  const Ref<CropItem> wet = Plant<CropItem>("seed_xihongshi", -3),
                      dry = Plant<CropItem>("seed_xihongshi", -2), fed = Plant<CropItem>("seed_xihongshi", 2);
  wet->SetMoistVal(1);
  fed->SetMoistVal(1);
  EXPECT_TRUE(fed->AddRipeAddRatio(0.5f));
  // One dose of fertiliser a day, whatever its kind: the second is refused and the player is told.
  EXPECT_FALSE(fed->AddNutritionRatio(0.2f));
  EXPECT_TRUE(IsTold("近一天内已经施过肥"));

  // Watered, a crop gains 1/72 an hour, so 18 hours give 0.25. Dry it gains half of that, 0.125,
  // and with the 0.5 bonus one and a half times, 0.375. Moisture falls by 1/24 an hour, from 1 to
  // 0.25.
  for (int hour = 0; hour < 18; ++hour) field->onHourUpdate();
  EXPECT_NEAR(wet->Ripe(), 0.25f, 1e-4);
  EXPECT_NEAR(wet->MoistVal(), 0.25f, 1e-4);
  EXPECT_NEAR(dry->Ripe(), 0.125f, 1e-4);
  EXPECT_NEAR(fed->Ripe(), 0.375f, 1e-4);

  const Ref<TreeItem> tree = Plant<TreeItem>("tree_pinguo", 0);
  // Nothing has been given to this tree yet, so the refusal is due to the kind of fertiliser. It
  // must not use up the day's dose, as the next call succeeds.
  EXPECT_FALSE(tree->AddNutritionRatio(0.2f));
  EXPECT_TRUE(tree->AddRipeAddRatio(0.2f));
}

TEST_F(PlantsTest, ACropGivesItsHarvestsAndThenMakesRoom) {
  const Ref<CropItem> tomato = Plant<CropItem>("seed_xihongshi", 2);
  // Only a harvest from a plant marked as the player's raises the count; the wild one below lacks
  // the mark.
  tomato->_isOwningByPlayer = true;
  const auto harvests = [] {
    return InGameManager::instance->FateMgr().GetAchievementCount("farm_reward_count");
  };
  const Ref<CropItem> wild = Plant<CropItem>("wild_matsutake", -2);
  wild->SetRipe(1);
  wild->GetPlantItemOption()->optionCallback();
  EXPECT_EQ(harvests(), 0) << "nobody sowed it";
  const int cell = field->getMinDistCellIdx(tomato->Host().Position());
  // Each harvest sets ripeness back to 1 - 40/72, about 0.44, so the next one is 40 watered hours
  // away. The option is absent until the crop is ripe again, and the cell stays taken until the
  // third harvest.
  for (int harvest = 1; harvest <= 3; ++harvest) {
    EXPECT_FALSE(tomato->GetPlantItemOption());
    EXPECT_FALSE(field->CanPlaceSeed(cell, 1, false));
    tomato->SetRipe(1);
    tomato->GetPlantItemOption()->optionCallback();
    EXPECT_NEAR(tomato->Ripe(), 1 - 40.f / 72, 1e-4);
    EXPECT_GE(Count("xi_hong_shi"), harvest);
    EXPECT_EQ(harvests(), harvest);
  }
  // The cell is free at once, although the object itself goes only during the run that follows.
  EXPECT_TRUE(field->CanPlaceSeed(cell, 1, false));
  Run(1);
  EXPECT_FALSE(tomato);
}

TEST_F(PlantsTest, AMoodChangesTheHarvest) {
  const auto harvests = [](const char* mood) {
    const auto buff = Buffs::CreateBuffById(mood, Player());
    Player()->BuffMgr()->AddBuff(buff);
    // The buff gets a moment to take effect, and another to wear off after removal, so that the
    // two moods do not mix.
    Run(0.1f);
    int pieces = 0;
    for (int i = 0; i < 2000; ++i) pieces += Yield::Draw({"pin_guo", 1}, Yield::CropLuck());
    Player()->BuffMgr()->RemoveBuff(buff);
    Run(0.1f);
    return pieces;
  };
  // Over 2000 draws of one apple the first mood averages 1.3 pieces and the second 0.8. The margin
  // of 100 allows for 0.05 a draw.
  EXPECT_NEAR(harvests("wu_gu_feng_deng_III"), 2600, 100);
  EXPECT_NEAR(harvests("wu_gu_qian_shou_II"), 1600, 100);
}

TEST_F(PlantsTest, ACropThatRipensBesideThePlayerCanBeHarvested) {
  const Ref<CropItem> tomato = Plant<CropItem>("seed_xihongshi", 0.3f);
  Run(0.5f);
  EXPECT_FALSE(Hero().GetOption(tomato->Host()).optionCallback);
  tomato->SetRipe(1);
  // The player has not moved since the option was missing, so it must appear without his leaving
  // and coming back.
  Run(1.1f);
  EXPECT_TRUE(Hero().GetOption(tomato->Host()).optionCallback);
}

TEST_F(PlantsTest, TreesKeepTheirDistance) {
  const int cell = field->getMinDistCellIdx(Plant<TreeItem>("tree_pinguo", 0)->Host().Position());
  EXPECT_TRUE(field->CanPlaceSeed(cell + 1, 1, false));
  // With the last argument true the neighbour must be eight cells away: seven is refused, eight is
  // accepted. With false, the very next cell will do. The end of the field counts too, as a place
  // with six cells after it is refused.
  EXPECT_FALSE(field->CanPlaceSeed(cell + 7, 1, true));
  EXPECT_TRUE(field->CanPlaceSeed(cell + 8, 1, true));
  EXPECT_FALSE(field->CanPlaceSeed(field->CellCount() - 7, 1, true));
}

TEST_F(PlantsTest, FruitFallsOnceAndTheAxeGivesWood) {
  // Puts the tree 0.7 to the side the player faces, within reach of his blows.
  const Ref<TreeItem> tree = Plant<TreeItem>("tree_pinguo", Man().IsLeft() ? -0.7f : 0.7f);
  tree->SetRipe(1);
  Run(1.5f);
  tree->GenFruit(3);
  const size_t coins = World::instance().All<CoinItem>().size();
  // Asks more often than needed, since the option may be gone after the first picking. Three
  // fruits must give three coins in all, however often it is used.
  for (int i = 0; i < 5; ++i)
    if (const auto harvest = tree->GetPlantItemOption()) harvest->optionCallback();
  EXPECT_EQ(tree->FruitNumber(), 0);
  EXPECT_EQ(World::instance().All<CoinItem>().size(), coins + 3);

  Wield("fu_tou");
  EXPECT_LT(Clear(tree), 30);
  EXPECT_GE(Count("wood"), 5);
}

TEST_F(PlantsTest, WhatGrowsInAPotLeavesItsYieldOrItsSeed) {
  const Ref<TreeFencing> guard = Put<TreeFencing>("mu_zhi_shu_mu_wei_lan");
  // From here on the test plants in the pot's own block instead of the open field.
  field = guard->Host().GetBelow<FarmLandBlock>();
  // Taken up half grown, the tree gives back its seed; fully ripe, it gives wood. The same pot
  // serves both rounds, so the first tree must be gone before the second is planted.
  for (const auto& [ripe, left] : {std::pair{0.5f, "tree_pinguo"}, {1.f, "wood"}}) {
    const Ref<TreeItem> tree = Plant<TreeItem>("tree_pinguo", 0);
    tree->_isOwningByPlayer = true;
    tree->SetRipe(ripe);
    EXPECT_EQ(Count(left), 0);
    guard->OnRemovePlaced();
    EXPECT_FALSE(tree);
    EXPECT_GE(Count(left), 1);
  }
}

TEST_F(PlantsTest, ARockYieldsToThePickaxeAndTheDrillOnly) {
  const float ahead = Man().IsLeft() ? -0.7f : 0.7f;
  Ref<LandItem> rock = Plant<LandItem>("rock_tie_kuang_shi", ahead);
  Wield("lian_dao");
  Run(1);
  Press("Action");
  Run(1.2f);
  // The sickle's blow leaves the rock's 15 points untouched.
  EXPECT_EQ(rock->IntBlood(), 15);
  Wield("shi_zi_gao");
  EXPECT_LT(Clear(rock), 30);
  EXPECT_GE(Count("tie_kuang_shi"), 1);

  rock = Plant<LandItem>("rock_coal", ahead);
  Wield("dian_zuan");
  Run(1);
  // The drill works for as long as the key is held, so there is one long hold here instead of
  // single blows.
  Hold("Action", 1);
  Run(4);
  Hold("Action", 0);
  EXPECT_FALSE(rock);
}

TEST_F(PlantsTest, TheSickleCutsGrassAndTheShovelDigsOutWhatHidesInTheSand) {
  const float ahead = Man().IsLeft() ? -0.7f : 0.7f;
  const Ref<WeedItem> grass = Plant<WeedItem>("plant_zacao", ahead);
  Wield("lian_dao");
  EXPECT_LT(Clear(grass), 30);

  const Ref<SandPileItem> pile = Plant<SandPileItem>("sand_pile", ahead);
  const Ref<SeaAnimalPawn> cockle =
      AnimalPawn::Create("mao_ge", field->Host(), pile->Host().Position())->Host().Get<SeaAnimalPawn>();
  // Gives the cockle up to three seconds to bury itself.
  for (int step = 0; step < 30 && !cockle->IsInSand(); ++step) Run(0.1f);
  // The sickle is still in hand, and its blow must not uncover the cockle. The shovel then needs
  // exactly one.
  Press("Action");
  Run(1.2f);
  EXPECT_TRUE(cockle->IsInSand());
  Wield("tie_qiu");
  EXPECT_EQ(Clear(pile), 1);
  EXPECT_FALSE(cockle->IsInSand());
}

TEST_F(PlantsTest, LitterIsPickedUpWithALittleStrength) {
  const Ref<Object> litter = TotalGameManager::instance->RscMgr().InstanceObj("litter_suliao", field->Host());
  litter->SetPosition(Hero().Host().Position());
  // Picking up costs about one point, as 50 falls to 49 below. Half a point is too little, so the
  // litter must stay where it is.
  Player()->_val_energy.SetThisVal(0.5f);
  Run(0.5f);
  Press("Interact");
  EXPECT_TRUE(IsTold("精力不足"));
  EXPECT_EQ(Count("trash_suliao"), 0);
  Player()->_val_energy.SetThisVal(50);
  Press("Interact");
  Run(0.5f);
  EXPECT_FALSE(litter);
  EXPECT_EQ(Bag().GetItemNumber("trash_suliao"), 1);
  EXPECT_NEAR(Player()->_val_energy.ThisVal(), 49, 0.5);
}

TEST_F(PlantsTest, AShootBecomesABambooWhereItStood) {
  const char* bambooSeed = " ";  // its id is one blank
  const Ref<SmallBambooItem> shoot = Plant<SmallBambooItem>(bambooSeed, 1);
  for (int hour = 0; hour < 24 * 8 && !shoot->IsDead(); ++hour) field->onHourUpdate();
  Run(1);
  EXPECT_FALSE(shoot);
  const Ref<TreeItem> bamboo = field->Host().GetBelow<TreeItem>();
  ASSERT_TRUE(bamboo);
  EXPECT_NEAR(bamboo->Host().Position().x, On(1).x, 0.3);
  // The new bamboo has to be on the field's list, and only once, or it would be updated and saved
  // twice.
  EXPECT_EQ(std::ranges::count(field->AllLandItemList(), Ref<LandItem>(bamboo)), 1);
}

TEST_F(PlantsTest, AFieldComesBackFromItsRecord) {
  const Ref<CropItem> crop = Plant<CropItem>("seed_tudou", 1);
  crop->SetRipe(0.4f);
  crop->SetMoistVal(0.7f);
  Plant<TreeItem>("tree_pinguo", 3)->GenFruit(2);
  const Ref<WeedItem> grass = Plant<WeedItem>("plant_zacao", -2);
  grass->SetRipe(0.6f);
  // A negative x mirrors the plant. Both the flip and the size have to come back.
  grass->Host().SetLocalScale({-1.07f, 1.07f});
  TotalGameManager::instance->RscMgr()
      .InstanceObj("litter_suliao", grass->Host().Parent())
      ->SetLocalScale({-1, 1});
  Json record = field->ArchiveSave();
  // An id that matches no plant costs one message and is skipped; the three real entries still
  // load.
  record["all_land_items"].Push(Json::MakeObject({{"res_id", "no_such_plant"}}));

  // Listening starts after the record is made, so only lines from the load are counted.
  const Heard heard;
  field->ArchiveLoad(record);
  EXPECT_EQ(heard.lines.size(), 1u);
  // The crop, the tree and the grass. Litter is not on this list and is looked up separately.
  ASSERT_EQ(field->AllLandItemList().size(), 3u);
  const auto litter = field->Host().AllBelow<TrashItem>();
  ASSERT_EQ(litter.size(), 1u);
  EXPECT_LT(litter[0]->Host().LocalScale().x, 0);
  // Loading replaces what stood on the field, so old references turn empty and the plants must be
  // fetched anew.
  EXPECT_FALSE(grass);
  const Ref<WeedItem> grassAgain = field->Host().GetBelow<WeedItem>();
  EXPECT_FLOAT_EQ(grassAgain->Ripe(), 0.6f);
  EXPECT_FLOAT_EQ(grassAgain->Host().LocalScale().x, -1.07f);
  const Ref<CropItem> again = field->Host().GetBelow<CropItem>();
  EXPECT_NEAR(again->Host().Position().x, On(1).x, 1e-3);
  EXPECT_FLOAT_EQ(again->Ripe(), 0.4f);
  EXPECT_FLOAT_EQ(again->MoistVal(), 0.7f);
  EXPECT_EQ(field->Host().GetBelow<TreeItem>()->FruitNumber(), 2);
}

TEST_F(PlantsTest, TheGroveGivesGrassEachDay) {
  const Ref<FarmLandBlock> verge = Scene().Host().FindBelow("grass_verge")->Get<FarmLandBlock>();
  for (int day = 1; day <= 2; ++day) {
    // Walks over a copy, because cutting a plant may change the field's own list during the loop.
    for (const Ref<LandItem>& grass : std::vector(verge->AllLandItemList())) grass->SetIntBlood(0);
    // The cut grass is left lying, so the count adds up: 10 after the first day, 20 after the
    // second.
    EXPECT_GE(Count("za_cao"), 10 * day);
    Run(1.5f);  // until the cut grass is gone
    for (int hour = 0; hour < 24; ++hour) verge->onHourUpdate();
  }
}

TEST_F(PlantsTest, OreAndTreesComeBackToAMeadow) {
  FarmLandBlock& cape = *BaseSceneManager::instance->GetScene("scene_lihuawan_cape")
                             ->Host()
                             .FindBelow("headland")
                             ->Get<FarmLandBlock>();
  Json meadow = cape.ArchiveSave();
  // Turns each entry into grass, so that ore and trees found later must have grown since.
  for (Json& entry : meadow["all_land_items"].Items()) entry["res_id"] = "plant_zacao";
  cape.ArchiveLoad(meadow);
  const int weeds = static_cast<int>(cape.AllLandItemList().size());
  // A week of hours without entering the scene. Newcomers must not take the place of grass: its
  // number stays as it was.
  for (int hour = 0; hour < 7 * 24; ++hour) cape.onHourUpdate();
  for (const auto& [id, number] :
       {std::pair{"rock_tie_kuang_shi", 2}, {"rock_coal", 1}, {"tree_wutong", 1}, {"plant_zacao", weeds}})
    EXPECT_EQ(std::ranges::count(cape.AllLandItemList(), id, [](const auto& item) { return item->ResId(); }),
              number)
        << id;
}

TEST_F(PlantsTest, ADanceHeadShakesTheTreeBeforeIt) {
  const float ahead = Man().IsLeft() ? -0.7f : 0.7f;
  for (const char* head : {"lao_hu_tou_tao", "wu_long_tou_tao"}) {
    // One tree on each side of the player. The one behind him must keep its three fruits.
    const Ref<TreeItem> before = Plant<TreeItem>("tree_pinguo", ahead),
                        behind = Plant<TreeItem>("tree_pinguo", -ahead);
    for (const Ref<TreeItem>& tree : {before, behind}) tree->SetRipe(1);
    Run(1.5f);
    for (const Ref<TreeItem>& tree : {before, behind}) tree->GenFruit(3);
    Wield(head);
    Press("Action");
    Run(2);
    EXPECT_LT(before->FruitNumber(), 3) << head;
    EXPECT_EQ(behind->FruitNumber(), 3) << head;
    // Clears both places at once for the next head's pair.
    for (const Ref<TreeItem>& tree : {before, behind}) tree->Host().DestroyNow();
  }
}

TEST_F(PlantsTest, ATownTreeCostsOneFineAPress) {
  Enter("scene_fengtanlu_to_scene_lihuawan");
  const Ref<TreeItem> palm = Scene().Host().GetBelow<TreeItem>();
  // Stands him on the side from which the tree lies where he is facing.
  Hero().Host().SetPosition(palm->Host().Position() + Vec3(Man().IsLeft() ? 0.7f : -0.7f, 0.1f));
  Player()->_val_popularty.AddVal(100);
  Wield("dian_zuan");
  // The drill keeps working through the second that the key is held, yet the fine is 10 for each
  // press: 90 is left after the first, 80 after the second.
  for (int press = 1; press <= 2; ++press) {
    Hold("Action", 1);
    Run(1);
    Hold("Action", 0);
    Run(0.3f);
    EXPECT_EQ(Player()->_val_popularty.ThisVal(), 100 - 10 * press);
  }
}

TEST_F(PlantsTest, AHeldKeyGoesOnPickingUp) {
  Hold("PickUp", 1);
  for (int i = 0; i < 3; ++i) {
    CoinItem::CreateCoinItem("za_cao", Hero().Host().Position(), 0);
    // 250 frames of 0.005 make 1.25 seconds for each item. The key goes down once, before the
    // first item exists, and is not released in between.
    for (int frame = 0; frame < 250; ++frame) RunFrame(0.005f);  // it vanishes between two fixed steps
  }
  Hold("PickUp", 0);
  EXPECT_EQ(Bag().GetItemNumber("za_cao"), 3);
}

}  // namespace
}  // namespace seaside
