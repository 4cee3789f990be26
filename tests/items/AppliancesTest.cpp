/*
 * Runs household appliances through their work: cookers, a furnace, a lamp, a bonfire, a fridge, a
 * microwave, a wardrobe and a cleaning robot. Tests fill an appliance's bags, start it where it
 * needs starting, pass game minutes and look at what its bags or the player then hold. Electricity
 * is read from the house's fee dictionary, which is keyed by item id. Several tests save in the
 * middle and load into another appliance, or into the same one, to show that the state of the work
 * travels with the save.
 */
#include "core/CommonOption.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/InGameManager.h"
#include "core/time/DurationEffectManager.h"
#include "homes/Dust.h"
#include "homes/furniture/SII_CookTool.h"
#include "homes/furniture/SII_Furnace.h"
#include "homes/furniture/SII_Light.h"
#include "homes/furniture/SII_MachineCleaner.h"
#include "homes/furniture/SII_Storage.h"
#include "items/CookContainer.h"
#include "items/Giving.h"
#include "items/RecipeManager.h"
#include "items/bags/BegManager.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "support/ItemsTest.h"
#include "ui/UIPanelIndex.h"
#include "world/objects/CoinItem.h"

namespace seaside {
namespace {

class AppliancesTest : public ItemsTest {
 protected:
  // Cooks in a pot that belongs to no appliance. Each ingredient goes in as a stack of its own,
  // since folding would join two equal ones and spoil the count below. UpdateDict runs once
  // everything is in and before an output is asked for. Success empties the pot; a refusal leaves
  // every ingredient there, and the result is then null.
  static TBeg::Item Cook(const char* process, std::vector<const char*> ids, int stars = 1) {
    CookContainer pot;
    pot.Init(process);
    for (const char* id : ids) {
      const auto item = NewStack(id);
      item->_starLevel = stars;
      pot.ContainerBeg()->AddItem(item, -1, false);
    }
    pot.UpdateDict();
    const bool isCooked = pot.generateOneOutput();
    EXPECT_EQ(pot.ContainerBeg()->GetItemNum(), isCooked ? 0 : static_cast<int>(ids.size()));
    return pot.OutputBeg()->GetFirstItem();
  }
  static void PassMinutes(int minutes) {
    while (minutes-- > 0) Pass(60);
  }
};

TEST_F(AppliancesTest, TheBestRecipeThatFitsIsCooked) {
  // Of the recipes that fit, the one that uses more of the ingredients wins: da_mi alone stews to
  // mi_fan, but with zi_lai_shui and shi_yan it becomes bai_zhou. The process counts too, as da_mi
  // on the grill gives nothing, and ji_shi needs a partner before it turns into fei_liao.
  const struct {
    const char* process;
    std::vector<const char*> ingredients;
    const char* dish;
  } cases[] = {{"stew", {"da_mi"}, "mi_fan"},
               {"stew", {"da_mi", "zi_lai_shui", "shi_yan"}, "bai_zhou"},
               {"fry", {"xi_hong_shi"}, "qing_chao_shi_shu"},
               {"fry", {"xi_hong_shi", "ji_dan"}, "xi_hong_shi_chao_dan"},
               {"grill", {"da_mi"}, ""},
               {"feed", {"ji_shi"}, ""},
               {"feed", {"ji_shi", "niu_shi"}, "fei_liao"}};
  for (const auto& test : cases) {
    const TBeg::Item dish = Cook(test.process, test.ingredients);
    EXPECT_EQ(dish ? dish->itemId : "", test.dish);
  }
}

TEST_F(AppliancesTest, GoodIngredientsAndSkillGiveStars) {
  const std::vector<const char*> ingredients{"xi_hong_shi", "ji_dan", "ji_dan", "shi_yan"};
  const TBeg::Item plain = Cook("fry", ingredients, 3);
  EXPECT_EQ(plain->_starLevel, 1);
  // A dish carries the sum of what its ingredients nourish, one term for each of the four, with
  // ji_dan counted twice.
  EXPECT_EQ(plain->_add_property.At("baoshi"), 5 + 10 + 10 + 25);
  EXPECT_EQ(plain->_add_intval, 1);

  PeopleSkillDataManager& skills = *PeopleSkillDataManager::instance;
  // Kept to take the skill away again at the end, because the skill manager is shared.
  const Json before = skills.ArchiveSave();
  Json cook = before;
  // The skill is unlocked by editing a save and loading it, which needs no skill points or
  // conditions.
  cook["unlocked_skills"].Push("peng_ren_0");
  skills.ArchiveLoad(cook);
  // The skill alone does not raise the stars, just as three-star ingredients alone did not above.
  // Both together give the second star.
  EXPECT_EQ(Cook("fry", ingredients, 1)->_starLevel, 1);
  const TBeg::Item fine = Cook("fry", ingredients, 3);
  EXPECT_EQ(fine->_starLevel, 2);
  // 23 times 1.3 is 29.9, which is cut to 29 and not rounded up.
  EXPECT_EQ(fine->_add_property.At("blood"), 29);  // 23, and three tenths more
  skills.ArchiveLoad(before);
}

TEST_F(AppliancesTest, ACookerTakesItsTimeAndItsElectricity) {
  const Ref<SII_CookTool> cooker = Put<SII_CookTool>("dian_fan_bao");
  // One whole round: put in, start, wait, and select the cooker to empty it into the bag.
  // Selecting it before the time is up calls the work off and hands the ingredient back. While it
  // works it cannot be picked up, and since no time has passed yet the option still shows all 60
  // minutes.
  const auto cookFor = [&](int minutes, const char* id = "da_mi") {
    cooker->TCookContainer().ContainerBeg()->AddItem(NewStack(id));
    cooker->BeginWork();
    EXPECT_FALSE(cooker->CanGet(&Hero()));
    EXPECT_EQ(cooker->GetMainScreenOptions(&Hero()).front().optionName, "停止（还剩60分钟）");
    PassMinutes(minutes);
    cooker->OnSceneInteractItemSelected(&Hero(), true);
  };
  // One minute short: the da_mi returns uncooked and no fee has been entered.
  cookFor(59);
  EXPECT_EQ(Holds("da_mi"), 1);
  EXPECT_FALSE(House()._electricFeeDict.Has("dian_fan_bao"));
  cookFor(60);
  EXPECT_EQ(Holds("mi_fan"), 1);
  EXPECT_FLOAT_EQ(House()._electricFeeDict.At("dian_fan_bao"), 6);
  EXPECT_TRUE(cooker->CanGet(&Hero()));
  // The second round has its full 60 minutes but fits no recipe, so huang_men_ji comes back both
  // times and two are held.
  for (const int minutes : {5, 60}) cookFor(minutes, "huang_men_ji");  // called off, and of no use
  EXPECT_EQ(Holds("huang_men_ji"), 2);
  const RecipeManager& recipes = TotalGameManager::instance->GameDataMgr().RecipeMgr();
  // A recipe is learned from a dish that was cooked, not from an item passing through the cooker.
  EXPECT_TRUE(recipes.HasLearnedRecipe("mi_fan"));
  EXPECT_FALSE(recipes.HasLearnedRecipe("huang_men_ji")) << "only put in and taken out";

  const Ref<SII_CookTool> mixer = Put<SII_CookTool>("nong_yong_jiao_ban_ji");
  for (const char* id : {"za_cao", "xiao_bai_cai"})
    mixer->TCookContainer().ContainerBeg()->AddItem(NewStack(id));
  mixer->BeginWork();
  PassMinutes(60);
  mixer->OnSceneInteractItemSelected(&Hero(), true);
  // Another kind of cooker teaches its recipes in the same way.
  EXPECT_TRUE(recipes.HasLearnedRecipe("pu_tong_si_liao"));
}

TEST_F(AppliancesTest, ACookerTakesOnlyWhatCanBeCookedAndAUnitForEachPlace) {
  const auto eggs = PutInBag("ji_dan", 6), fish = PutInBag("li_yu"),
             medicine = PutInBag("jing_li_hui_fu_yao"), dish = PutInBag("mi_fan"),
             motorcycle = PutInBag("warrior_motor_black");
  dish->_add_intval = 2;
  Put<SII_CookTool>("chao_cai_ji")->OnOptionSelect(0);
  // Opening the cooker's panel marks what may not go in; of these four only the fish may.
  EXPECT_TRUE(!fish->isProhibit && medicine->isProhibit && dish->isProhibit && motorcycle->isProhibit);
  // Five presses on the six eggs move only four, one for each place of the cooker, so 2 stay in
  // the bag.
  for (int i = 0; i < 5; ++i) Press("_myBegUI/_root/cell_0");
  EXPECT_EQ(eggs->number, 2);
  // Pressing a filled place sends its egg back to the stack it came from.
  Press("_cookBegUI/_root/cell_3");
  EXPECT_EQ(eggs->number, 3);
  UIManager::instance->HidePanel(UIPanelIndex::CookBegPanel);
  // Closing the panel must lift both the marks and the pause.
  EXPECT_FALSE(dish->isProhibit || ClockManager::instance->PauseGame());
}

TEST_F(AppliancesTest, AFurnaceSmeltsForAsLongAsItsFuelLasts) {
  const Ref<SII_Furnace> furnace = Put<SII_Furnace>("stone_furnace");
  // Five pieces of ore are more than one wood can smelt, so fuel is what runs out first.
  furnace->MaterialBeg()->AddItem(NewStack("tie_kuang_shi", 5));
  PassMinutes(2);
  EXPECT_FALSE(furnace->IsOnFire());
  furnace->FuelBeg()->AddItem(NewStack("wood"));  // thirty minutes
  // Ten minutes after the wood goes in, the first piece is not quite done.
  PassMinutes(1 + 9);
  EXPECT_TRUE(furnace->OutputBeg()->GetIsEmpty());
  const Ref<SII_Furnace> nearlyDone = Put<SII_Furnace>("stone_furnace");
  // The save is taken just before the first piece is finished. The copy needs only two more
  // minutes for it, so progress within a piece is saved as well.
  nearlyDone->ArchiveLoad(furnace->ArchiveSave());
  PassMinutes(2);
  EXPECT_EQ(nearlyDone->OutputBeg()->GetItemNumber("tie"), 1);
  nearlyDone->Host().DestroyNow();
  // Steps of 140 seconds are longer than a minute, 1120 seconds in all, and none of that time may
  // be lost to the furnace. Thirty minutes of fire at about ten a piece give 3.
  for (int frame = 0; frame < 8; ++frame) Pass(140);  // asleep
  PassMinutes(2);
  EXPECT_EQ(furnace->OutputBeg()->GetItemNumber("tie"), 3);
  EXPECT_FALSE(furnace->IsOnFire());

  const Ref<SII_Furnace> loaded = Put<SII_Furnace>("stone_furnace");
  loaded->ArchiveLoad(furnace->ArchiveSave());
  // Three of the five pieces are smelted, so this removes the last two and leaves the ruby ore as
  // the only material.
  loaded->MaterialBeg()->DeleteItem("tie_kuang_shi", 2);
  loaded->MaterialBeg()->AddItem(NewStack("ruby_ore"));
  loaded->FuelBeg()->AddItem(NewStack("wood"));
  // Long enough for one piece, but the output still holds iron and another product cannot join it.
  PassMinutes(12);
  EXPECT_EQ(loaded->MaterialBeg()->GetItemNumber("ruby_ore"), 1) << "the iron is in the way";

  std::string dropped;
  loaded->OnRemovePlaced();  // the furnace itself goes into the bag
  // Only things lying within 1 of the furnace are counted, as the world may hold others.
  for (const Ref<CoinItem>& thing : World::instance().All<CoinItem>())
    if (Length(thing->Host().Position() - loaded->Host().Position()) < 1)
      dropped += thing->BegItem()->itemId + " ";
  // Material, output and fuel all drop. The wood among them shows that a blocked furnace does not
  // burn its fuel.
  EXPECT_EQ(dropped, "ruby_ore tie wood ");
}

TEST_F(AppliancesTest, ALampThatIsTakenAwayLightsNothing) {
  BaseScene& room = *House().Host().GetAbove<BaseScene>();
  const float before = room.LightOnCountRatio();
  const Ref<SII_Light> lamp = Put<SII_Light>("tai_deng");
  lamp->OnSceneInteractItemSelected(&Hero(), true);
  // A lit lamp adds 0.5 to the room's ratio. It is removed without being switched off, so removal
  // has to take that share back.
  EXPECT_FLOAT_EQ(room.LightOnCountRatio(), before + 0.5f);
  lamp->OnRemovePlaced();
  EXPECT_FLOAT_EQ(room.LightOnCountRatio(), before);
}

TEST_F(AppliancesTest, TheBonfireBurnsItsFuelPieceByPiece) {
  const Ref<SII_Bonfire> fire = World::instance().All<SII_Bonfire>().at(0);
  // Folding is off, so the two pieces lie in separate places and have to be burned one after the
  // other.
  for (int i = 0; i < 2; ++i) fire->FuelBeg()->AddItem(NewStack("za_cao"), -1, false);  // five minutes each
  const Json save = fire->ArchiveSave();
  for (int i = 0; i < 2; ++i) {
    // The second round loads the unburned save over a fire that has gone out, which must start it
    // afresh with both pieces. It still burns after ten minutes and is out after eleven.
    fire->ArchiveLoad(save);
    PassMinutes(10);
    EXPECT_TRUE(fire->IsOnFire());
    PassMinutes(1);
    EXPECT_FALSE(fire->IsOnFire());
  }
}

TEST_F(AppliancesTest, AFridgeFreezesAndAMicrowaveHeats) {
  const Ref<SII_Binxiang> fridge = Put<SII_Binxiang>("bin_xiang");
  const auto pork = NewStack("sheng_zhu_rou");
  fridge->OwnBeg()->AddItem(pork);
  // What lies in the fridge still counts as the player's here.
  EXPECT_TRUE(InGameManager::instance->BegMgr().PlayerHasItem("sheng_zhu_rou", false));
  EXPECT_FALSE(fridge->CanGet(&Hero()));
  // Sixty minutes are not yet enough to freeze; the next minute is.
  PassMinutes(60);
  EXPECT_FALSE(pork->CheckHasTag("leng_dong"));
  PassMinutes(1);
  EXPECT_TRUE(pork->CheckHasTag("leng_dong"));
  EXPECT_GT(House()._electricFeeDict.At("bin_xiang"), 0);

  const Ref<SII_Weibolu> microwave = Put<SII_Weibolu>("wei_bo_lu");
  // Adding the pork here also takes it out of the fridge, since a stack lies in one bag at a time.
  microwave->OwnBeg()->AddItem(pork);
  microwave->OnOptionSelect(1);
  PassMinutes(20);
  EXPECT_TRUE(pork->CheckHasTag("re_hu_hu") && !microwave->IsInUse());
}

TEST_F(AppliancesTest, ThePlayerDressesFromTheWardrobe) {
  const Ref<SII_Wardrobe> wardrobe = Put<SII_Wardrobe>("wardrobe_bage_pink");
  TBeg& clothes = *wardrobe->OwnBeg();
  // One place, filled at once, so that taking something off has nowhere to go.
  clothes.SetCapacity(1);
  clothes.AddItem(NewStack("bai_tang_zhuang"));
  wardrobe->OnOptionSelect(1);
  Press("worn_7");
  EXPECT_TRUE(IsTold("橱柜已满"));
  // Putting on a garment works even with a full wardrobe, because the worn one moves into the
  // place that it leaves.
  Press("_wardrobeBegUI/_root/cell_0");
  EXPECT_TRUE(Player()->GetHasEquip("bai_tang_zhuang"));
  EXPECT_EQ(clothes.GetFirstItem()->itemId, "shangyi_haijunlan");
  // With a second place free, the press that was refused before now takes the trousers off.
  clothes.SetCapacity(2);
  Press("worn_7");
  EXPECT_FALSE(Player()->GetHasEquip("kuzi_qianlanse"));
  EXPECT_EQ(clothes.GetItemNum(), 2);
  UIManager::instance->HidePanel(UIPanelIndex::WardrobePanel);
}

TEST_F(AppliancesTest, ARobotCollectsDroppingsUntilItIsFull) {
  using State = SII_MachineCleaner::State;
  const Ref<SII_MachineCleaner> robot = Put<SII_MachineCleaner>("normal_cleanermachine_red", 8);
  // No dust is left, so the droppings at 5.5 are what the robot has to collect.
  House().ClearAllDust();
  Put<Dust>("ji_shi", 5.5f);
  // With 19 inside, one more piece makes 20 and fills the robot.
  robot->ShitBeg()->AddItem(NewStack("zhu_shi", 19));
  robot->SwitchOn();
  Pass(60);
  Run(0.3f);
  EXPECT_EQ(robot->ThisState(), State::ON);
  DurationEffectManager& sleep = InGameManager::instance->DurationEffectMgr();
  // Starts a long work of a whole day, 86400 seconds, and ends it two seconds later. The robot has
  // to have collected the droppings by then, although the player was occupied.
  sleep.BeginNewWork(86400, nullptr);
  Run(2);
  sleep.OnTimeReached();
  EXPECT_EQ(robot->ShitBeg()->GetItemNumber("ji_shi"), 1);
  EXPECT_EQ(robot->ThisState(), State::FULL_SIZE);
  EXPECT_GT(House()._electricFeeDict.At("normal_cleanermachine_red"), 0);
  // Emptying a full robot switches it off on the next frame; it does not resume by itself.
  robot->ShitBeg()->RemoveAllItems();
  RunFrame();
  EXPECT_EQ(robot->ThisState(), State::OFF);
  robot->OnSceneInteractItemSelected(&Hero(), true);
  Answer(2);
  Run(0.2f);
  // The reference turns false once the robot is gone from the room, and one lies in the bag
  // instead.
  EXPECT_TRUE(!robot && Holds("normal_cleanermachine_red") == 1);
}

}  // namespace
}  // namespace seaside
