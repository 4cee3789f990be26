/*
 * Exercises the player's state in a running town: money and popularity under buffs, floating
 * numbers, clothes and bags, the choice of a home, saved records and the portrait. The tests share
 * one player, so the fixture takes a record of it first and loads that record before and after
 * each test. Most tests then put things into the main bag, wear them through EquipThing and
 * compare slots, limits or a new record with what is expected. Those about records go through
 * ArchiveSave and ArchiveLoad, with whole, altered and broken JSON.
 */
#include "characters/PlayerSightManager.h"
#include "characters/buffs/Buffs.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/equipment/PeopleEquipment.h"
#include "characters/state/PlayerState.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "engine/animation/Figure.h"
#include "engine/assets/Templates.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "homes/HouseState.h"
#include "items/bags/TBeg.h"
#include "minigames/Card.h"
#include "support/TownTest.h"
#include "tables/CardConfig.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"
#include "world/effects/ImgValEffect.h"
#include "world/objects/CoinItem.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {
namespace {

// These numbers stand for people in saved records, so the hash must not vary between platforms or
// builds, as std::hash may. The result is signed, and names outside ASCII count too.
TEST(PlayerState, SavesKnowPeopleByTheSameNumberForEver) {
  const std::pair<const char*, int> cases[] = {
      {"", 371857150}, {"abc", 1099313834}, {"高勇", -1199984857}, {"海🐚哥", 1129513817}};
  for (const auto& [name, number] : cases) EXPECT_EQ(PlayerState::HashOfName(name), number);
}

class PlayerStateTest : public TownTest {
 protected:
  // Loads the same record before each test, so that the order of the tests doesn't matter.
  PlayerStateTest() : me(*Player()), saved(me.ArchiveSave()) { me.ArchiveLoad(saved); }
  // The player outlives the test, so what a test changed must not reach tests that use other
  // fixtures.
  ~PlayerStateTest() override { me.ArchiveLoad(saved); }

  // Puts a new item into the main bag and returns it, so that a test can wear that same item. With
  // -1 the bag finds a free slot itself.
  std::shared_ptr<BegItem> Get(const char* id, int place = -1) {
    const auto item = std::make_shared<BegItem>(id, me);
    me.MainBeg()->AddItem(item, place);
    return item;
  }
  // "id@slot" for everything that the player wears
  std::string Worn() const {
    std::string worn;
    for (int i = 0; i < 20; ++i)
      if (const auto item = me.EquipBeg()->GetItem(i)) worn += item->itemId + "@" + std::to_string(i) + " ";
    return worn;
  }
  static Ref<PlayerState> MakeTownsperson(const char* name) {
    const Ref<PlayerState> person =
        Templates::instance().Create("character", PawnManager::instance->Host())->Get<PlayerState>();
    person->_people_name = name;
    return person;
  }

