/*
 * Drives the bag widgets through the live UI: a paged grid, a plain item list, the quick bar, a
 * buff label and the lost-things warning. A test changes a bag or the player, then reads back
 * cells, texts or the chosen place. Bar, player and panels come from shared singletons, so a test
 * that changes the bag, its capacity or an open panel puts it back at its end.
 */
#include "characters/buffs/Buffs.h"
#include "engine/ui/Label.h"
#include "items/Giving.h"
#include "items/panels/BegItemCell.h"
#include "items/panels/BegUIPanel.h"
#include "items/panels/DownPropertyPanel.h"
#include "items/panels/LostItemBoxTooptipPanel.h"
#include "items/panels/SimpleBegCellUIBeg.h"
#include "support/ItemsTest.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/SimpleBegItemCell.h"

namespace seaside {
namespace {

class BegUIPanelTest : public ItemsTest {
 protected:
  static Ref<DownPropertyPanel> Bar() { return UIManager::instance->GetPanel<DownPropertyPanel>(); }
  // A letter for each cell that is seen: an item, an empty place, a lock.
  static std::string Cells(const BegUIPanel& grid) {
    // Inactive cells add no letter, so the length of the text also tells how many cells are seen.
    std::string text;
    for (const Ref<BegItemCell>& cell : grid.Cells())
      if (cell->IsActive()) text += cell->_isLock ? 'L' : cell->OwnBegItem() ? 'i' : '.';
    return text;
  }
};

TEST_F(BegUIPanelTest, AGridShowsABagPageByPage) {
  BegUIPanel& grid = *Bar()->BegUIPanel();  // eight cells
  // Page numbers wrap. 16 places and 9 locks make 25 cells, so page 2 is cells 16 to 23, all
  // locked; without locks there are two pages and page 2 is page 0 again, with the wood in place
  // 1. Page -1 of 11 + 2 cells is the last, cells 8 to 12.
  const struct {
    int capacity, locked, page;
    const char* cells;
  } cases[] = {{16, 9, 2, "LLLLLLLL"}, {16, 0, 2, ".i......"}, {11, 2, -1, "...LL"}, {3, 0, 1, ".i."}};
  for (const auto& test : cases) {
    grid.SetBeg(std::make_shared<TBeg>(nullptr, "", test.capacity, test.locked));
    grid.Beg()->AddItem(NewStack("wood"), 1);
    grid.SetThisPage(test.page);
    EXPECT_EQ(Cells(grid), test.cells);
  }
  grid.SetBeg(std::make_shared<TBeg>(nullptr, "", 24, 0));
  PointerEvent event;
  // Wheel movement adds up: the first -0.5 turns nothing, the second completes a step and turns
  // one page forward.
  for (const auto& [wheel, page] : {std::pair(-0.5f, 0), {-0.5f, 1}, {-1.f, 2}, {1.f, 1}}) {
    event.wheel = wheel;
    grid.OnScroll(event);
    EXPECT_EQ(grid.ThisPage(), page);
  }
  grid.SetBeg(std::make_shared<TBeg>(nullptr, "", 3, 0));
  grid.Beg()->AddItem(NewStack("wood"), 1);
  grid.begItemRuleFunc = [](const TBeg::Item& item) { return item->itemId == "wood"; };
  grid.Beg()->AddItem(NewStack("tie"));
  grid.UpdateCellItems();
  EXPECT_EQ(Cells(grid), "i");
  // The cell keeps the wood's place in the bag, 1, although it is now the first cell shown.
  EXPECT_EQ(grid.Cells()[0]->BIPair()->_index, 1);
  grid.SetBeg(Player()->MainBeg());
}

TEST_F(BegUIPanelTest, APlainListMarksAndSelects) {
  ResourceManager& resources = TotalGameManager::instance->RscMgr();
  const Ref<Object> root = Put<SceneItem>("mu_yi_zi")->Host();
  std::vector<Ref<SimpleBegItemCell>> cells;
  for (int i = 0; i < 3; ++i)
    cells.push_back(resources.InstanceObj("SimpleBegItemCell", root)->Get<SimpleBegItemCell>());
  const Ref<SimpleBegCellUIBeg> list = root->Add<SimpleBegCellUIBeg>();
  list->Init();
  // Here the rule marks what it matches instead of keeping it: the wood cannot be chosen, the tie
  // can, and the third cell has no item and is hidden.
  list->SetBegItemList({NewStack("wood"), NewStack("tie")},
                       [](const TBeg::Item& item) { return item->itemId == "wood"; });
  cells[1]->onPointerDown();
  EXPECT_TRUE(cells[0]->IsCant() && !cells[0]->IsSelected());
  EXPECT_TRUE(!cells[1]->IsCant() && cells[1]->IsSelected());
  EXPECT_FALSE(cells[2]->IsActive());
}

TEST_F(BegUIPanelTest, TheQuickBarReachesEveryPlace) {
  TBeg& bag = *Player()->MainBeg();
  bag.SetCapacity(20);
  bag.UseBegItem(14);
  EXPECT_EQ(Bar()->ThisPage(), 1);
  // The arrow goes eight places on in the same column: 14 would reach 22, so it stops at the last
  // place, 19; that column begins at 3 on the first page, then comes 11.
  for (const int next : {19, 3, 11}) {
    Press("_btn_begpanel_arrow");
    EXPECT_EQ(bag.ThisUseItemIndex(), next);
  }
  bag.SetCapacity(16);
}

TEST_F(BegUIPanelTest, ABuffTellsHowLongItLasts) {
  const Ref<BuffText> icon = Bar()->Host().GetBelow<BuffText>(Inactive::Include);
  // 90061 seconds are 86400 + 3600 + 60 + 1; the odd second is not shown.
  icon->SetPBuff(Buffs::CreateBaofuWan(Player(), 90061));
  EXPECT_EQ(icon->Info().second_title, "1天1小时1分");
}

TEST_F(BegUIPanelTest, TheWarningLeadsToTheLostThingsAndGoesWithThem) {
  IngameTownActivityManager& town = InGameManager::instance->IngameTownActivityMgr();
  // 180 things are 60% of 300 places. Taking two leaves 178, about 59%, and the warning closes.
  for (int i = 0; i < 180; ++i) town.LostItemBeg()->AddItem(NewStack(i == 2 ? "tie" : "wood"), -1, false);
  town.UpdateLostItemBoxTooltipPanel();
  EXPECT_EQ(UIManager::instance->GetPanel<LostItemBoxTooptipPanel>()->txt_desc->Text(),
            "<color=orange>失物招领箱占用60% - 请尽快清理</color>");
  Press("btn_panel");
  World::instance().Find("lost_2", Inactive::Skip)->Get<GButton>()->onClick();
  Press("btn_buy");
  Press("btn_buy");
  EXPECT_TRUE(Holds("tie") == 1 && Holds("wood") == 1);
  EXPECT_NE(UIManager::instance->GetPanelStatus(UIPanelIndex::LostItemBoxTooptipPanel), UIPanelStatus::OPEN);
  UIManager::instance->HidePanel(UIPanelIndex::GetBackItemPanel);
}

}  // namespace
}  // namespace seaside
