/*
 * Covers making items, breaking them down, learning plans, and improving tools with scrolls.
 * Making goes through the plan manager directly, while breaking down and hammering are driven by
 * pressing buttons on their panels. Refusals are recognized by the message told or by what stays
 * unspent. Scroll odds are tested with fixed rolls, but the hammering test leaves the number of
 * blows to chance and checks its range.
 */
#include "core/GameDataManager.h"
#include "items/ItemMakeConfigManager.h"
#include "items/panels/HammerPanel.h"
#include "support/ItemsTest.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIPanelIndex.h"

namespace seaside {
namespace {

class WorkDeskTest : public ItemsTest {
 protected:
  static ItemMakeConfigManager& Plans() {
    return TotalGameManager::instance->GameDataMgr().ItemMakeConfigMgr();
  }
};

TEST_F(WorkDeskTest, MakingTakesSkillEnergyAndMaterials) {
  // Each row stops at a different check, which also shows their order. The first has neither skill
  // nor energy and is told of the skill. The second has 14 energy where three shi_liao cost 15,
  // and is told of that although stones are short too. The third has energy enough but 8 stones,
  // and 9 are needed.
  const struct {
    const char* id;
    float energy;
    const char* refusal;
  } cases[] = {
      {"hard_wood", 0, "制造技能等级不足"}, {"shi_liao", 14, "精力不足"}, {"shi_liao", 100, "所需材料不足"}};
  PutInBag("shi_tou", 8);
  for (const auto& test : cases) {
    Player()->_val_energy.SetThisVal(test.energy);
    EXPECT_FALSE(Plans().MakeItem(test.id, 3));
    EXPECT_TRUE(IsTold(test.refusal)) << test.refusal;
  }
  EXPECT_FALSE(Plans().MakeItem("shi_liao", 0));

  // Brings the stones to 10; three shi_liao at 3 stones each leave 1, and the energy falls from 50
  // to 35.
  PutInBag("shi_tou", 2);
  Player()->_val_energy.SetThisVal(50);
  ASSERT_TRUE(Plans().MakeItem("shi_liao", 3));
  EXPECT_EQ(Player()->_val_energy.ThisValInt(), 35);
  // Materials and energy go at once, but the product arrives only when the work ends, and input
  // stays locked until then.
  EXPECT_TRUE(Hero().LockPlayerInput() && Holds("shi_tou") == 1 && Holds("shi_liao") == 0);
  Run(1.7f);
  EXPECT_TRUE(!Hero().LockPlayerInput() && Holds("shi_liao") == 3);
}

TEST_F(WorkDeskTest, BreakingDownTakesOneUnitAndTheFee) {
  PutInBag("shi_liao", 4);
  Player()->_val_money.SetThisVal(100);
  const auto confirm = [] {
    Press("btn_make");
    Press("btn_confirm");
  };
  CommonUIUtils::ShowBreakDownItemPanel(30);
  Press("btn_selectItem");
  Press("_begpanel/_root/cell_0");
  // One short of the 20 that breaking down needs, so the fee of 30 must not be taken.
  Player()->_val_energy.SetThisVal(19);
  confirm();
  EXPECT_EQ(Player()->_val_money.ThisValInt(), 100);
  Player()->_val_energy.SetThisVal(20);
  // The refusal left the item selected, so confirming again is enough.
  confirm();
  Run(1.7f);
  EXPECT_EQ(Player()->_val_money.ThisValInt(), 70);
  EXPECT_EQ(Holds("shi_liao"), 3);
  // One unit gives back 1 or 2 stones, fewer than the 3 it takes to make.
  EXPECT_TRUE(Holds("shi_tou") == 1 || Holds("shi_tou") == 2);
}

TEST_F(WorkDeskTest, WhatWasLearnedIsSavedAndStaysInItsGame) {
  const size_t known = Plans().GetMakeInfoList().size();
  Plans().AddPlayerLearnItem("san_cha_ji");
  Json saved = Plans().ArchiveSave();
  // An id without a plan may stand in a save; loading has to skip it and still keep the others.
  saved["learned_items"].Push("no_such_thing");
  // A new game forgets what was learned, so the count falls back before the save is loaded.
  Plans().OnGameStart();
  EXPECT_EQ(Plans().GetMakeInfoList().size(), known);
  Plans().ArchiveLoad(saved);
  ASSERT_EQ(Plans().GetMakeInfoList().size(), known + 1);
  EXPECT_EQ(Plans().GetMakeInfoList().back()->_id, "san_cha_ji");
}

TEST_F(WorkDeskTest, AScrollActsByItsKindAndItsLuck) {
  // A roll below the scroll's chance succeeds: 0.69 works and 0.71 fails for scroll_fix, 0.59
  // works and 0.61 fails for the advanced ones. A failed roll spends the scroll but keeps the
  // upgrade. Mending needs no upgrade left, the others do. The last two rows are refused outright,
  // so the scroll is kept.
  const struct {
    const char* scroll;
    int upgrades;
    float luck;
    bool isSpent;
    int gained, upgradesAfter;
    bool isRepaired;
  } cases[] = {{"scroll_fix", 0, 0.69f, true, 0, 0, true},
               {"scroll_fix", 2, 0.71f, true, 0, 2, false},
               {"scroll_power_advance", 2, 0.59f, true, 3, 1, false},
               {"scroll_beatback_advance", 2, 0.59f, true, 5, 1, false},
               {"scroll_handy_medium", 1, 0.69f, true, 2, 0, false},
               {"scroll_power_advance", 2, 0.61f, true, 0, 2, false},
               {"scroll_power_advance", 0, 0, false, 0, 0, false},
               {"scroll_secret_normal", 2, 0, false, 0, 2, false}};
  for (const auto& test : cases) {
    SCOPED_TRACE(test.scroll);
    BegItem axe("fu_tou");
    const BegItem scroll(test.scroll);
    // Starting from zero, the sum of the three equals what the scroll added, whichever of them it
    // raised.
    axe._power = axe._beatBack = axe._handy = 0;
    axe._lastDurability = 1;
    axe._lastUpgrade = test.upgrades;
    // A roll is set only where one will be drawn, as a refused scroll draws none.
    if (test.isSpent) Random::Expect({test.luck});
    EXPECT_EQ(HammerPanel::Temper(axe, scroll), test.isSpent);
    EXPECT_EQ(axe._power + axe._beatBack + axe._handy, test.gained);
    EXPECT_EQ(axe._lastUpgrade, test.upgradesAfter);
    EXPECT_EQ(axe._lastDurability == axe._durability, test.isRepaired);
  }
  // An undamaged tool has nothing to mend, so the scroll is not used.
  BegItem whole("fu_tou");
  EXPECT_FALSE(HammerPanel::Temper(whole, BegItem("scroll_fix")));
}

TEST_F(WorkDeskTest, FourToTenBlowsUseTheScrollUp) {
  PutInBag("fu_tou");
  PutInBag("scroll_fix");
  // Worn down first, because scroll_fix is refused on a whole tool.
  Player()->MainBeg()->GetFirstItem()->_lastDurability = 1;
  const auto anvil = UIManager::instance->GetPanel<HammerPanel>();
  const auto begin = [] {
    UIManager::instance->ShowPanel(UIPanelIndex::HammerPanel);
    Press("btn_item_left");
    Press("_begpanel/_root/cell_1");  // a scroll is no tool
    Press("_begpanel/_root/cell_0");
    Press("btn_item_right");
    Press("_begpanel/_root/cell_1");
  };
  begin();
  int blows = 0;
  // The right side empties once the scroll is used up. The limit of 12 ends the loop if that never
  // happens.
  for (; anvil->ItemRight() && blows < 12; ++blows) {
    Press("_btn_hammer");
    Press("_btn_hammer");  // too soon
    Run(1.4f);
    // Only after the first blow is the panel closed and both items chosen again; the blows still
    // have to end within ten.
    if (blows > 0) continue;
    anvil->Close();  // the work can go on later
    begin();
  }
  EXPECT_TRUE(blows >= 4 && blows <= 10) << blows;
  anvil->Close();
  // Closing hands the tool back to the bag, while the scroll is gone.
  EXPECT_TRUE(Holds("fu_tou") == 1 && Holds("scroll_fix") == 0);
}

}  // namespace
}  // namespace seaside
