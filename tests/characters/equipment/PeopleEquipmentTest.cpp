/*
 * Checks what clothing and gear do to the one who wears them. The first fixture builds a bare
 * person out of templates and calls OnEquip() and OnUnEquip() directly; the second plays the whole
 * game and goes through EquipThing() and UnEquipThing(). Where values change, the tests measure,
 * put the piece on, measure again, take it off and expect the first value back. They also cover
 * the bones a mesh needs, the oxygen a tank shares with its item, and the arm that sleeves hide.
 */
#include "characters/Pawn.h"
#include "characters/equipment/EquipOxygenTank.h"
#include "characters/state/PlayerState.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "engine/animation/SkinnedMesh.h"
#include "engine/assets/Templates.h"
#include "engine/base/Log.h"
#include "engine/draw/Picture.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"
#include "items/bags/BegItem.h"
#include "minigames/CardFightSystem.h"
#include "support/PlayedGame.h"
#include "tables/ItemConfig.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

// A townsperson who wears nothing yet.
struct PeopleEquipmentTest : testing::Test {
  PeopleEquipmentTest() {
    listener = Log::OnEntry().Add(Owner(), [this](const LogEntry& entry) { logged += entry.message + "\n"; });
    body = templates.Create("person", person->Host());
  }
  // The listener holds a pointer to the fixture, so it has to go before the members do.
  ~PeopleEquipmentTest() override { Log::OnEntry().Remove(listener); }
  Ref<PeopleEquipment> Make(const char* id) {
    return templates.Create(id, body->Child("base_sprites"))->Get<PeopleEquipment>();
  }

  int listener;
  std::string logged;
  // Members are made in this order, and person calls world while it is being made, so world must
  // stand above it. The body waits for the constructor, when templates exists too.
  World world;
  Time time;
  Pictures pictures;
  Templates templates;
  const Ref<PlayerState> person = world.Create("someone")->Add<PlayerState>();
  Ref<Object> body;
};

TEST_F(PeopleEquipmentTest, ChangesItsWearerForAsLongAsItIsReallyWorn) {
  // Starts from 50 at each reading, because the work itself uses energy up. A change of 2 means
  // that the same job of 10 costs 2 less with the gloves on.
  const auto leftAfterWork = [&] {
    person->_val_energy.SetThisVal(50);
    person->ConsumeToolProperty(person->_val_energy, 10);
    return person->_val_energy.ThisVal();
  };
  const struct {
    const char* id;
    std::function<float()> value;
    float change;
  } cases[] = {
      {"gong_di_shou_tao", leftAfterWork, 2},
      {"maryjane_pink", [&] { return static_cast<float>(person->_thisMeili); }, 1},
      {"torv_vest_red", [&] { return static_cast<float>(person->_thisMeili); }, 1},
      {"torv_vest_red", [&] { return person->_deleteAttackRatio; }, 0.15f},
      {"fuluo_grown", [&] { return person->_deleteAttackRatio; }, 0.3f},
      {"lan_gong_di_mao", [&] { return person->_deleteAttackRatio; }, 0.2f},
      {"fuluo_boots", [&] { return person->_tempAddSpeedRatio; }, 0.1f},
      {"warrior_helmet_red", [&] { return person->_ratio_jiche_maxspeed; }, 0.25f},
      {"blue_coral_necklace", [&] { return person->_val_energy.MaxVal(); }, 15},
      {"purple_coral_necklace", [&] { return person->_val_blood.MaxVal(); }, 20},
      {"red_coral_necklace", [&] { return person->_val_blood.addValRatio(); }, 0.2f},
      {"yellow_coral_necklace", [&] { return person->_val_energy.addValRatio(); }, 0.08f},
  };
  person->_val_energy.SetMaxVal(100);
  person->_val_blood.SetMaxVal(100);
  for (const auto& [id, value, change] : cases) {
    const float before = value();
    const Ref<PeopleEquipment> piece = Make(id);
    // The last argument says whether the piece is really worn. With false nothing may change, and
    // the OnUnEquip() after it must not take off what was not added, or the difference measured
    // next would come out too small.
    piece->OnEquip(body->Child("root"), nullptr, false);
    EXPECT_EQ(value(), before) << id;
    piece->OnUnEquip();
    piece->OnEquip(body->Child("root"), nullptr, true);
    EXPECT_NEAR(value() - before, change, 0.0001f) << id;
    piece->OnUnEquip();
    EXPECT_NEAR(value(), before, 0.0001f) << id;
    EXPECT_FALSE(piece->OwnerPawn());
  }
  // Silence also means that the pieces found their bones, since a failure is logged.
  EXPECT_EQ(logged, "");
}

