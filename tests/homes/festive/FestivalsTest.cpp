/*
 * Plays through the seasonal objects: lantern riddles, blessings, firecrackers and the mirror. The
 * tests act as the hero does, by selecting objects and pressing panel buttons, then let time run
 * and look at the bag or the messages. Where luck decides, the draws are queued with
 * Random::Expect before the action that uses them.
 */
#include "homes/festive/LanternRiddleArchiveManager.h"
#include "homes/festive/LanternRiddleConfigManager.h"
#include "homes/festive/NewYearObjects.h"
#include "homes/festive/SII_LanternRiddle.h"
#include "homes/festive/SeasonalObjects.h"
#include "homes/panels/FestivalPanels.h"
#include "support/HomeTest.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {

using FestivalsTest = HomeTest;

TEST(LanternText, IsReadInColumnsFromTheRight) {
  // The line break is dropped, leaving five characters in columns of three. The first column, 一二三,
  // stands at the right, and 四五 to its left is filled up with a wide space.
  EXPECT_EQ(SII_LanternRiddle::ToTraditionalVertical("一二\n三四五", 3), "四一\n五二\n　三");
  // A height of 0 falls back to eight rows.
  EXPECT_EQ(SII_LanternRiddle::ToTraditionalVertical("一", 0), "一\n　\n　\n　\n　\n　\n　\n　");
  EXPECT_EQ(SII_LanternRiddle::ToTraditionalVertical("", 3), "");
}

TEST_F(FestivalsTest, LanternsHaveRiddlesOfTheirOwnUntilTheNextFestival) {
  const auto lanterns = LanternRiddleConfigManager::GetAllLanterns();
  std::set<std::string> ids;
  for (const Ref<SII_LanternRiddle>& lantern : lanterns) ids.insert(lantern->RiddleId());
  ASSERT_GT(lanterns.size(), 1u);
  // A set drops duplicates, so equal sizes mean that no two lanterns share a riddle.
  EXPECT_EQ(ids.size(), lanterns.size());

  lanterns[0]->MarkSolved();
  const Json saved = LanternRiddleArchiveManager::ArchiveSave();
  // A refresh gives all lanterns new riddles and forgets what was solved. Loading must then bring
  // back the exact earlier state.
  EXPECT_EQ(LanternRiddleConfigManager::ForceRefreshAllLanternRiddles(), std::ssize(lanterns));
  EXPECT_FALSE(lanterns[0]->IsSolved());
  LanternRiddleArchiveManager::ArchiveLoad(saved);
  EXPECT_EQ(LanternRiddleArchiveManager::ArchiveSave(), saved);
}

TEST_F(FestivalsTest, TheRightItemSolvesARiddleOnce) {
  SII_LanternRiddle& lantern = *LanternRiddleConfigManager::GetAllLanterns().back();
  auto& panel = *UIManager::instance->GetPanel<LanternRiddlePanel>();
  // The answer has capitals and a trailing space, yet the item ye_zi must match it. The wrong item
  // before it leaves the riddle open.
  lantern.SetRiddleData({"", "什么", "", "Ye_Zi "});
  lantern.OnSceneInteractItemSelected(&Hero(), false);
  panel.Choose("wood");
  panel.TrySubmitAnswer();
  EXPECT_TRUE(IsTold("回答失败"));
  Run(0.2f);
  panel.Choose("ye_zi");
  Random::Expect({0, 0.8f, 0.5f});  // the bell, the envelopes, no treasure
  panel.TrySubmitAnswer();
  Run(0.3f);
  EXPECT_EQ(Holds("li_shi"), 2);
  EXPECT_FALSE(Hero().LockPlayerInput());
  lantern.OnSceneInteractItemSelected(&Hero(), false);
  EXPECT_TRUE(IsTold("该谜题已经答完了"));
}

TEST_F(FestivalsTest, FiveBlessingsBecomeATreasureWhenTheBellsHaveRung) {
  const Ref<SII_Wufu> found = Put<SII_Wufu>("wufu");
  found->SetThisIdx(0);
  // The second selection comes before the object is gone and must not give a second blessing.
  for (int time = 0; time < 2; ++time) found->OnSceneInteractItemSelected(&Hero(), false);
  EXPECT_EQ(Holds("wufu_de"), 1);
  for (const char* id : {"wufu_shan", "wufu_shou", "wufu_fu", "wufu_kang"}) PutInBag(id, 2);

  UIManager::instance->ShowPanel(UIPanelIndex::WufuPanel);
  const Ref<UIPanel> panel = UIManager::instance->GetPanel(UIPanelIndex::WufuPanel);
  GButton& exchange = *panel->Host().FindBelow("_btn_fubao")->Get<GButton>();
  exchange.onClick();
  // The treasure comes after the bells, not with the click.
  EXPECT_EQ(Holds("fu_bao"), 0);
  Run(3);
  EXPECT_GE(Holds("fu_bao"), 1);
  EXPECT_EQ(Holds("wufu_fu"), 1);
  // Each exchange takes one of every kind. There was a single wufu_de, so this one fails although
  // the others are left.
  exchange.onClick();
  EXPECT_TRUE(IsTold("五福不足，无法兑换福宝"));
  panel->Close();
}

TEST_F(FestivalsTest, AFirecrackerSetsOffItsNeighbourButNoneFarAway) {
  // The neighbour is 1 away from the lit one, the far one 6.
  const Ref<Firecrackers> lit = Put<Firecrackers>("bao_zhu", 8), near = Put<Firecrackers>("bao_zhu", 9),
                          far = Put<Firecrackers>("bao_zhu", 2);
  lit->OnSceneInteractItemSelected(&Hero(), false);
  Run(1.8f);
  // The spark needs a while: after 1.8 seconds the neighbour is still untouched, half a second
  // later it burns and can't be used.
  EXPECT_TRUE(near->CanInteracted(&Hero()));
  for (int frame = 0; frame < 30; ++frame) RunFrame();
  EXPECT_FALSE(near->CanInteracted(&Hero()));
  Run(7);
  EXPECT_FALSE(lit || near);
  EXPECT_TRUE(far->CanInteracted(&Hero()));
}

TEST_F(FestivalsTest, TheMirrorLendsCharmOnceADay) {
  SII_FrostIceMirror& mirror = *BaseSceneManager::instance->Host().GetBelow<SII_FrostIceMirror>();
  const int charm = Player()->_thisMeili;
  Random::Expect({0.8f});
  mirror.OnMirrorClicked();
  mirror.OnMirrorClicked();
  EXPECT_EQ(Player()->_thisMeili, charm + 2);
  // Passing tomorrow's key ends the loan without moving the clock.
  Player()->SyncFrostIceMirrorState(PlayerState::GetCurrentGameDayKey() + 1);
  EXPECT_EQ(Player()->_thisMeili, charm);
}

}  // namespace

}  // namespace seaside
