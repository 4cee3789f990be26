/*
 * Uses items as the player does and checks what they do to the player, the bag and the item
 * itself. A test usually puts an item in the bag, uses it through the main bag, lets time run and
 * answers the talk that comes up, because many effects arrive only after an activity, an advert or
 * an answer. Time is often faked by moving a stored stamp back instead of running the clock.
 * Player, bag and managers are shared between tests, so capacities are put back where they were
 * changed.
 */
#include "characters/PawnActivity.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/equipment/EquipOxygenTank.h"
#include "core/ConfigManager.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "items/Giving.h"
#include "items/ItemMakeConfigManager.h"
#include "items/RecipeManager.h"
#include "items/bags/BegManager.h"
#include "items/use/BookDataManager.h"
#include "items/use/ItemUseFuncGroup.h"
#include "player/tools/HandedItem.h"
#include "support/ItemsTest.h"
#include "tables/ItemConfig.h"
#include "ui/UIPanelIndex.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {
namespace {

using Group = ItemUseFuncGroup;

class ItemUseTest : public ItemsTest {
 protected:
  // True means that the use was taken up, not that it is over: a meal or a new hairstyle still
  // needs time, and the item may stay in the bag until then.
  static bool Use(const TBeg::Item& item) { return Player()->MainBeg()->UseItem(item); }
};

TEST_F(ItemUseTest, EachItemHasItsUse) {
  // The functions are compared as plain pointers, so the lookup has to hand out the very function
  // of the group. Rice has a function that refuses, while wood has none at all.
  const std::pair<const char*, ItemUseFunc> cases[] = {{"lemon_water", Group::drinkUseSprite},
                                                       {"bai_zhou", Group::eatBig},
                                                       {"fei_liao", Group::eatBig},
                                                       {"psychedelic_mushroom", Group::eatSmallUseSprite},
                                                       {"box_sycj", Group::use_cloth_box},
                                                       {"da_mi", Group::cantEat},
                                                       {"wood", nullptr}};
  for (const auto& [id, use] : cases)
    EXPECT_EQ(InGameManager::instance->ItemUseMgr().GetUseFunc(id), use) << id;
}

TEST_F(ItemUseTest, WhateverIsEatenIsSeenInTheHand) {
  const ItemUseManager& uses = InGameManager::instance->ItemUseMgr();
  const Heard heard;
  // Walks the whole item table, so a new row with one of these four uses is covered without a
  // change here.
  for (const ItemConfig& row : ItemConfig::Rows()) {
    const ItemUseFunc use = uses.GetUseFunc(row.ID);
    if (use != Group::eatSmall && use != Group::eatBig && use != Group::drink && use != Group::drink_magizine)
      continue;
    ASSERT_TRUE(use(&Guest(), NewStack(row.ID))) << row.ID;
    EXPECT_TRUE(Guest().RightHandItem()) << row.ID;
    // Ends the meal at once, so that the guest's hand and mouth are free for the next row.
    Guest().DeleteAllActGroup();
  }
  EXPECT_EQ(heard.lines, std::vector<std::string>());
}

TEST_F(ItemUseTest, AMealThatIsBrokenOffNourishesAllTheSame) {
  Player()->_val_full.SetThisVal(50);
  const auto pork = PutInBag("sheng_zhu_rou", 2);
  pork->AddTag("bian_zhi");
  ASSERT_TRUE(Use(pork));
  // The refused second bite must cost nothing: of two pieces one is left at the end.
  EXPECT_FALSE(Use(pork)) << "with a full mouth";
  // Breaks the meal off right after it began. The hand and mouth are free at once, yet the food
  // still raises the value from 50 to about 62 over the following frames.
  Hero().DeleteAllActGroup();
  EXPECT_FALSE(Hero().IsInEating() || Hero().IsInUseItem() || Hero().THandedItem());
  EXPECT_NE(Said(), "") << "of the taste";
  Answer(0);
  for (int i = 0; i < 240; ++i) RunFrame();
  EXPECT_NEAR(Player()->_val_full.ThisVal(), 62, 1);
  EXPECT_EQ(pork->number, 1);
}

TEST_F(ItemUseTest, WhoMayNotBeDisturbedKeepsTheFood) {
  // An activity without an end keeps the hero busy. The refusal has to come before anything is
  // taken, so the apple is still in the bag.
  Hero().AddActGroup(std::make_shared<ActivityGroup>(
      PawnActivity::Create({ActivityCell::CreateEmptyForeverActCell()}), nullptr, "", false, false, false));
  EXPECT_FALSE(Use(PutInBag("pin_guo")));
  EXPECT_FALSE(Hero().IsInUseItem());
  EXPECT_EQ(Holds("pin_guo"), 1);
}

TEST_F(ItemUseTest, MedicineIsTakenOnceInFourHoursByWhoNeedsIt) {
  const auto medicine = PutInBag("jing_li_hui_fu_yao");
  ManProperty& energy = Player()->_val_energy;
  energy.SetThisVal(energy.MaxVal());
  // Each of the three tries changes one condition. First the wait is over but energy is full; then
  // energy is half but the wait is one second short of 4 * 3600 = 14400; last, both hold, and
  // exactly 14400 seconds are enough.
  Player()->use_madicine_timeStamp = GameSeconds() - 14400;
  EXPECT_FALSE(Use(medicine));
  energy.SetThisVal(energy.MaxVal() / 2);
  Player()->use_madicine_timeStamp = GameSeconds() - 14399;
  EXPECT_FALSE(Use(medicine));
  Player()->use_madicine_timeStamp = GameSeconds() - 14400;
  EXPECT_TRUE(Use(medicine));
  // A dose that was taken starts the next wait from now.
  EXPECT_EQ(Player()->use_madicine_timeStamp, GameSeconds());
}

TEST_F(ItemUseTest, APearlMakesTheBagLarger) {
  const int places = Player()->MainBeg()->Capacity();
  ASSERT_TRUE(Use(PutInBag("hou_hai_shen_zhu")));
  Run(4);
  // Four seconds in, the scene is still playing: the player cannot act and the hands are empty.
  // The new places come only after the scene and both answers.
  EXPECT_TRUE(Hero().LockPlayerInput());
  EXPECT_FALSE(Hero().THandedItem());
  Run(4.5f);
  Answer(0);
  Answer(0);
  Run(0.5f);
  EXPECT_EQ(Player()->MainBeg()->Capacity(), places + 4);
  EXPECT_FALSE(Hero().LockPlayerInput());
  EXPECT_GT(Player()->MainBeg()->LockNumber(), 0);
  // Stands for the next pearl: the bag grows by 4 each time, and at 24 places no locked ones are
  // left.
  Player()->MainBeg()->SetCapacity(24);
  EXPECT_EQ(Player()->MainBeg()->LockNumber(), 0) << "a third pearl unlocks nothing";
  Player()->MainBeg()->SetCapacity(places);
}

TEST_F(ItemUseTest, BoxesAndPacketsGiveTheirShare) {
  // The luck values lie on both sides of a border between prizes: 0.27 still gives stone and 0.28
  // gives wood. For the red packet, 0.009 and 0.019 fall into two narrow shares at the bottom, and
  // 0.02, used further down, already gives money.
  const struct {
    const char* box;
    float luck;
    const char* prize;
    int number;
  } cases[] = {{"machine_box", 0.27f, "shi_tou", 5},   {"machine_box", 0.28f, "wood", 5},
               {"seed_box", 0.999f, "tree_pinguo", 1}, {"li_shi", 0.009f, "li_shi", 5},
               {"li_shi", 0.019f, "fu_bao", 1},        {"box_hyqm", 0, "hyqm_shoes", 1}};
  const int places = Player()->MainBeg()->Capacity();
  for (const auto& test : cases) {
    Player()->MainBeg()->RemoveAllItems();
    // With a single place, the prize fits only if the used box makes room for it first. A packet
    // that gives five packets must therefore leave five, not six.
    Player()->MainBeg()->SetCapacity(1);
    const auto box = PutInBag(test.box);
    // Fixes the next random draw, so the prize is known.
    Random::Expect({test.luck});
    EXPECT_TRUE(Use(box));
    EXPECT_EQ(Holds(test.prize), test.number) << test.box << " " << test.luck;
  }
  Player()->MainBeg()->SetCapacity(places);
  const int money = Player()->_val_money.ThisValInt();
  Random::Expect({0.02f});
  EXPECT_TRUE(Use(PutInBag("li_shi")));
  EXPECT_GE(Player()->_val_money.ThisValInt(), money + 5);
}

TEST_F(ItemUseTest, APillWorksEvenWithAFullMouth) {
  // The apple keeps the hero eating. The pill's function is then called directly and must not ask
  // for a free mouth.
  Use(PutInBag("pin_guo"));
  EXPECT_TRUE(Group::use_bishuiwan(&Hero(), NewStack("bi_shui_wan")));
  EXPECT_TRUE(Player()->BuffMgr()->GetHasBuffHasTags("bi_shui_wan"));
}

TEST_F(ItemUseTest, AChipFreesOneDrillAndACapsuleNeedsATank) {
  const auto capsule = PutInBag("low_oxgen_capsule");
  const auto first = PutInBag("dian_zuan"), second = PutInBag("dian_zuan");
  // Nearly empties the drill, so that the refill by the chip can be seen.
  first->_lastDurability = 1;
  EXPECT_TRUE(Use(PutInBag("dian_zuan_upgrade_chip")));
  EXPECT_TRUE(first->HasUnlimitedDrillEnergy() && first->_lastDurability == first->_durability);
  EXPECT_FALSE(second->HasUnlimitedDrillEnergy());
  // The second chip goes to the drill that has none yet; the third finds no drill left and is
  // refused.
  EXPECT_TRUE(Use(PutInBag("dian_zuan_upgrade_chip")));
  EXPECT_FALSE(Use(PutInBag("dian_zuan_upgrade_chip")));

  // The same capsule is tried three times, and the refusals must not use it up: without a tank,
  // with a full tank, and at 100, where it adds 1000.
  EXPECT_FALSE(Use(capsule));
  Player()->EquipThing(PutInBag("pu_tong_yang_qi_guan"));
  Player()->GetOxgenEquip()->_val_oxgen.SetThisVal(99999);
  EXPECT_FALSE(Use(capsule));
  Player()->GetOxgenEquip()->_val_oxgen.SetThisVal(100);
  EXPECT_TRUE(Use(capsule));
  EXPECT_EQ(Player()->GetOxgenEquip()->_val_oxgen.ThisValInt(), 1100);
}

TEST_F(ItemUseTest, CardsDeedsAndScrollsActOnThePlayer) {
  const int vehicles = Player()->VechileCount();
  EXPECT_TRUE(Use(PutInBag("san_lun_che")));
  EXPECT_EQ(Player()->VechileCount(), vehicles + 1);
  Answer(0);
  Player()->EquipThing(PutInBag("hair_5"));
  Use(PutInBag("haircard_design_hair_2"));
  // The card is spent when the new hair is on, not when the card is used. The scroll is used in
  // between and must not stop the change.
  EXPECT_EQ(Holds("haircard_design_hair_2"), 1) << "there is no new hair yet";
  EXPECT_TRUE(Use(PutInBag("scroll_backhome")));
  Run(3);
  EXPECT_TRUE(Player()->GetHasEquip("design_hair_2"));
  // The hairstyle worn before counts as made too, besides the new one.
  EXPECT_TRUE(Player()->HasHairStyleMade("design_hair_2") && Player()->HasHairStyleMade("hair_5"));
  EXPECT_EQ(Holds("haircard_design_hair_2"), 0);
  EXPECT_NE(BaseSceneManager::instance->GetMainPlayerScene()->SceneId(), "scene_como_room");
}

TEST_F(ItemUseTest, AJourneyTakesAnAdvertAndThenFourHoursOfRest) {
  const auto scroll = PutInBag("travel_scroll");
  EXPECT_FALSE(Use(scroll)) << "without consent there are no adverts";
  // Consent has to be given before the advert service is started; until then the scroll is refused
  // outright.
  ConfigManager::instance->SetHasAccessYinsi(true);
  TotalGameManager::instance->InitSDK();
  Use(scroll);
  EXPECT_EQ(Holds("travel_scroll"), 1) << "the advert has only begun";
  Run(1);
  Answer(0);
  EXPECT_GE(Holds("travel_coin"), 1);
  EXPECT_EQ(Holds("travel_scroll"), 0);
  // The first journey has just begun its rest, so a second scroll is refused.
  EXPECT_FALSE(Use(PutInBag("travel_scroll")));

  // The advert for the scroll has only just been shown, so this use gives nothing and the item
  // stays. The messages are then answered until none is left, since a later answer would otherwise
  // go to an old one.
  const auto kaleidoscope = PutInBag("huan_jing_wan_hua_tong");
  Use(kaleidoscope);  // there is no other advert within a minute
  Run(1);
  EXPECT_EQ(Holds("jiang_bin_ren"), 0);
  EXPECT_EQ(Holds("huan_jing_wan_hua_tong"), 1);
  while (!Said().empty()) Answer(0);
  Run(60);
  Use(kaleidoscope);
  Run(1);
  Answer(0);
  EXPECT_EQ(Holds("jiang_bin_ren"), 1);
}

TEST_F(ItemUseTest, TheToolOfThePlaceInUseIsInTheHand) {
  TBeg& bag = *Player()->MainBeg();
  const auto axe = PutInBag("fu_tou");
  // The axe fell into the place in use, and that alone puts it in the hand. With it there, the
  // apple cannot be eaten.
  EXPECT_EQ(Hero().THandedItem()->_begItem, axe);
  const auto apple = PutInBag("pin_guo");
  EXPECT_FALSE(Use(apple));
  // Sorting moves the axe to place 1 while the place in use stays the same, so the hand is empty
  // until place 1 is chosen.
  bag.SortAll();
  EXPECT_FALSE(Hero().THandedItem());
  bag.UseBegItem(1);
  EXPECT_TRUE(Hero().THandedItem());
  bag.RemoveItem(axe);
  EXPECT_FALSE(Hero().THandedItem());
}

TEST_F(ItemUseTest, ADishFeedsWhoeverCookedIt) {
  const BegItem soup("xi_hong_shi_dan_tang");
  EXPECT_EQ(soup._add_property.At("baoshi"), 20);
  Json saved = soup.ToJson();
  // A dish keeps the values its cook gave it. They come before the 20 of the table, and a property
  // missing from the list reads as 0.
  saved["cook_add_property"] = Json::Parse(R"([{"key": "baoshi", "value": 35}])");
  const auto own = BegItem::CreateBegItemFromJson(saved);
  EXPECT_TRUE(own->_add_property.At("baoshi") == 35 && own->_add_property.At("kaixin") == 0);
  // An empty list counts as no list, and the values of the table hold again.
  saved["cook_add_property"] = Json::MakeArray();  // as older games saved a gift
  EXPECT_EQ(BegItem::CreateBegItemFromJson(saved)->_add_property.At("baoshi"), 20);
}

TEST_F(ItemUseTest, FoodSpoilsOnceAndFrozenFoodHardly) {
  const auto fresh = PutInBag("sheng_zhu_rou"), wood = PutInBag("wood"), pearl = PutInBag("hou_hai_shen_zhu");
  const auto frozen = NewStack("sheng_zhu_rou");
  const int keeps = fresh->Config().gobadHours * 3600;
  frozen->SetDynamicTag("leng_dong", 2 * keeps);
  Player()->MainBeg()->AddItem(frozen);
  // Moves the last check into the past, so that one tick sees that many seconds go by.
  const auto age = [&](int seconds) {
    for (const auto& item : {fresh, frozen, wood}) item->last_check_stamp -= seconds;
    InGameManager::instance->BegMgr().TickMinute();
  };
  // Puts both well beyond the limit of 1, yet they must not spoil: the progress alone does not
  // decide, the thing has to be perishable.
  wood->gobad_process = pearl->gobad_process = 2;
  age(keeps - 60);
  EXPECT_FALSE(fresh->CheckHasTag("bian_zhi"));
  // The first step passes the limit by a minute, the second comes after the food has spoiled.
  // Spoiling happens once, so the name and the value of 6 are not changed again.
  age(120);
  age(120);
  EXPECT_TRUE(fresh->CheckHasTag("bian_zhi"));
  EXPECT_TRUE(fresh->Name().ends_with("[变质]"));
  EXPECT_EQ(fresh->_add_property.At("baoshi"), 6);
  // Frozen food ages at about a hundredth of the speed: a little more than one full keeping time
  // has passed, which gives about 0.01.
  EXPECT_NEAR(frozen->gobad_process, 0.01f, 0.001f);
  EXPECT_FALSE(wood->CheckHasTag("bian_zhi") || pearl->CheckHasTag("bian_zhi"));
  const auto found = NewStack("sheng_zhu_rou");
  found->last_check_stamp -= keeps;  // it lay on the ground
  // Adding brings the age up to date first; otherwise spoiled meat could join a fresh stack.
  Player()->MainBeg()->AddItem(found);
  EXPECT_TRUE(found->CheckHasTag("bian_zhi")) << "before anything joins it";
  pearl->AddTag("bian_zhi");  // in an older game
  // Loading takes the tag off a thing that cannot spoil and leaves it on the meat.
  InGameManager::instance->BegMgr().OnArchiveTimeStamp();
  EXPECT_TRUE(fresh->CheckHasTag("bian_zhi") && !pearl->CheckHasTag("bian_zhi"));
  // Freezing was to last twice the keeping time. Moving its start back by that much ends it at the
  // next tick.
  frozen->_dynamicTagDict.At("leng_dong")->start_time_stamp -= 2 * keeps;
  age(0);
  EXPECT_FALSE(frozen->CheckHasTag("leng_dong"));
}

TEST_F(ItemUseTest, ABookGivesItsRewardWhenItsLastPageWasClosed) {
  const GameDataManager& data = TotalGameManager::instance->GameDataMgr();
  const auto finish = [&data](const char* id) {
    // Half as a float, since an odd work load would lose a unit in whole numbers and the book
    // would never be finished.
    const auto half = static_cast<float>(data.BookDataMgr().GetBookData(id)->work_load) / 2;
    Player()->AddBookWorkLoad(id, half);
    EXPECT_EQ(Player()->GetBookProcess(id), 0.5f);
    Player()->AddBookWorkLoad(id, half);
    Answer(0);
  };
  finish("cp_dan_chao_fan");
  EXPECT_TRUE(data.RecipeMgr().HasLearnedRecipe("dan_chao_fan"));
  Answer(0);
  // A book that was read to its end cannot be begun again.
  EXPECT_FALSE(Player()->ReadBook(PutInBag("cp_dan_chao_fan")));
  EXPECT_FALSE(Player()->ReadBook(PutInBag("lun_jing"))) << "it takes a skill";

  const size_t plans = data.ItemMakeConfigMgr().GetMakeInfoList().size();
  finish("bp_seikou_tool");
  EXPECT_EQ(data.ItemMakeConfigMgr().GetMakeInfoList().size(), plans + 5);
  Answer(0);

  finish("tanpan_blue_0");
  EXPECT_EQ(UIManager::instance->GetPanelStatus(UIPanelIndex::CardComprehendPanel), UIPanelStatus::OPEN);
  // This kind of book opens the card panel and goes back to 0 instead of staying finished.
  EXPECT_EQ(Player()->GetBookProcess("tanpan_blue_0"), 0) << "it can be read again";
  UIManager::instance->HidePanel(UIPanelIndex::CardComprehendPanel);
}

}  // namespace
}  // namespace seaside
