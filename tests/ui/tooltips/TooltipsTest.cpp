/*
 * Checks the texts a player gets about things: tooltips, the notices for gifts and the lines of a
 * speaker with their placeholders filled in. Every test starts with new bags, because gifts and
 * full bags would otherwise carry over. Item tooltips are set directly on the item window and
 * flattened into one string, while gifts go through CommonUIUtils and are read back from the
 * newest message cell after a few frames. The button test works through long-press events, as the
 * window belongs to whichever button showed it last.
 */
#include "core/GText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "items/bags/BegItem.h"
#include "items/bags/TBeg.h"
#include "support/TownTest.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/notices/MsgCell.h"
#include "ui/tooltips/FloatWindowPanel.h"
#include "ui/tooltips/ItemFloatWindow.h"
#include "ui/tooltips/ItemPropertyCell.h"
#include "ui/widgets/GButton.h"

namespace seaside {
namespace {

// What the player reads about things, and hears when they come.
struct TooltipsTest : TownTest {
  // The player has new, empty bags for each test.
  TooltipsTest() {
    Player()->SetMainBeg(std::make_shared<TBeg>(Player(), "main", 16));
    Player()->SetEquipBeg(std::make_shared<TBeg>(Player(), "equip", 20));
  }

  static Ref<Object> Window(const char* name) {
    return UIManager::instance->GetPanel("FloatWindowPanel")->Host().FindBelow(name);
  }
  static std::string Text(const Ref<Object>& object) { return object->Get<Label>()->Text(); }
  // The lines of the tooltip, without their tags.
  static std::string About(const std::shared_ptr<BegItem>& item) {
    Window("_window_item")->Get<ItemFloatWindow>()->SetBItem(item);
    std::string text;
    bool isTag = false;
    // Color tags would clutter the comparison: "<color=yellow>A</color>" followed by a line break
    // comes out as "A|".
    for (const char c : Text(Window("txt_desc"))) {
      if (c == '<') isTag = true;
      if (!isTag) text += c == '\n' ? '|' : c;
      if (c == '>') isTag = false;
    }
    // The property cells follow the description, each child adding a space and then its label
    // text, or its object name if it has no label. An icon named baoshi beside the label +2 gives
    // " baoshi +2".
    for (const Ref<ItemPropertyCell>& cell :
         Window("_window_item")->AllBelow<ItemPropertyCell>(Inactive::Include))
      if (cell->Host().IsActiveSelf()) {
        for (const Object* icon : cell->Host().Children())
          if (icon->IsActiveSelf())
            text += " " + (icon->Get<Label>() ? icon->Get<Label>()->Text() : icon->Name());
      }
    return text;
  }
  // Two frames pass before the look, so a notice that takes a frame to appear is still found.
  // Without any cell the result is empty, not a failure.
  static std::string Newest() {
    RunFrame(0.1f);
    RunFrame(0.1f);
    const auto cells = World::instance().All<MsgCell>();
    return cells.empty() ? "" : cells.back()->MsgVal();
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
  // The window opens on the side away from its button: the left one stands at x = -3, so the
  // window goes to the right.
  left->onLongPressEvent();
  EXPECT_EQ(shown(), "left at the right");
  right->onLongPressEvent();
  EXPECT_EQ(shown(), "right at the left");
  // This release comes from a button that no longer owns the window, so the text of the right one
  // must stay.
  left->onLongPressUpEvent();
  EXPECT_EQ(shown(), "right at the left");
  right->onLongPressUpEvent();
  EXPECT_EQ(shown(), "");
  left->onLongPressEvent();
  UIManager::instance->HidePanel("MapPanel");
  EXPECT_EQ(shown(), "");
  // The buttons were hung into the MapPanel itself, so they are taken out by hand.
  left->Host().DestroyNow();
  right->Host().DestroyNow();
}

TEST_F(TooltipsTest, ItemsTellWhatTheyAreAndDo) {
  // Without a change function the item keeps its other values from its id; the empty std::function
  // tests as false and is not called.
  const auto make = [](const char* id, const std::function<void(BegItem&)>& change = nullptr) {
    const auto item = std::make_shared<BegItem>(id);
    item->tags.clear();
    item->_add_property.Clear();
    if (change) change(*item);
    return item;
  };
  struct Case {
    std::shared_ptr<BegItem> item;
    std::string begin, end;
  };
  // Each case gives the item and how its text must begin and end. For the drill the values stand
  // plain, even a negative one, while the scroll shows the same fields as bonuses with a plus
  // sign. The shoes have no change at all, so their set lines appear even with tags and properties
  // cleared.
  const Case cases[] = {
      {make("dian_zuan",
            [](BegItem& item) {
              item._lastUpgrade = 1, item._lastDurability = 7, item._durability = 9, item._power = 3;
              item._beatBack = 5, item._handy = -2;
            }),
       "剩余可升级次数:1|耐久度:7/9|威力:3|击退:5|轻便:-2|", ""},
      {make("dian_zuan",
            [](BegItem& item) {
              item._add_property["drill_unlimited_energy"] = 1;
              item.tags = {"task_item"};
            }),
       "[任务物品]|剩余可升级次数:2|已安装升级芯片：永久免充电|", ""},
      {make("scroll_fix",
            [](BegItem& item) {
              item.tags = {"tool_scroll"};
              item._scroll_success_ratio = 0.755f;
              item._beatBack = 5, item._handy = 3, item._addBlast = 4;
            }),
       "成功率:75%|击退:+5|轻便:+3|暴击:+4|", ""},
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
              item._add_property["kaixin"] = 0;
              item._add_property["blood"] = -1;
            }),
       "[加工次数已达到上限]", " baoshi +2 blood -1"},
      {make("gyqj_shoes"),
       "[可穿戴物]|[桂影青衿]|桂影青衿-头发|桂影青衿-青衫|桂影青衿-云履||3套装效果|魅力值+2|", ""},
  };
  for (const Case& test : cases) {
    const std::string text = About(test.item);
    EXPECT_TRUE(text.starts_with(test.begin) && text.ends_with(test.end)) << text;
  }
  // Reusing the window matters here: the earlier items leave it without these lines, and they have
  // to come back for an item that needs them.
  About(make("lun_jing"));  // after things that have no such lines
  EXPECT_TRUE(Text(Window("line_1")).ends_with("[心灵经验点]</color>+4")) << Text(Window("line_1"));
  Window("_window_item")->Get<ItemFloatWindow>()->SetBItem(nullptr);
}

