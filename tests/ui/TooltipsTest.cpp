/*
 * Shows tooltips in a running town and checks what the player would read. Helpers find a window
 * below the FloatWindowPanel and flatten an item's tooltip into one string: description lines
 * joined by bars, then the contents of the property cells that are switched on. One test drives
 * two long-press buttons that share a window, the other puts items with chosen fields into the
 * item window and compares how that string begins and ends.
 */
#include "TownTest.h"
#include "core/GText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "items/BegItem.h"
#include "ui/FloatWindowPanel.h"
#include "ui/GButton.h"
#include "ui/ItemFloatWindow.h"
#include "ui/ItemPropertyCell.h"
#include "ui/UIManager.h"

namespace seaside {
namespace {

// What the player reads about things.
struct TooltipsTest : TownTest {
  static Ref<Object> Window(const char* name) {
    return UIManager::instance->GetPanel("FloatWindowPanel")->Host().FindBelow(name);
  }
  static std::string Text(const Ref<Object>& object) { return object->Get<Label>()->Text(); }
  // The lines of the tooltip, without their tags.
  static std::string About(const std::shared_ptr<BegItem>& item) {
    Window("_window_item")->Get<ItemFloatWindow>()->SetBItem(item);
    std::string text;
    bool isTag = false;
    for (const char c : Text(Window("txt_desc"))) {
      // The opening bracket is noticed before the append and the closing one after it, so both are
      // dropped together with what stands between them.
      if (c == '<') isTag = true;
      if (!isTag) text += c == '\n' ? '|' : c;
      if (c == '>') isTag = false;
    }
    // Inactive cells are searched too and then judged by their own flag, so the result does not
    // depend on whether the window above them is open.
    for (const Ref<ItemPropertyCell>& cell :
         Window("_window_item")->AllBelow<ItemPropertyCell>(Inactive::Include))
      if (cell->Host().IsActiveSelf()) {
        for (const Object* icon : cell->Host().Children())
          if (icon->IsActiveSelf())
            text += " " + (icon->Get<Label>() ? icon->Get<Label>()->Text() : icon->Name());
      }
    return text;
  }
};

TEST_F(TooltipsTest, OnlyWhoeverShowedTheTooltipLastHidesIt) {
  const Ref<Object> panel = UIManager::instance->GetPanel("MapPanel")->Host();
  UIManager::instance->ShowPanel("MapPanel");
  const auto add = [&](float x) {
    const Ref<GButton> button = World::instance().Create("button", panel)->Add<GButton>();
    button->Host().SetPosition(Vec2(x, 0));
    FloatWindowPanel::InitButtonOnEnterShowInfo(button, [x] {
      return FloatInfo{x < 0 ? "left" : "right", "about", ""};
    });
    return button;
  };
  const Ref<GButton> left = add(-3), right = add(3);
  const auto shown = [] {
    const Ref<Object> window = Window("_window_info");
    if (!window->IsActive()) return std::string();
    return Text(window->FindBelow("txt_title")) +
           (Rect::Of(*window)->AnchoredPosition().x > 0 ? " at the right" : " at the left");
  };
  left->onLongPressEvent();
  EXPECT_EQ(shown(), "left at the right");
  right->onLongPressEvent();
  EXPECT_EQ(shown(), "right at the left");
  // The right button has taken over the window by now, so letting go of the left one must leave it
  // open.
  left->onLongPressUpEvent();
  EXPECT_EQ(shown(), "right at the left");
  right->onLongPressUpEvent();
  EXPECT_EQ(shown(), "");
  left->onLongPressEvent();
  // The left button is still held here, so the window has to close without any release event.
  UIManager::instance->HidePanel("MapPanel");
  EXPECT_EQ(shown(), "");
  left->Host().DestroyNow();
  right->Host().DestroyNow();
}

TEST_F(TooltipsTest, ItemsTellWhatTheyAreAndDo) {
  const auto make = [](const char* id, const std::function<void(BegItem&)>& change = nullptr) {
    const auto item = std::make_shared<BegItem>(id);
    // Tags and properties that came with the id are dropped, so a case shows just those it sets
    // itself.
    item->tags.clear();
    item->_add_property.Clear();
    if (change) change(*item);
    return item;
  };
  struct Case {
    std::shared_ptr<BegItem> item;
    std::string begin, end;
  };
  const Case cases[] = {
      {make("dian_zuan",
            [](BegItem& item) {
              item._lastUpgrade = 1, item._lastDurability = 7, item._durability = 9, item._power = 3,
              item._handy = 2;
            }),
       "剩余可升级次数:1|耐久度:7/9|威力:3|轻便:2|", ""},
      {make("dian_zuan",
            [](BegItem& item) {
              item._add_property["drill_unlimited_energy"] = 1;
              item.tags = {"task_item"};
            }),
       "[任务物品]|剩余可升级次数:2|已安装升级芯片：永久免充电|", ""},
      {make("scroll_fix",
            [](BegItem& item) {
              item.tags = {"tool_scroll"};
              // 0.755 is 75.5 percent and is expected as 75%: the fraction is cut off, not
              // rounded.
              item._scroll_success_ratio = 0.755f;
              item._addBlast = 4;
            }),
       "成功率:75%|暴击:+4|", ""},
      {make("ji",
            [](BegItem& item) {
              item.tags = {"farm_animal"};
              item._isMale = true;
              item._animal_is_dead = true;
            }),
       "[性别：♂]|当前状态:已死亡|幼年期", ""},
      {make("xi_gua",
            [](BegItem& item) {
              item._add_intval = 2;
              item._add_property["baoshi"] = 2;
              // A property of zero gets no entry, so the expected end goes from baoshi straight to
              // blood.
              item._add_property["kaixin"] = 0;
              item._add_property["blood"] = -1;
            }),
       "[加工次数已达到上限]", " baoshi +2 blood -1"},
  };
  for (const Case& test : cases) {
    const std::string text = About(test.item);
    // An empty end matches any text, so such a case pins down just the beginning.
    EXPECT_TRUE(text.starts_with(test.begin) && text.ends_with(test.end)) << text;
  }
  Window("_window_item")->Get<ItemFloatWindow>()->SetBItem(nullptr);
}

}  // namespace
}  // namespace seaside
