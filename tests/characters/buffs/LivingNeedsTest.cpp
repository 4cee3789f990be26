/*
 * Checks what time does to the player's needs, how fullness, energy, mood, blood and breath
 * change, and which moods follow from them. The fixture sets the five values to 50, and Live()
 * calls the life tick directly with a chosen number of seconds, so no clock has to run. Live(0)
 * passes no time and only has the states worked out anew from values a test has just written.
 */
#include "characters/DeadManager.h"
#include "characters/Pawn.h"
#include "characters/buffs/Buffs.h"
#include "characters/buffs/LivingNeeds.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/equipment/EquipOxygenTank.h"
#include "core/time/DurationEffectManager.h"
#include "support/TownTest.h"

namespace seaside {
namespace {

class LivingNeedsTest : public TownTest {
 protected:
  LivingNeedsTest() : body(*Player()->Controller()->OwnerPawn()) {
    for (ManProperty* value : Values()) value->SetThisVal(50);
    Player()->_thisMeili = 0;
    Player()->SetIsInAsphyxia(false);
  }
  ~LivingNeedsTest() override {
    body.SetIsHeadInWater(false);
    Player()->SetIsInPlusRun(false);
    Buffs().RemoveBuffHasTags({"bi_shui_wan"});
  }
  // The order counts: the expected results of the quarter-hour test are matched to it by index.
  static std::vector<ManProperty*> Values() {
    PlayerState& player = *Player();
    return {&player._val_full, &player._val_energy, &player._val_mood, &player._val_blood, &player._val_lung};
  }
  static PawnBuffManager& Buffs() { return *Player()->BuffMgr(); }
  static void Live(int seconds = 60) {
    const auto life = PawnBuff::CreateBuff(Player(), PawnBuff::kForever);
    LivingNeeds::base_life_tick(*life, seconds);
  }
  Pawn& body;
};

TEST_F(LivingNeedsTest, AQuarterOfAnHourCostsWhatOneDoes) {
  // In fifteen minutes rest costs 0.5 fullness, or 2 an hour; a sprint costs 1.75, and 12.5 energy
  // and all the breath as well. The pill holds the breath where it is, so at 50 no blood is lost,
  // but at 0 the blood still falls from 100 to 25, which is 5 a minute.
  const struct {
    bool isUnderWater, sprints, hasPill;
    float lung;
    std::vector<float> after;  // full, energy, mood, blood, lung
  } cases[] = {{false, false, false, 50, {49.5f, 50, 50, 100, 100}},
               {false, true, false, 50, {48.25f, 37.5f, 50, 100, 0}},
               {true, false, false, 50, {49.5f, 50, 50, 70, 0}},
               {true, false, true, 50, {49.5f, 50, 50, 100, 50}},
               {true, false, true, 0, {49.5f, 50, 50, 25, 0}}};
  for (const auto& test : cases) {
    for (ManProperty* value : Values()) value->SetThisVal(50);
    Player()->_val_blood.SetThisVal(100);
    Player()->_val_lung.SetThisVal(test.lung);
    body.SetIsHeadInWater(test.isUnderWater);
    Player()->SetIsInPlusRun(test.sprints);
    // The rows with the pill come last, since it is not taken off before the fixture is destroyed.
    if (test.hasPill) Buffs().AddBuff(Buffs::CreateBuffById("bi_shui_wan", Player()));
    for (int minute = 0; minute < 15; ++minute) Live();
    for (size_t i = 0; i < test.after.size(); ++i)
      EXPECT_NEAR(Values()[i]->ThisVal(), test.after[i], 0.01) << &test - cases << " " << i;
  }
}

TEST_F(LivingNeedsTest, MoodSinksToTheMiddle) {
  Player()->_val_mood.SetThisVal(51);
  for (int minute = 0; minute < 60; ++minute) Live();
  EXPECT_NEAR(Player()->_val_mood.ThisVal(), 50, 0.17);
}

TEST_F(LivingNeedsTest, WhoIsOutOfBreathNeedsSomeOfItBack) {
  // The state begins at 0 and holds through 19.9 until 20 is reached, so a breath of 1 is harmless
  // on the way down and the state does not flicker near zero.
  const std::pair<float, bool> steps[] = {{1, false}, {0, true}, {19.9f, true}, {20, false}, {1, false}};
  for (const auto& [lung, isOut] : steps) {
    Player()->_val_lung.SetThisVal(lung);
    Live(0);
    EXPECT_EQ(Player()->IsInAsphyxia(), isOut) << lung;
  }
}

TEST_F(LivingNeedsTest, MoodsComeAndGoWithTheValues) {
  const struct {
    float full, mood, blood;
    int charm;
    const char* moods;
  } cases[] = {{21.5f, 50, 50, 0, ""},
               {20.9f, 20.9f, 10.9f, 3, "ji_chang_lu_lu ya_yi shang_hen_lei_lei mei_li "},
               {20.9f, 20.9f, 10.9f, -1, "ji_chang_lu_lu ya_yi shang_hen_lei_lei mei_li "},
               {90.1f, 80.2f, 50, 0, "du_zi_chen kai_xin "},
               {89.9f, 79.9f, 50, 0, ""}};
  for (const auto& test : cases) {
    Player()->_val_full.SetThisVal(test.full);
    Player()->_val_mood.SetThisVal(test.mood);
    Player()->_val_blood.SetThisVal(test.blood);
    Player()->_thisMeili = test.charm;
    Live(0);
    Live(0);
    std::string moods;
    for (const char* id : {"ji_chang_lu_lu", "du_zi_chen", "ya_yi", "kai_xin", "shang_hen_lei_lei", "mei_li"})
      if (!Buffs().GetBuffHasTags({id}).empty()) moods += id + std::string(" ");
    EXPECT_EQ(moods, test.moods);
    EXPECT_LE(Buffs().GetBuffHasTags({"mei_li"}).size(), 1u);
  }
}

TEST_F(LivingNeedsTest, NeedsStandStillWhileHoursFlyByOrThePlayerLiesFainted) {
  DurationEffectManager& skip = InGameManager::instance->DurationEffectMgr();
  DeadManager& faint = InGameManager::instance->DeadMgr();
  // Awake and on its feet, the body would lose about 2 fullness in this hour.
  skip.SetIsInWork(true);
  Live(3600);
  skip.SetIsInWork(false);
  faint._isInDead = true;
  Live(3600);
  faint._isInDead = false;
  EXPECT_EQ(Player()->_val_full.ThisVal(), 50);
}

TEST_F(LivingNeedsTest, FoodGivesItsGainsBitByBit) {
  const auto food = Buffs::CreateEatBuff(Player(), 120, [] {
    OrderedMap<std::string, float> gains;
    gains.Set("baoshi", 30);
    gains.Set("blood", -10);
    gains.Set("other", 5);
    return gains;
  }());
  // 60 of 120 seconds bring half of each gain: 15 of the 30 fullness and -5 of the -10 blood.
  food->func_tick(*food, 60);
  EXPECT_FLOAT_EQ(Player()->_val_full.ThisVal(), 65);
  EXPECT_FLOAT_EQ(Player()->_val_blood.ThisVal(), 45);
}

}  // namespace
}  // namespace seaside