TEST_F(TooltipsTest, GiftsReachTheBagAndAreTold) {
  TBeg& bag = *Player()->MainBeg();
  const auto give = [](const char* id, int number) {
    const auto item = std::make_shared<BegItem>(id);
    // Both the stack size and the extra value are set to the number, so the helper serves stacked
    // goods and cash alike.
    item->number = item->_add_intval = number;
    CommonUIUtils::AddItemToPlayer(item);
    return Newest();
  };
  EXPECT_EQ(give("xi_gua", 5), "获得物品 <color=yellow>西瓜X5</color>");
  EXPECT_EQ(bag.GetItemNumber("xi_gua"), 5);
  // A single piece is told without a count, unlike the five melons above.
  EXPECT_EQ(give("ye_zi", 1), "获得物品 <color=yellow>椰子</color>");
  EXPECT_EQ(give("xian_jin", 30), "您获得了<color=yellow>30</color>现金");
  // Cash is told as money and must not turn up in the bag as an item.
  EXPECT_EQ(bag.GetItemNumber("xian_jin"), 0);
  // The mark must be missing beforehand, or finding it after the gift would prove nothing.
  EXPECT_FALSE(Player()->IsClothMarkedNew("suit_blackcat_hair"));
  give("suit_blackcat_hair", 1);
  EXPECT_TRUE(Player()->IsClothMarkedNew("suit_blackcat_hair"));
  while (!bag.GetIsFull()) bag.AddItem(std::make_shared<BegItem>("ye_zi"), -1, false);
  // The bag is full and holds no apples, so the gift can neither take a slot nor join a stack and
  // lands on the ground.
  EXPECT_EQ(give("pin_guo", 1), "背包已满，物品自动掉落在周围：苹果");
}

TEST_F(TooltipsTest, LinesAreFilledInForTheirSpeaker) {
  Player()->_people_name = "小明";
  // False stands for a female speaker, hence the girl and the "she" in the expected lines.
  Player()->_gender = false;
  const int hourBefore = Clock().Hour();
  // Morning runs from 6 to 10, afternoon from 11 to 17 and evening takes the rest, so the hours
  // sit on both sides of each change. A placeholder without its closing mark, as in "#name",
  // vanishes, and text without marks stays as it is. The first tuple is spelled out because the
  // list takes its type from it; the braced ones convert to it.
  for (const auto& [hour, text, shown] : {std::tuple(5, "#time#好", "晚上好"),
                                          {6, "#time#", "早上"},
                                          {10, "#time#", "早上"},
                                          {11, "#time#", "下午"},
                                          {17, "#time#", "下午"},
                                          {18, "#time#", "晚上"},
                                          {8, "#young_guy#，我是#name#。", "小姑娘，我是小明。"},
                                          {8, "#male#说#name", "她说"},
                                          {8, "没有", "没有"}}) {
    Clock().SetHour(hour);
    EXPECT_EQ(CommonUIUtils::TranslateContent(text, Player()), shown);
  }
  // The hour is put back for whatever runs after this; failed expectations do not stop the test,
  // so this line is still reached.
  Clock().SetHour(hourBefore);
}

}  // namespace
}  // namespace seaside
