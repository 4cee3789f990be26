/*
 * Checks what the player sees around the game: the money and clock of the HUD, the black screen,
 * the bars of a cut scene, and the sheet with its settings. Each test changes the state of the
 * running town, lets frames pass if needed, and reads labels, images and panels by their names.
 * Input locks and clock pauses are counters in the game itself, so tests compare them with the
 * number found at their start instead of with zero.
 */
#include "characters/state/PlayerState.h"
#include "core/ConfigManager.h"
#include "core/GText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "support/TownTest.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/panels/hud/BlackPanel.h"
#include "ui/panels/hud/ShowBlackUpDownPanel.h"
#include "ui/panels/sheet/MainPropertyPanel.h"
#include "ui/widgets/GButton.h"
#include "ui/widgets/TitleToggleCell.h"

namespace seaside {
namespace {

// What stands around the game, over it, and in its settings.
class DisplayTest : public TownTest {
 protected:
  static UIManager& Panels() { return *UIManager::instance; }
  static Ref<Object> Part(const char* panel, const char* path) {
    return Panels().GetPanel(panel)->Host().FindBelow(path);
  }
  static std::string Text(const char* panel, const char* name) {
    return Part(panel, name)->Get<Label>()->Text();
  }
  static void Click(const char* panel, const char* name) { Part(panel, name)->Get<GButton>()->onClick(); }
  static int Locks() { return Hero()._lockPlayerInputNum; }
  static int Pauses() { return ClockManager::instance->PauseGameCount(); }
  static void Run(float seconds) {
    // The 0.01 takes up rounding in the summed time: 0.3 s gives six frames, where a sum just
    // below 0.3 would otherwise add a seventh.
    for (float time = 0; time < seconds - 0.01f; time += 0.05f) RunFrame(0.05f);
  }
};

TEST_F(DisplayTest, MoneyRollsUntilItIsRight) {
  const auto shown = [] { return std::stoi(Text("ClockPanel", "txt_money")); };
  const auto settle = [&](float money) {
    Player()->_val_money.SetThisVal(money);
    for (int i = 0; i < 1000; ++i) RunFrame();
    EXPECT_EQ(shown(), static_cast<int>(money));
  };
  struct Case {
    float from, to;
    int first;
  };
  // In the first frame the label moves by a hundredth of the difference: 12345 / 100 is 123.45,
  // shown as 123, and from 20000 to 0 it falls by 200. Differences as small as 3 or 4 are covered
  // at once.
  for (const Case& test : {Case{0, 12345, 123}, {0, 500, 5}, {100, 97, 97}, {20000, 0, 19800}, {0, 4, 4}}) {
    settle(test.from);
    Player()->_val_money.SetThisVal(test.to);
    RunFrame();
    EXPECT_EQ(shown(), test.first) << test.from << " to " << test.to;
    settle(test.to);
  }
}

TEST_F(DisplayTest, TheClockTellsDateAndNeeds) {
  const int weekDay = Clock().WeekDay();
  // Month, day and weekday count from zero, so three zeros read as 1月1日 and 星期一. No frame runs
  // before the checks: the texts must be right when ShowPanel returns.
  Clock().SetMonth(0);
  Clock().SetDay(0);
  Clock().SetWeekDay(0);
  Clock().SetHour(23);
  Clock().SetMinute(5);
  Player()->_val_blood.SetThisVal(50);
  Panels().HidePanel("ClockPanel");
  Panels().ShowPanel("ClockPanel");
  EXPECT_EQ(Text("ClockPanel", "txt_time"), "23:05");
  EXPECT_EQ(Text("ClockPanel", "txt_day"), "1月1日 星期一");
  EXPECT_TRUE(Part("ClockPanel", "_property_blood")->IsActive());
  EXPECT_FALSE(Part("ClockPanel", "_property_lung")->IsActive());
  EXPECT_FALSE(Part("ClockPanel", "_property_yangqiguan")->IsActive());
  Clock().SetWeekDay(weekDay);
}

TEST_F(DisplayTest, BlackScreensComeAndGoWithOneLock) {
  const auto panel = Panels().GetPanel<BlackPanel>();
  const Image& black = *panel->Host().Get<Image>();
  const int before = Locks();
  struct Case {
    float seconds;
    int opacity;  // 0 clear, 1 between, 2 black
  };
  // The times count from the call of follow, not from the entry before: after 0.6, an entry of 2.4
  // runs 1.8 s more.
  const auto follow = [&](std::initializer_list<Case> cases) {
    float time = 0;
    for (const Case& test : cases) {
      Run(test.seconds - time);
      time = test.seconds;
      const float alpha = black.IsEnabled() ? black.Tint().a : 0;
      EXPECT_EQ(alpha <= 0 ? 0 : alpha < 1 ? 1 : 2, test.opacity) << test.seconds;
      // The input is locked once while the image is enabled, however many calls led there.
      EXPECT_EQ(Locks() - before, black.IsEnabled() ? 1 : 0) << test.seconds;
    }
  };
  // Half a second in, two black, half a second out: 2.4 s is still black, 2.8 s is clearing. Had
  // the second call counted, all would be over after 0.3 s.
  panel->PlayBlack(0.5f, 2, 0.5f);
  panel->PlayBlack(0.1f, 0.1f, 0.1f);  // comes too late
  follow({{0.3f, 1}, {0.6f, 2}, {2.4f, 2}, {2.8f, 1}, {3.2f, 0}});

  panel->PlayBlack(0.1f, 0.1f, 1);
  follow({{0.6f, 1}});
  // About 0.6 of the black is left here, so at the rate of a full fade in one second, 0.4 s are
  // enough. Starting from clear, it would be half black at 0.5 s.
  panel->PlayBlackIn(1);  // while it clears
  follow({{0.5f, 2}, {5, 2}});
  panel->PlayBlackOut(0.2f);
  follow({{0.5f, 0}});

  panel->PlayBlackOut(1);  // there is nothing to clear
  panel->PlayBlackIn(0);
  EXPECT_EQ(black.Tint().a, 1);
  follow({{5, 2}});
  panel->PlayBlackOut(1);
  // The shorter one counts: at 0.7 s the first would still have 0.3 s to go.
  panel->PlayBlackOut(0.5f);
  follow({{0.2f, 1}, {0.7f, 0}, {2, 0}});

  panel->PlayBlackIn(1);
  follow({{0.3f, 1}});
  panel->PlayBlackOut(0.2f);  // before it is black
  follow({{0.5f, 0}, {2, 0}});
}

TEST_F(DisplayTest, TheBarsOfACutSceneCloseASecondAfterIt) {
  Panels().ShowPanel("ShowBlackUpDownPanel");
  // HideSelf begins the closing; the panel still counts as open after 0.8 s and is hidden after
  // 1.2 s.
  Panels().GetPanel<ShowBlackUpDownPanel>()->HideSelf();
  Run(0.8f);
  EXPECT_EQ(Panels().GetPanelStatus("ShowBlackUpDownPanel"), UIPanelStatus::OPEN);
  Run(0.4f);
  EXPECT_EQ(Panels().GetPanelStatus("ShowBlackUpDownPanel"), UIPanelStatus::HIDE);
}

TEST_F(DisplayTest, ItsButtonsDoNothingWhileThePlayerCantAct) {
  bool isAnswered = false;
  CommonUIUtils::AddRightDownPop("", "", nullptr, [&](const auto&) { isAnswered = true; });
  Run(0.5f);
  Hero().AddLockPlayerInput();
  for (const char* button : {"_btn_mail", "_btn_map", "_btn_flee"}) {
    Click("ClockPanel", button);
    EXPECT_FALSE(Panels().PanelWithKeys()) << button;
  }
  Click("RightDownPopPanel", "btn_receive");
  EXPECT_FALSE(isAnswered);
  Hero().RemoveLockPlayerInput();
  Click("RightDownPopPanel", "btn_receive");
  EXPECT_TRUE(isAnswered);
}

TEST_F(DisplayTest, TheSheetOpensWhereItIsAskedTo) {
  const auto sheet = Panels().GetPanel<MainPropertyPanel>();
  const int before = Pauses();
  CommonUIUtils::ShowMainPropertyBeg(6);
  EXPECT_EQ(sheet->ThisPanelIndex(), 6);
  // Opening takes two pauses; Close has to give these back together with the third one of the
  // settings page.
  EXPECT_EQ(Pauses(), before + 2);
  sheet->SetThisPanelIndex(7);  // the settings pause once more
  EXPECT_EQ(Pauses(), before + 3);
  EXPECT_TRUE(Part("MainPropertyPanel", "page_options")->IsActive());
  EXPECT_FALSE(Part("MainPropertyPanel", "page_mail")->IsActive());
  sheet->Close();
  EXPECT_EQ(Pauses(), before);
  Panels().ShowPanel("MainPropertyPanel");
  EXPECT_EQ(sheet->ThisPanelIndex(), 0);
  sheet->Close();

  CommonUIUtils::ShowMainPropertyBeg(8);  // the way of the "Cancel" key to the settings
  EXPECT_TRUE(Part("MainPropertyPanel", "tab_options")->Get<TitleToggleCell>()->IsSelect());
  Part("MainPropertyPanel", "_slider_music")->Get<Slider>()->SetValue(0.3f);
  // Had the page been filled again, the slider would be back at the stored value.
  sheet->SetThisPanelIndex(7);  // the same page, which keeps what was set
  EXPECT_FLOAT_EQ(Part("MainPropertyPanel", "_slider_music")->Get<Slider>()->Value(), 0.3f);
  sheet->Close();
}

TEST_F(DisplayTest, SettingsChangeOnlyWithOk) {
  // The panel is not open yet, so the search has to include inactive objects.
  const Ref<Label> title =
      Part("MainPropertyPanel", "window")->Child("title")->GetBelow<Label>(Inactive::Include);
  const PlayerStaticConfig& settings = ConfigManager::instance->PlayerConfig();
  const auto slider = [] { return Part("MainPropertyPanel", "_slider_music")->Get<Slider>(); };
  const auto cloud = [] { return Part("MainPropertyPanel", "_toggle_cloudsave")->Get<Toggle>(); };
  CommonUIUtils::ShowMainPropertyBeg(7);
  slider()->SetValue(0.1f);
  // Hidden without the OK button: 0.1 is dropped, and the slider starts from the stored 0.5 next
  // time.
  Panels().HidePanel("MainPropertyPanel");
  EXPECT_EQ(settings._bgm_ratio, 0.5f);

  CommonUIUtils::ShowMainPropertyBeg(7);
  EXPECT_EQ(slider()->Value(), 0.5f);
  slider()->SetValue(0.2f);
  cloud()->SetOn(true);  // nobody is logged in
  EXPECT_FALSE(cloud()->IsOn());
  Click("MainPropertyPanel", "btn_confirm");
  EXPECT_EQ(settings._bgm_ratio, 0.2f);
  EXPECT_FALSE(settings._use_cloudsave);

  // All texts follow the language: those that were set, filled in, or not yet seen.
  const int language = settings._lang_index;
  RunFrame();
  // Unlike the slider's value, the language takes effect with each click, without btn_confirm.
  while (ConfigManager::instance->TLanguage() != LanguageType::Japanese_)
    Click("MainPropertyPanel", "btn_next_language");
  EXPECT_EQ(title->Text(), "キャラクター");
  EXPECT_NE(Text("ClockPanel", "txt_day").find("曜日"), std::string::npos);
  while (settings._lang_index != language) Click("MainPropertyPanel", "btn_last_language");
  EXPECT_EQ(title->Text(), "角色");
  Panels().HidePanel("MainPropertyPanel");
}

}  // namespace
}  // namespace seaside