  // Must be declared before saved, whose initializer already calls ArchiveSave on it.
  PlayerState& me;
  const Json saved;
};

// The first two rows differ only in the random draw: at 0.05 a gain of 100 becomes 140, at 0.5 it
// stays 100. The third row shows a loss of 100 passing unchanged. In the rows about popularity the
// money changes by the plain amount, and popularity moves by whole points, such as 7 to 6.
TEST_F(PlayerStateTest, TheDaysFortuneAddsToWhatIsEarned) {
  PawnBuffManager& buffs = *me.BuffMgr();
  const struct {
    const char *bad, *good;
    float chance, change, money, popularity;
  } cases[] = {{"ru_bu_fu_chu_I", "cai_yuan_guang_jin_III", 0.05f, 100, 140, 100},
               {"ru_bu_fu_chu_I", "cai_yuan_guang_jin_III", 0.5f, 100, 100, 100},
               {"ru_bu_fu_chu_II", "cai_yuan_guang_jin_I", 0.05f, -100, -100, -100},
               {"wu_ren_wen_jin_I", "wu_ren_wen_jin_II", 0.05f, 7, 7, 6},
               {"wu_ren_wen_jin_II", "ren_sheng_ding_sheng_II", 0.5f, 9, 9, 9},
               {"ren_sheng_ding_sheng_I", "ren_sheng_ding_sheng_III", 0.5f, 9, 9, 10},
               {"wu_ren_wen_jin_II", "ren_sheng_ding_sheng_I", 0.5f, 2, 2, 3}};
  for (const auto& test : cases) {
    for (const char* id : {test.bad, test.good}) buffs.AddBuff(Buffs::CreateBuffById(id, me));
    me._val_money.SetThisVal(1000);
    me._val_popularty.SetThisVal(1000);
    // Fixes the random draw, since the outcome depends on it.
    Random::Expect({test.chance});
    me.ChangeMoney(test.change);
    me.ChangePopularty(test.change);
    EXPECT_FLOAT_EQ(me._val_money.ThisVal(), 1000 + test.money) << test.bad;
    EXPECT_FLOAT_EQ(me._val_popularty.ThisVal(), 1000 + test.popularity) << test.bad;
    // A buff's id also works as its tag. Without this the buffs of one row would still act in the
    // next.
    for (const char* id : {test.bad, test.good}) buffs.RemoveBuffHasTags({id});
  }
}

TEST_F(PlayerStateTest, ChangesOfAMomentFloatUpAsOneNumber) {
  // Lists the sideways distance of each floating number from the player, in hundredths, so 0.47 to
  // the left reads "-47".
  const auto shown = [] {
    std::string text;
    for (const Ref<ImgValEffect>& effect : World::instance().All<ImgValEffect>())
      text += std::to_string(static_cast<int>(
                  std::lround((effect->Host().Position().x - Player()->Host().Position().x) * 100))) +
              " ";
    return text;
  };
  // Lets numbers from earlier changes run out, as they would be listed too.
  for (int i = 0; i < 90; ++i) RunFrame();
  me._val_energy.SetThisVal(50);
  me._val_full.SetThisVal(100);
  // Three changes within one frame make one number, so energy takes a single place beside the
  // player.
  for (int i = 0; i < 3; ++i) me._val_energy.AddVal(-1, true);
  me._val_full.AddVal(5, true);  // asked for, though there is no room
  me._val_mood.AddVal(3, true);
  // The two changes of mood cancel out and show nothing, and neither does half a coin. That leaves
  // two numbers, side by side.
  me._val_mood.AddVal(-3, true);
  me._val_money.AddVal(0.5f, true);
  RunFrame();
  EXPECT_EQ(shown(), "-47 47 ");
  // A change that comes right after a number was shown has to wait: one frame later there is
  // nothing new, and within twelve more it appears in the middle.
  me._val_energy.AddVal(-1, true);
  RunFrame();
  EXPECT_EQ(shown(), "-47 47 ");
  for (int i = 0; i < 12; ++i) RunFrame();
  EXPECT_EQ(shown(), "-47 47 0 ");
}

TEST_F(PlayerStateTest, NewClothesTakeThePlaceOfOldOnes) {
  // Slot 6 holds the top, 7 the trousers, 8 the shoes, 10 the head and 11 the hair.
  EXPECT_EQ(Worn(), "shangyi_haijunlan@6 kuzi_qianlanse@7 bai_se_ban_xie@8 head_0@10 hair_1@11 ");
  const auto shirt = Get("tshirt_xiaomao", 5);
  // The old top goes into the very slot that the new one came from.
  EXPECT_TRUE(me.EquipThing(shirt, me.MainBeg(), 5));
  EXPECT_EQ(me.MainBeg()->GetItem(5)->itemId, "shangyi_haijunlan");

  // The dress sits in slot 6 but also clears slot 7, so both the shirt and the trousers return to
  // the bag: 1 + 1 = 2.
  EXPECT_TRUE(me.EquipThing(Get("hei_lian_yi_qun", 15), me.MainBeg(), 15));  // covers two parts
  EXPECT_EQ(Worn(), "hei_lian_yi_qun@6 bai_se_ban_xie@8 head_0@10 hair_1@11 ");
  EXPECT_EQ(me.MainBeg()->GetItemNumber("tshirt_xiaomao") + me.MainBeg()->GetItemNumber("kuzi_qianlanse"), 2);

  // Hair that is replaced disappears instead of going to the bag.
  EXPECT_TRUE(me.EquipThing(Get("hair_2")));
  EXPECT_EQ(me.MainBeg()->GetItemNumber("hair_1"), 0);
  EXPECT_FALSE(me.EquipThing(Get("bin_lang")));

  // This bypasses UnEquipThing, so the list of equipment has to follow changes made directly in
  // the bag of worn things.
  me.EquipBeg()->RemoveItem(6);  // a panel takes it out
  EXPECT_EQ(Worn(), "bai_se_ban_xie@8 head_0@10 hair_2@11 ");
  EXPECT_FALSE(me.GetEquipment(EquipType::YI_FU_));
  EXPECT_EQ(me.EquipmentList().size(), 3u);

  // The inventory records ids that were once owned, and taking the item out doesn't erase them.
  me.MainBeg()->RemoveItem(Get("cao_mao"));
  EXPECT_TRUE(Contains(me.inventory, "cao_mao")) << "the catalogue counts what was sold";
}

TEST_F(PlayerStateTest, WhatFindsNoPlaceLiesAtItsFeet) {
  // With the dress in slot 3 and the rest filled up, wearing it frees one slot for two replaced
  // garments. The top gets it, and the trousers end up on the ground as a pickup.
  const auto dress = Get("hei_lian_yi_qun", 3);
  while (me.MainBeg()->GetEmptyNum() > 0) Get("ji_ta");
  me.EquipThing(dress, me.MainBeg(), 3);
  EXPECT_EQ(me.MainBeg()->GetItem(3)->itemId, "shangyi_haijunlan");
  std::vector<std::string> dropped;
  for (const Ref<CoinItem>& pickup : World::instance().All<CoinItem>())
    dropped.push_back(pickup->BegItem()->itemId);
  EXPECT_EQ(dropped, std::vector<std::string>{"kuzi_qianlanse"});
}

// The necklace raises the energy limit from 100 to 115. The record is saved while it is worn, so a
// load that added the effect on top of the present one would go past 115. Taking it off must
// restore both limit and charm.
TEST_F(PlayerStateTest, EffectsOfClothesLastAsLongAsTheyAreWorn) {
  const int charm = me._thisMeili;
  me.EquipThing(Get("blue_coral_necklace"));
  EXPECT_FLOAT_EQ(me._val_energy.MaxVal(), 115);
  const Json dressed = me.ArchiveSave();
  me.ArchiveLoad(dressed);
  EXPECT_FLOAT_EQ(me._val_energy.MaxVal(), 115);
  me.UnEquipThing(me.GetEquipment(EquipType::NECKLACE_));
  EXPECT_FLOAT_EQ(me._val_energy.MaxVal(), 100);
  EXPECT_EQ(me._thisMeili, charm);
}

TEST_F(PlayerStateTest, TheChosenHomeStaysTheHome) {
  const Ref<Object> root = World::instance().Create("houses", BaseSceneManager::instance->Host());
  const Ref<Object> places = World::instance().Create("places");
  std::vector<Ref<HouseState>> houses;
  // The scene manager renews its view of the houses first, and only then does the player collect
  // its own again.
  const auto rebuild = [&] {
    BaseSceneManager::instance->ReInitSceneEntranceRouteAndHouse();
    me.ReGetHouse();
  };
  // Without a choice the highest grade wins, and the earlier house on a tie, so "b" comes before
  // "c". The house in "small_bird_scene" is passed over despite its grade of 9.
  for (const auto& [grade, place] : {std::pair(9, "small_bird_scene"), {2, "a"}, {3, "b"}, {3, "c"}}) {
    houses.push_back(World::instance().Create(place, root)->Add<HouseState>());
    houses.back()->_isLivingHouse = true;
    houses.back()->_val_grade = grade;
    houses.back()->_rootScene = places->Add<BaseScene>();
    houses.back()->_rootScene->SetSceneId(place);
    houses.back()->owningPlayer = me;
  }
  rebuild();
  EXPECT_EQ(me.FirstLivingHouse(), houses[2]);
  me.SetFirstLivingHouse(houses[1]);
  // Drops a house that comes before the chosen one. The choice must stay with the house and not
  // with its position in a list.
  houses[0]->owningPlayer = nullptr;
  rebuild();
  EXPECT_EQ(me.FirstLivingHouse(), houses[1]);
  EXPECT_EQ(me.ThisHomePos().scene_id, "a");
  // Once the chosen house is lost, the choice by grade applies again.
  houses[1]->owningPlayer = nullptr;
  rebuild();
  EXPECT_EQ(me.FirstLivingHouse(), houses[2]);
  // With no house left, the home falls back to a fixed spot in the main scene.
  root->DestroyNow();
  rebuild();
  EXPECT_FALSE(me.FirstLivingHouse());
  EXPECT_EQ(me.ThisHomePos(), ScenePosPair("scene_main", {6.12f, -2.677f, 0}));
}

TEST_F(PlayerStateTest, ARecordComesBackAsItWas) {
  me._val_money.SetThisVal(12345);
  me._val_energy.AddRatioChange("skill", {0.1f, 0, 0.2f});
  me.SetThisHairColor({0.25f, 0.5f, 0.75f, 1});
  // Takes whichever card the table lists first, so the table must not be empty.
  me.SetAllPlayeCard({std::make_shared<Card>(*CardConfig::GetKeys().begin())});
  me.EquipThing(Get("tshirt_xiaomao", 5), me.MainBeg(), 5);
  Get("dq_xiao_yan_dao_nan");
  me.MarkClothAsNew("hair_2");
  me.BuffMgr()->AddBuff(Buffs::CreateBuffById("bao_fu_wan", me));
  me.ArchiveLoad(me.ArchiveSave());  // what is put on anew has the present time
  const Json first = me.ArchiveSave();
  me.BuffMgr()->RemoveBuffHasTags({"bao_fu_wan"});
  // Going back to the plain record proves that loading also removes what isn't in it, here the
  // land that came with the deed in the bag.
  me.ArchiveLoad(saved);
  EXPECT_FALSE(me.CheckHasLand("xiao_yan_dao_nan"));
  me.ArchiveLoad(Json::Parse(first.Write()));
  // Compares written text, so the order of the entries counts as well as their values.
  EXPECT_EQ(me.ArchiveSave().Write(1), first.Write(1));
  EXPECT_EQ(me.EquipmentList().size(), 5u);
}

TEST_F(PlayerStateTest, WhatIsBrokenInARecordIsLeftOut) {
  // Each function spoils one part of a good record. Loading must get through without an exception
  // being logged and still take over the sound parts, such as the money next to a broken energy
  // entry.
  const std::function<void(Json&)> faults[] = {
      [](Json& json) { json = Json::MakeObject(); },
      [](Json& json) {
        json["hair_col"] = 999;
        json["skin_index"] = -5;
      },
      [](Json& json) { json["property"]["energy"] = "much"; },
      [](Json& json) { json["main_beg"] = 5; },
      [](Json& json) { json["equip_beg"]["all_items"].Items()[0]["item"]["item_id"] = "no_such_thing"; },
      [](Json& json) {
        json["card_list"].Push(Json::MakeObject({{"id", "no_such_card"}}));
      },
      [](Json& json) { json["vehicle_list"].Push("no_such_vehicle"); },
      [](Json& json) { json["world_pos"] = "home"; },
      [](Json& json) {
        json["book_runtime_dict"] = Json::Array{1, "x", nullptr};
      },
      [](Json& json) { json["first_living_house_idx"] = 2000000000; },
      [](Json& json) {
        json["style_mirror"] = Json::MakeObject({{"used", true}, {"bonus", 99}});
      }};
  for (const auto& spoil : faults) {
    Json broken = saved;
    spoil(broken);
    // A value that the record doesn't hold, so the check below fails if money was never loaded.
    me._val_money.SetThisVal(7);
    const Heard heard(LogLevel::Exception);
    me.ArchiveLoad(broken);
    // Trouble that only shows in the next frame is caught as well.
    RunFrame();
    EXPECT_TRUE(heard.lines.empty());
    EXPECT_FALSE(me.FirstLivingHouse());
    // The first fault empties the whole record, which leaves no saved money to compare with.
    if (broken.Has("property")) {
      EXPECT_EQ(me._val_money.ThisVal(), saved["property"]["money"]["this_val"].AsFloat());
    }
  }
}

TEST_F(PlayerStateTest, AMirrorsCharmLastsADay) {
  Json json = saved;
  // Both mirrors belong to day 5, but only this one has been used. Together the two entries give a
  // charm of 3.
  json["style_mirror"] = Json::MakeObject({{"day_key", 5}, {"used", true}, {"bonus", 5}});
  json["frost_ice_mirror"] = Json::MakeObject({{"day_key", 5}, {"used", false}, {"bonus", 2}});
  me._thisMeili = 0;
  me.ArchiveLoad(json);
  EXPECT_EQ(me._thisMeili, 3);
  EXPECT_TRUE(me.BuffMgr()->GetHasBuffHasTags("mei_li"));
  // Less than the 3 that the mirror gave, so taking it back on day 6 has to stop at 0 instead of
  // reaching -2. The buff goes with it.
  me._thisMeili = 1;
  me.SyncStyleMirrorChallengeState(6);
  EXPECT_EQ(me._thisMeili, 0);
  EXPECT_FALSE(me.BuffMgr()->GetHasBuffHasTags("mei_li"));
}

TEST_F(PlayerStateTest, ThePortraitWearsWhatThePlayerWears) {
  PlayerSightManager& portrait = *PlayerSightManager::instance;
  const auto ids = [&](std::vector<const char*> worn) {
    return std::all_of(worn.begin(), worn.end(),
                       [&](const char* id) { return bool(portrait.GetEquipMent(id)); });
  };
  me.EquipThing(Get("blue_coral_necklace"));
  EXPECT_TRUE(ids({"head_0", "hair_1", "shangyi_haijunlan", "blue_coral_necklace"}));
  // The portrait wears a copy, which must not add the necklace's 15 a second time.
  EXPECT_FLOAT_EQ(me._val_energy.MaxVal(), 115);  // once
  portrait.BeginHairStyleMode();
  EXPECT_FALSE(portrait.GetEquipMent(EquipType::TOU_FA));
  portrait.EquipItem("hair_2");
  // A second start while hair_2 is being tried on must not mistake it for the player's own hair,
  // as the end of the mode brings back hair_1.
  portrait.BeginHairStyleMode();
  portrait.EndHairStyleMode();
  EXPECT_TRUE(ids({"hair_1", "blue_coral_necklace"}));
  EXPECT_FALSE(portrait.GetEquipMent("hair_2"));
  me.UnEquipThing(me.GetEquipment(EquipType::NECKLACE_));
  EXPECT_FALSE(portrait.GetEquipMent("blue_coral_necklace"));
}

}  // namespace
}  // namespace seaside
