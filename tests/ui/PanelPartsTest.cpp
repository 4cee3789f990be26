/*
 * Tests single pieces of the interface by themselves: red dots, guide bubbles, a progress bar, a
 * digit, and the cells of mails and tasks. A running game supplies the managers, the clock and the
 * templates. A piece is created below the canvas, driven through its own methods or button
 * handlers, and read back from its labels and components. Where something moves over time, Play
 * runs the frames between two steps.
 */
#include "characters/state/ManProperty.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "dialog/FateManager.h"
#include "dialog/FateTrigger.h"
#include "engine/assets/Templates.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "social/mail/MailStruct.h"
#include "support/RunningGame.h"
#include "tasks/PawnTask.h"
#include "ui/cells/MailCell.h"
#include "ui/cells/TaskCells.h"
#include "ui/dialogs/PriceNumCell.h"
#include "ui/notices/BeginerGuideUI.h"
#include "ui/notices/RedDotManager.h"
#include "ui/widgets/GButton.h"
#include "ui/widgets/HarborlyUI.h"

namespace seaside {
namespace {

struct PanelPartsTest : RunningGameTest {
  // Set after the base class has been constructed, so the world is expected to exist by then.
  const Ref<Object> canvas = World::instance().Find("panels");

  template <class T>
  Ref<T> Make(std::string_view id) {
    return Templates::instance().Create(id, canvas)->Get<T>();
  }
  static std::string TextOf(const Component& cell, std::string_view label) {
    return cell.Host().FindBelow(label)->Get<Label>()->Text();
  }
  void Play(float seconds) {
    for (float t = 0; t < seconds; t += kFrame) engine->RunFrame(kFrame);
  }
};

TEST_F(PanelPartsTest, NewsIsCountedAnnouncedAndKept) {
  RedDotManager& dots = InGameManager::instance->RedDotMgr();
  int heard = 0;
  InGameManager::instance->MsgDispatcher().AddListener(
      MESSAGE_TYPE::ON_REDDOT_UPDATE, [&](const AH_Message&) { ++heard; }, "test", Owner());
  dots.RemoveAllRedDot("mail_panel");
  dots.AddRedDot("task_panel", 1);
  dots.AddRedDot("task_panel", 1);
  EXPECT_EQ(dots.GetRedDotNumber("task_panel"), 2);
  // Takes 5 from 2: the number stops at 0, and the key stays in the save with that value.
  // mail_panel, removed as a whole, isn't saved, but its removal is heard too: four calls, four
  // messages.
  dots.RemoveRedDot("task_panel", 5);
  EXPECT_EQ(heard, 4);
  const Json saved = dots.ArchiveSave();
  EXPECT_EQ(saved.Write(), R"({"all_red_dot":[{"key":"task_panel","value":0}]})");
  dots.AddRedDot("card_panel", 3);
  // Loading replaces what was there, so card_panel, which the save lacks, is back at 0. It sends
  // one message.
  dots.ArchiveLoad(saved);
  EXPECT_EQ(heard, 6);
  EXPECT_EQ(dots.GetRedDotNumber("card_panel"), 0);
}

TEST_F(PanelPartsTest, BubblesComeEachTimeTheStoryWantsThem) {
  const auto trigger = std::dynamic_pointer_cast<OnOffFateTrigger>(
      InGameManager::instance->FateMgr().GetFateTrigger("skill_panel_beginner_guide"));
  const Ref<BeginerGuideUI> guide = World::instance().Create("guide", canvas)->Add<BeginerGuideUI>();
  FromJson(*guide, Json::MakeObject({{"_fateTriggerId", "skill_panel_beginner_guide"}}), nullptr, "");
  const Ref<Object> bubble = Templates::instance().Create("BeginnerGuideCell", guide->Host());
  const Ref<AlphaGroup> group = bubble->Get<AlphaGroup>();
  // The second round proves that a closed bubble can come back: each showing uses up the trigger,
  // and the alpha that faded to 0 has to be 1 again.
  for (int i = 0; i < 2; ++i) {
    guide->updateUI();
    EXPECT_FALSE(bubble->IsActive());
    trigger->_isOn = true;
    guide->updateUI();
    EXPECT_TRUE(bubble->IsActive());
    EXPECT_FALSE(trigger->_isOn);
    EXPECT_EQ(group->Alpha(), 1);
    EXPECT_TRUE(group->TakesInput());
    Play(0.1f);
    const Ref<GButton> close = bubble->FindBelow("btn_cancel")->Get<GButton>();
    close->onClick();
    EXPECT_FALSE(close->IsEnabled());
    EXPECT_FALSE(group->TakesInput());
    Play(0.6f);
    EXPECT_EQ(group->Alpha(), 0);
  }
}

TEST_F(PanelPartsTest, ABarFillsOneChangeAfterTheOther) {
  const Ref<GProgress> bar = Make<GProgress>("GProgress");
  const Ref<Image> fill = bar->Host().FindBelow("img_fill")->Get<Image>();
  bar->Init();
  bar->SetFill(0.5f);
  Play(0.3f);
  bar->SetFill(1);  // told while the bar is still moving
  Play(0.35f);
  bar->SetFill(0.75f);  // and this counts
  Play(0.85f);
  // About 1.5 s after the first call the fill still stands at the first target, though two more
  // were told since.
  EXPECT_FLOAT_EQ(fill->FillAmount(), 0.5f);
  Play(2.5f);
  EXPECT_FLOAT_EQ(fill->FillAmount(), 0.75f);
  EXPECT_EQ(bar->Host().LocalScale(), Vec2(1, 1));
}

TEST_F(PanelPartsTest, ADigitGoesRound) {
  const Ref<PriceNumCell> digit = Make<PriceNumCell>("PriceNumCell");
  digit->Init();
  // A second Init must not attach the handlers twice, or one click would go from 0 to 8 instead of
  // 9.
  digit->Init();
  const auto click = [&](const char* name) { digit->Host().FindBelow(name)->Get<GButton>()->onClick(); };
  click("btn_delete");
  EXPECT_EQ(digit->ThisNum(), 9);
  click("btn_add");
  EXPECT_EQ(digit->ThisNum(), 0);
  // -11 leaves -1 after division by ten, which wraps to 9.
  digit->SetThisNum(-11);
  EXPECT_EQ(digit->ThisNum(), 9);
}

TEST_F(PanelPartsTest, AMailKnowsHowOldItIs) {
  const Ref<MailCell> cell = Make<MailCell>("MailCell");
  Clock().SetMonth(3);
  const auto mail = std::make_shared<MailStruct>();
  mail->_isFromPeople = false;
  const auto show = [&](int today, int month, int day) {
    Clock().SetDay(today);
    mail->_month = month;
    mail->_day = day;
    cell->SetTMailStruct(mail);
    return TextOf(*cell, "txt_mailTime");
  };
  // Month and day count from zero: 3 and 3 read as 4月4日. A mail from the month before gets its
  // date even when today is the first.
  EXPECT_EQ(show(5, 3, 5), "今天");
  EXPECT_EQ(show(5, 3, 4), "昨天");
  EXPECT_EQ(show(5, 3, 3), "4月4日");
  EXPECT_EQ(show(0, 2, 27), "3月28日");
  // A year back in seconds: the same month and day alone don't make it today.
  mail->_secondStamp = -365 * 86400;
  EXPECT_EQ(show(5, 3, 5), "4月6日");
}

TEST_F(PanelPartsTest, ALongTaskIsCutWhereNoTagIs) {
  const Ref<ScreenTaskCell> cell = Make<ScreenTaskCell>("ScreenTaskCell");
  struct Told : PawnTask {
    using PawnTask::PawnTask;
    std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override { return info; }
    std::shared_ptr<PawnTaskInfo> info = std::make_shared<PawnTaskInfo>();
  };
  const auto task = std::make_shared<Told>("main_plot_1");
  const auto show = [&](const char* text) {
    task->GetPawnTaskInfo()->_desc = text;
    cell->SetPTask(task);
    return TextOf(*cell, "txt_desc");
  };
  // Fifteen characters fit, the sixteenth brings the dots. Tags aren't counted, and the closing
  // one is kept. A full stop within the limit ends a long text early and is dropped itself.
  EXPECT_EQ(show("一二三四五六七八九十一二三四五"), "一二三四五六七八九十一二三四五");
  EXPECT_EQ(show("一二三四五六七八九十一二三四五六"), "一二三四五六七八九十一二三四五...");
  EXPECT_EQ(show("一二三四五六七八九十一二三<color=red>四五</color>六"),
            "一二三四五六七八九十一二三<color=red>四五</color>...");
  EXPECT_EQ(show("一二三四五六七八九十。一二三四五六"), "一二三四五六七八九十...");
}

}  // namespace
}  // namespace seaside