TEST_F(PeopleEquipmentTest, WhatFindsNoBonesStaysAsItWasAndTheRestFits) {
  // Builds a piece of the given type with three meshes. The one named tail does not get its bones,
  // so it keeps none and logs once, while the other two are fitted. The result is the sorting
  // order of the left mesh, which depends on the type.
  const auto build = [&](const std::string& type) {
    const Ref<Object> piece =
        templates.Build(Json::Parse(R"({"name": "piece", "PeopleEquipment": {"_equipTypeList": [")" + type +
                                    R"("]}, "children": [
            {"name": "left", "SkinnedMesh": {"bones": ["shin_left", "foot_left"], "sortingOrder": 5}},
            {"name": "tail", "SkinnedMesh": {"bones": ["hip", "tail"]}},
            {"name": "right", "SkinnedMesh": {"bones": ["foot_right"], "sortingOrder": 5}}]})"),
                        nullptr, "test");
    // Cleared after the build, so that only what OnEquip() logs is compared.
    logged.clear();
    piece->Get<PeopleEquipment>()->OnEquip(body->Child("root"), nullptr, true);
    EXPECT_EQ(logged, "骨骼寻找失败\n");
    EXPECT_EQ(piece->Child("left")->Get<SkinnedMesh>()->Bones().size(), 2u);
    EXPECT_TRUE(piece->Child("tail")->Get<SkinnedMesh>()->Bones().empty());
    EXPECT_EQ(piece->Child("right")->Get<SkinnedMesh>()->SortingOrder(), 5);
    return piece->Child("left")->Get<SkinnedMesh>()->SortingOrder();
  };
  EXPECT_EQ(build("XIE_ZI_"), -1);  // the far shoe goes behind the leg
  EXPECT_EQ(build("WA_ZI"), 5);
}

TEST_F(PeopleEquipmentTest, ATankBreathesFromItsItem) {
  ItemConfig::Init();
  const auto item = std::make_shared<BegItem>("pu_tong_yang_qi_guan");
  item->_allEquipAddList = {std::make_shared<EquipAdd>("equip_tank_add_oxgen", 200.f),
                            std::make_shared<EquipAdd>("shine", 50.f)};
  // More than the tank takes: putting it on cuts the amount to 5000 and writes that back to the
  // item at once.
  item->_lastOxgenVal = 9000;
  const Ref<PeopleEquipment> piece = Make("pu_tong_yang_qi_guan");
  const Ref<EquipOxygenTank> tank = piece->Host().Get<EquipOxygenTank>();
  ASSERT_TRUE(tank);
  tank->OnEquip(body->Child("root"), item, false);
  EXPECT_EQ(tank->_val_oxgen.ThisVal(), 5000);
  EXPECT_EQ(item->_lastOxgenVal, 5000);
  // Taking the tank off hands the amount to the item in whole units, so 1234.5 becomes 1234.
  tank->_val_oxgen.SetThisVal(1234.5f);
  tank->OnUnEquip();
  EXPECT_EQ(item->_lastOxgenVal, 1234);
}

// Some gear changes the player's body and negotiations.
using PlayerEquipmentTest = PlayedGame;

TEST_F(PlayerEquipmentTest, MakesThePlayerDiveAndSpeakBetter) {
  int outfits = 0;
  MessageDispatcher& bus = InGameManager::instance->MsgDispatcher();
  bus.AddListener(
      MESSAGE_TYPE::EQUIP_UPDATE, [&](const AH_Message&) { ++outfits; }, "test", Owner());
  CardFightSystem::instance->CreateNewFight(PawnManager::instance->GetPlayerByPeopleNameId("fu_meng"), "", 0,
                                            nullptr);
  CardPlayer* side = &CardFightSystem::instance->PlayerMe();
  PlayerState& player = *Player();

  // Announces the beginning of a fight at each reading, since the rounds of the buff are given
  // then, and reads them after the three ratios.
  const auto look = [&] {
    bus.SendMessage(AH_Message(MESSAGE_TYPE::ON_CARD_FIGHT_BEGIN));
    return std::vector<float>{Man()._waterSpeedRatio, Man()._oxgenUseSpeedRatio, Man()._beAttackInWaterRatio,
                              static_cast<float>(side->BuffRounds("bian_cai_wu_ai"))};
  };
  constexpr const char* kGear[] = {"flippers", "wetsuit", "yi_xi_de_dou_li"};
  PlayerState& partner = *PawnManager::instance->GetPlayerByPeopleNameId("a_qiang");
  const std::vector<float> before = look();
  // Somebody else in the same gear must leave the player's values alone, both now and when he
  // takes it off below while the player still wears his.
  for (const char* id : kGear) partner.EquipThing(std::make_shared<BegItem>(id));
  EXPECT_EQ(look(), before);
  for (const char* id : kGear) player.EquipThing(std::make_shared<BegItem>(id));
  for (const char* id : kGear) partner.UnEquipThing(partner.GetEquipment(std::string_view(id)));
  EXPECT_GE(outfits, 3);
  const std::vector<float> worn = look();
  const float changes[] = {0.3f, -0.3f, -0.3f, 4};
  for (size_t i = 0; i < worn.size(); ++i) EXPECT_NEAR(worn[i] - before[i], changes[i], 0.0001f) << i;
  for (const char* id : kGear) player.UnEquipThing(player.GetEquipment(std::string_view(id)));
  // The 4 rounds outlast the gear that gave them, so they are taken off by hand before the
  // comparison.
  side->AddBuff("bian_cai_wu_ai", -4);
  EXPECT_EQ(look(), before);
}

// Long sleeves hide the arms below them, but not when they hang beside the bath.
TEST_F(PlayerEquipmentTest, TheBodyIsWholeWithoutItsClothes) {
  const Ref<SkinnedMesh> arm = Man().TBody()->Child("base_sprites/arm_right")->Get<SkinnedMesh>();
  // Lets some time pass first, so that a change of clothes can reach the arm.
  const auto isSeen = [&] {
    Run(0.04f);
    return arm->IsEnabled();
  };
  Player()->EquipThing(std::make_shared<BegItem>("hong_tang_zhuang"));
  EXPECT_FALSE(isSeen());
  // These four show that hiding switches off every piece worn, not just the one with the sleeves.
  constexpr const char* kTakenOff[] = {"hong_wei_qun", "gong_di_shou_tao", "bai_se_duan_wa", "hu_xi_qi_hei"};
  for (const char* id : kTakenOff) Player()->EquipThing(std::make_shared<BegItem>(id));
  Player()->TempHideCloth();
  EXPECT_TRUE(isSeen());
  for (const char* id : kTakenOff)
    EXPECT_FALSE(Player()->GetEquipment(std::string_view(id))->Host().IsActive()) << id;
  Player()->TempShowCloth();
  EXPECT_FALSE(isSeen());
  // Only the garment goes; the other four stay on and must not hide the arm.
  Player()->UnEquipThing(Player()->GetEquipment(EquipType::YI_FU_));
  EXPECT_TRUE(isSeen());
}

}  // namespace
}  // namespace seaside
