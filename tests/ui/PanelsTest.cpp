/*
 * Runs the whole game headless and plays its user interface: tests open panels through the manager
 * and the utility calls, press keys, buttons and the pointer, and check what was called back and
 * in which order. Engine, data folder and log listener are set up anew for each test of the
 * fixture, and an error in the log fails it at the end. Many tests also read the pause count and
 * the input locks, which have to return to zero once the panels are closed. Some write both as one
 * number, pauses times ten plus locks, so 11 means one of each.
 */
#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/time/ClockManager.h"
#include "dialog/FeatureDialogManager.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"
#include "engine/ui/Ui.h"
#include "support/DataFolder.h"
#include "tables/PanelInfoConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/dialogs/NumberSetPanel.h"
#include "ui/dialogs/SecondOptionPanel.h"
#include "ui/notices/MsgCell.h"
#include "ui/notices/RightDownPopCell.h"
#include "ui/panels/hud/DownDialogPanel.h"
#include "ui/widgets/GButton.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

// The panels of a running game, and a player who presses keys and buttons.
class PanelsTest : public testing::Test {
 protected:
  // The fixed seed lets a random run be repeated. The listener is added once the manager exists,
  // so errors logged while the scene starts are not collected.
  PanelsTest() {
    Log::SetPrinted(LogLevel::Exception);
    engine.emplace(Engine::Options{.screen = {.headless = true}, .seed = 1});
    Scenes::instance().Switch("mainscene");
    while (!InGameManager::instance) engine->RunFrame(kFrame);
    Log::OnEntry().Add(Owner(), [this](const LogEntry& entry) {
      if (entry.level >= LogLevel::Error) faults += entry.message + "\n";
    });
  }
  ~PanelsTest() override {
    // Checked while the engine still exists. The listener is cleared after the engine is gone, and
    // faults, a member, outlives both, so entries from the shutdown still have a place to go.
    EXPECT_EQ(faults, "");
    engine.reset();
    Log::OnEntry().Clear();
  }

  static constexpr float kFrame = 1 / 60.f;
  static UIManager& Panels() { return *UIManager::instance; }
  static int Pauses() { return ClockManager::instance->PauseGameCount(); }
  static int Locks() { return Hero()._lockPlayerInputNum; }
  static bool IsOpen(const char* id) { return Panels().GetPanelStatus(id) == UIPanelStatus::OPEN; }
  static Ref<Object> Named(const char* panel, const char* name) {
    return Panels().GetPanel(panel)->Host().FindBelow(name);
  }
  static void Click(const char* panel, const char* name) { Named(panel, name)->Get<GButton>()->onClick(); }
  // The toasts and notices on screen, the newest first.
  template <class Cell, class Text>
  static std::string Shown(Text text) {
    std::string all;
    for (const Ref<Cell>& cell : World::instance().All<Cell>()) all = text(*cell) + " " + all;
    return all;
  }

  void Run(float seconds) {
    // Rounded, since 0.5 / kFrame may come out just below 30 and would lose a frame when cut off.
    for (int frames = static_cast<int>(std::lround(seconds / kFrame)); frames > 0; --frames)
      engine->RunFrame(kFrame);
  }
  // Waits until the input no longer rests, then feeds down and up together; the three frames let
  // the panels react before the next check.
  void Press(Key key) {
    while (Input::instance().IsResting()) Run(kFrame);
    Input::instance().Feed({InputEvent::Kind::KeyDown, key});
    Input::instance().Feed({InputEvent::Kind::KeyUp, key});
    Run(3 * kFrame);
  }

  // Declared before the engine, so it is made first and destroyed last, and the folder is there as
  // long as the engine is.
  const DataFolder folder;
  std::optional<Engine> engine;
  std::string faults;
};

TEST_F(PanelsTest, WhoClosesTheWindowIsAskedOnce) {
  const auto mayClose = [] { return Screen::instance().mayClose(); };
  EXPECT_FALSE(mayClose());
  Click("ConfirmPanel", "btn_cancel");
  EXPECT_FALSE(mayClose());
  EXPECT_FALSE(mayClose());  // a double click
  // The wait counts from the latest attempt: these four last 2 s, yet none may close the window,
  // because 0.5 s lie between them. After 1.1 s of quiet the next attempt is taken as meant.
  for (int repeat = 0; repeat < 4; ++repeat) {
    Run(0.5f);
    EXPECT_FALSE(mayClose());  // the key is held
  }
  Run(1.1f);
  EXPECT_TRUE(mayClose());
}

TEST_F(PanelsTest, AQuestionWhoseAnswersAllCostSomethingIsAnsweredByChoiceAlone) {
  std::string answer;
  CommonUIUtils::ShowSelection(
      {Costly({"来吧！", [&] { answer = "yes"; }}), Costly(WayOut({"不了吧", [&] { answer = "no"; }}))},
      "能帮我按按肩膀吗？");
  // None of these may answer. Escape leads to the way out without taking it, and the E that
  // follows takes what is framed.
  for (const Key key : {Key::Escape, Key::E, Key::Return, Key::Escape}) Press(key);
  EXPECT_EQ(answer, "");  // the text was written out, and the way out framed
  Press(Key::E);
  EXPECT_EQ(answer, "no");

  CommonUIUtils::ShowSelection({{"谢谢你啦！", [&] { answer = "thanks"; }}},
                               "送你个老虎头套，戴上可威风了！");
  for (const Key key : {Key::Escape, Key::Escape}) Press(key);
  EXPECT_EQ(answer, "thanks") << "the only one is no choice";
}

TEST_F(PanelsTest, OpenPanelsLieInTheirOrderAndCanBeTakenOutOfSight) {
  std::string told;
  for (const char* message : {MESSAGE_TYPE::PANEL_SHOW, MESSAGE_TYPE::PANEL_HIDE})
    InGameManager::instance->MsgDispatcher().AddListener(
        message,
        [&told](const AH_Message& sent) {
          told += sent.message_type + " " + sent.Param<Ref<UIPanel>>(0)->Host().Name() + ", ";
        },
        "test", Owner());
  const auto place = [](const char* id) { return Panels().GetPanel(id)->Host().SiblingIndex(); };
  // Opened from the topmost down, so lying in the order of opening would give the reverse of what
  // is expected. The second show of MapPanel, like the second hide of ConfirmPanel below, sends no
  // message.
  for (const char* id : {"SystemInfoPanel", "ConfirmPanel", "MapPanel", "MapPanel"}) Panels().ShowPanel(id);
  EXPECT_LT(place("MapPanel"), place("QuickMsgPanel"));
  EXPECT_LT(place("QuickMsgPanel"), place("ConfirmPanel"));
  EXPECT_LT(place("ConfirmPanel"), place("SystemInfoPanel"));
  for (const char* id : {"SystemInfoPanel", "ConfirmPanel", "ConfirmPanel", "MapPanel"})
    Panels().HidePanel(id);
  EXPECT_EQ(told,
            "panel_show SystemInfoPanel, panel_show ConfirmPanel, panel_show MapPanel, "
            "panel_hide SystemInfoPanel, panel_hide ConfirmPanel, panel_hide MapPanel, ");

  // A panel is hidden if there were more hides than shows, whether it was open then or not.
  struct Case {
    const char* steps;  // h hides, s shows, o opens, c closes
    bool isSeen;
  };
  // In "osh" the early show takes the balance to -1, so the hide brings it back to 0 and the map
  // is seen. In "ohcso" the show counts although the panel is closed at that moment.
  for (const Case& test : {Case{"ohhs", false},
                           {"ohhss", true},
                           {"osh", true},
                           {"ho", false},
                           {"hos", true},
                           {"hocs", false},
                           {"ohcso", true}}) {
    int hidden = 0;
    for (const char step : std::string_view(test.steps)) {
      if (step == 'o') Panels().ShowPanel("MapPanel");
      if (step == 'c') Panels().HidePanel("MapPanel");
      if (step == 'h') ++hidden, Panels().VisualHidePanel("MapPanel");
      if (step == 's') --hidden, Panels().VisualShowPanel("MapPanel");
    }
    EXPECT_EQ(Panels().GetPanel("MapPanel")->Host().IsActive(), test.isSeen) << test.steps;
    // Undoes what is left of the balance, which also counts while the panel is closed and would
    // change the next case.
    for (; hidden > 0; --hidden) Panels().VisualShowPanel("MapPanel");
    for (; hidden < 0; ++hidden) Panels().VisualHidePanel("MapPanel");
    Panels().HidePanel("MapPanel");
  }
  EXPECT_THROW(Panels().ShowPanel("CommonDescPanel"), std::runtime_error);
}

TEST_F(PanelsTest, CancelClosesTheForemostPanelAlone) {
  Panels().ShowPanel("WufuPanel");
  Panels().ShowPanel("MapPanel");
  CommonUIUtils::ShowNumberSet(
      nullptr, [](int, Ref<GText>) {}, 9);
  std::string answer;
  // The second question is asked from within the answer to the first, so closing the first must
  // not take the second with it.
  CommonUIUtils::ShowConfirmPanel("去吗？", [&] {
    answer += "yes";
    CommonUIUtils::ShowConfirmPanel("去吗？", nullptr, [&] { answer += "no"; });
  });
  EXPECT_EQ(Pauses(), 2);
  EXPECT_EQ(Locks(), 3);
  Press(Key::Right);  // from "Cancel"
  Press(Key::Return);
  EXPECT_EQ(answer, "yes");
  EXPECT_TRUE(IsOpen("ConfirmPanel"));  // the answer asked the next question
  Press(Key::Escape);
  EXPECT_EQ(answer, "yesno");
  EXPECT_TRUE(IsOpen("NumberSetPanel"));
  Press(Key::Escape);
  EXPECT_FALSE(IsOpen("NumberSetPanel"));
  EXPECT_TRUE(IsOpen("WufuPanel"));

  const auto dialog = Panels().GetPanel<DownDialogPanel>();
  // While the dialogue box is shown, Escape must not close a panel, nor take effect later when the
  // box has gone.
  dialog->_isShow = true;
  Press(Key::Escape);
  EXPECT_EQ(Pauses(), 2);
  dialog->_isShow = false;
  Run(0.1f);
  EXPECT_EQ(Pauses(), 2);  // that press is spent
  // WufuPanel goes first though MapPanel was opened after it: the order of opening does not decide
  // which panel is foremost.
  Press(Key::Escape);
  EXPECT_FALSE(IsOpen("WufuPanel"));
  EXPECT_TRUE(IsOpen("MapPanel"));
  EXPECT_EQ(Pauses() * 10 + Locks(), 11);
  Press(Key::Escape);
  EXPECT_EQ(Pauses() * 10 + Locks(), 0);
}

TEST_F(PanelsTest, TheDialogueBoxShowsOneLineAfterTheOther) {
  const auto box = Panels().GetPanel<DownDialogPanel>();
  std::string told;
  // The first callback reports a line when it comes up, the second when it is done, with "!" if an
  // option was chosen and "." if not. The id is captured by value, as the parameter is gone when
  // they run.
  const auto say = [&](const std::string& id, bool isForced, const std::vector<CommonOption>& options = {}) {
    CommonUIUtils::AddDownDialog(
        "", "海", "", options, id, isForced, [&told, id](bool) { told += id + " "; },
        [&told, id](bool isAnswer) { told += id + (isAnswer ? "! " : ". "); });
  };
  say("a", false);
  // "a" is on screen and no longer waiting, so it may be queued once more, while the second "b" is
  // dropped. Hence a, b, a.
  for (const char* id : {"b", "b", "a"}) say(id, false);  // what waits is not queued again
  while (box->_isShow) {
    box->OnBtnNext();
    // The next line opens in a later frame; without this the loop would end after the first line.
    if (!box->_isShow) Run(2 * kFrame);
  }
  EXPECT_EQ(told, "a a. b b. a a. ");
  EXPECT_EQ(Pauses() * 10 + Locks(), 0);

  // New lines don't interrupt a page that the player reads, and don't keep the box open.
  told.clear();
  PlayerController& player = Hero();
  say("question", true, {{"好", [&] {
                            told += "good ";
                            // Set inside the answer, before the new line is queued, so that the
                            // line finds the player reading and has to wait until that ends.
                            player.SetIsInReading(true);
                            say("later", false);
                          }}});
  for (int i = 0; i < 3; ++i) box->OnBtnNext();
  EXPECT_TRUE(box->_isShow);  // it wants an answer
  Press(Key::Return);
  EXPECT_EQ(told, "question good question! ");
  EXPECT_EQ(Pauses() * 10 + Locks(), 0);
  player.SetIsInReading(false);
  Run(0.1f);
  EXPECT_TRUE(box->_isShow);
}

TEST_F(PanelsTest, APageIsFollowedByTheNextAndItsLastAnswersComeLast) {
  const Ref<PlayerState> player = Player();
  const auto box = Panels().GetPanel<DownDialogPanel>();
  std::string told;
  const auto answer = [&told](const char* text) {
    return FeatureSelection::CreateDelegateSelection(text, [&told, text](auto, auto) { told += text; });
  };
  const auto page = std::make_shared<FeatureDialog>("去吗？");
  page->selection_list = {answer("leave"), answer("go")};
  // An answer marked like this is placed after the others, so "go", the second in the list, is the
  // one that Return takes.
  page->selection_list[0]->isFinallySelection = true;
  page->_next_dialog = std::make_shared<FeatureDialog>("走吧！");
  page->_next_dialog->_on_hide = [&told](bool) { told += " end"; };
  FeatureDialogManager& dialogs = InGameManager::instance->FeatureDialogMgr();
  // The same page is invoked twice: for another character it must not open the player's box, for
  // the player it must.
  dialogs.InvokeDownDialog(page, "", PawnManager::instance->GetPlayerByPeopleNameId("gao_yong"));
  EXPECT_FALSE(box->_isShow);  // said to somebody else
  dialogs.InvokeDownDialog(page, "", player);
  Press(Key::Return);
  Press(Key::Return);
  EXPECT_TRUE(box->_isShow);
  while (box->_isShow) Press(Key::Return);  // one more would take the notice of the first mail
  EXPECT_EQ(told, "go end");
  Run(0.5f);
  EXPECT_EQ(Pauses() * 10 + Locks(), 0);
}

TEST(DownDialogPanelTest, TagsBelongToTheirCharacters) {
  struct Case {
    const char* text;
    const char* words;  // each character, after the tags around it
  };
  // The tags around a character are listed from the outside in. A closing tag without its opening
  // one is dropped, while a "<" that begins no tag stays as text, as in <小明>.
  for (const Case& test : {Case{"a<color=red>海<b>c</b></color>d", "a|<color=red>海|<color=red><b>c|d|"},
                           {"1 < 2", "1| |<| |2|"},
                           {"a</b><", "a|<|"},
                           {"<小明>", "<|小|明|>|"},
                           {"", ""}}) {
    std::string words;
    for (const DownDialogPanel::DialogOneWord& word : DownDialogPanel::convertToWordList(test.text)) {
      for (const auto& tag : word.tagList) words += tag->tag_begin;
      words += word.txt + "|";
    }
    EXPECT_EQ(words, test.words);
  }
}

TEST_F(PanelsTest, ANumberIsSetByButtonsKeysAndTyping) {
  // The panel's numbers end at 0, so -1 can't be chosen, and the 0 expected later proves that the
  // callback ran.
  int chosen = -1;
  std::string caption;
  const auto ask = [&](int most, int start) {
    CommonUIUtils::ShowNumberSet([&](int number) { chosen = number; },
                                 [&](int number, Ref<GText>) { caption = std::to_string(number); }, most,
                                 start);
  };
  ask(99, 200);
  EXPECT_EQ(caption, "99");
  const auto panel = Panels().GetPanel<NumberSetPanel>();
  struct Case {
    const char* button;
    int number;
  };
  // Each row starts from the number that the row before left.
  for (const Case& test : {Case{"btn_add", 99},
                           {"btn_min", 0},
                           {"btn_delete", 0},
                           {"btn_add", 1},
                           {"btn_max", 99},
                           {"btn_delete", 98}}) {
    Click("NumberSetPanel", test.button);
    EXPECT_EQ(panel->ThisNum(), test.number) << test.button;
  }
  // What is typed replaces the number and is held between 0 and 99. "x" gives 0, full-width digits
  // count, and eleven digits, too many for a 32-bit int, end at the maximum.
  for (const auto& [typed, number] :
       {std::pair("250", 99), {"x", 0}, {"7", 7}, {"１２", 12}, {"99999999999", 99}, {"-3", 0}}) {
    Ui::instance().Select(Named("NumberSetPanel", "btn_set_number"));
    Press(Key::Return);
    Input::instance().Feed({.kind = InputEvent::Kind::Text, .text = typed});
    Run(kFrame);
    Press(Key::Return);
    EXPECT_EQ(panel->ThisNum(), number) << typed;
  }
  EXPECT_TRUE(IsOpen("NumberSetPanel"));
  Ui::instance().Select(Named("NumberSetPanel", "btn_confirm"));
  Press(Key::Return);
  EXPECT_EQ(chosen, 0);
  EXPECT_FALSE(IsOpen("NumberSetPanel"));
  ask(0, 1);
  EXPECT_EQ(caption, "0");
  Panels().HidePanel("NumberSetPanel");
  EXPECT_EQ(Locks(), 0);
}

TEST_F(PanelsTest, MessagesComeOneByOneAndGo) {
  const auto shown = [] { return Shown<MsgCell>([](const MsgCell& cell) { return cell.MsgVal(); }); };
  // A text equal to the newest message joins it, so the first two make one; the last "a" comes
  // after "b" and stands for itself.
  for (const char* text : {"a", "a", "b", "a"}) CommonUIUtils::AddQuickMsg(text, 4);
  Run(0.5f);
  EXPECT_EQ(shown(), "a b a ");
  CommonUIUtils::AddQuickMsg("a", 3.8f);  // renews the newest
  Run(0.5f);
  EXPECT_EQ(shown(), "a b a ");
  // Now 4.65 s have passed: the oldest "a" is gone, the renewed one is still there.
  Run(3.65f);
  EXPECT_EQ(shown(), "a b ");
  Run(0.5f);
  EXPECT_EQ(shown(), "");

  // Once in half a minute, by the player's watch; a new game remembers nothing.
  const auto say = [&](float after) {
    Run(after);
    CommonUIUtils::AddQuickMsgInDeltaTime("c", 0.1f);
    Run(0.2f);
    return shown();
  };
  EXPECT_EQ(say(0), "c ");
  EXPECT_EQ(say(20), "");
  EXPECT_EQ(say(10), "c ");
  EXPECT_EQ(say(1), "");
  CommonUIUtils::OnGameStart();
  EXPECT_EQ(say(0), "c ");
}

TEST_F(PanelsTest, NoticesWaitForTheirPlaceAndAreAnsweredOnce) {
  Run(3);  // until the notice of the first mail has gone
  std::string heard;
  const auto hear = [&heard](const char* what) {
    return
        [&heard, what](const std::shared_ptr<RightDownPopInfo>& info) { heard += info->_title + what + " "; };
  };
  const auto notify = [&](const char* title, float seconds) {
    CommonUIUtils::AddRightDownPop(title, "text", nullptr, hear("+"), hear("-"), false, seconds);
  };
  const auto shown = [] {
    return Shown<RightDownPopCell>([](const RightDownPopCell& cell) { return cell.PopInfo()->_title; });
  };
  const auto cell = [](const char* title) {
    for (const Ref<RightDownPopCell>& found : World::instance().All<RightDownPopCell>())
      if (found->PopInfo()->_title == title) return found;
    return Ref<RightDownPopCell>();
  };
  const auto click = [&](const char* title, const char* button) {
    cell(title)->Host().FindBelow(button)->Get<GButton>()->onClick();
  };
  for (const char* title : {"a", "b", "c", "d"}) notify(title, 60);
  // Four notices fill the places, so e has to wait, and its two seconds don't run before it is
  // shown.
  notify("e", 2);
  Run(1);
  EXPECT_EQ(shown(), "a b c d ");
  click("a", "btn_refuse");
  // No frame has passed, so the cell is still there for a second click, which must not be heard.
  click("a", "btn_refuse");
  EXPECT_EQ(heard, "a- ");
  click("b", "btn_receive");
  click("b", "btn_refuse");
  EXPECT_EQ(heard, "a- b+ b- ");
  Run(1);
  EXPECT_EQ(shown(), "c d e ");

  // None runs out behind a black picture, where time passes fast.
  CommonUIUtils::PlayBlackIn(0);
  Time::instance().SetScale(10);
  // At tenfold speed these 2 s come to 20, ten times what e was given, and it must still be there.
  // Later it runs out, which is heard as a refusal.
  Run(2);
  Time::instance().SetScale(1);
  CommonUIUtils::PlayBlackOut(0);
  Run(0.2f);
  EXPECT_EQ(shown(), "c d e ");
  Run(1);
  EXPECT_EQ(heard, "a- b+ b- e- ");
}

// Opened by its id alone, before anybody has filled it, and with each of its buttons pressed.
TEST_F(PanelsTest, EveryPanelBearsBeingOpenedEmpty) {
  for (const std::string& id : PanelInfoConfig::GetKeys()) {
    if (IsOpen(id.c_str())) continue;
    Panels().ShowPanel(id);
    Run(2 * kFrame);
    for (const Ref<GButton>& button : Panels().GetPanel(id)->Host().AllBelow<GButton>()) {
      // The button before may have closed the panel or destroyed others, so the panel is shown
      // again and each button checked before it is pressed.
      Panels().ShowPanel(id);
      if (!button || !button->IsActive()) continue;
      button->onClick();
      Run(kFrame);
    }
    Panels().HidePanel(id);
    // Emptied for each panel, so an error is reported with its id and not once more at the end.
    EXPECT_EQ(std::exchange(faults, ""), "") << id;
  }
}

// Opens, presses, hides and closes whatever there is, in any order, for a minute.
TEST_F(PanelsTest, NothingStaysBehindWhoeverPressesWhat) {
  std::vector<std::string> ids;
  for (const std::string& id : PanelInfoConfig::GetKeys()) ids.push_back(id);
  std::vector<std::string> openBefore, hidden;
  for (const std::string& id : ids)
    if (IsOpen(id.c_str())) openBefore.push_back(id);
  const auto any = [](const auto& list) {
    // The upper end must be excluded, or the index could run past the list, and the list must not
    // be empty.
    return list[static_cast<size_t>(Random::Int(0, static_cast<int>(list.size())))];
  };
  const auto answer = [] { Panels().ShowPanel("MapPanel"); };
  const Key keys[] = {Key::Escape, Key::Return, Key::Up, Key::Down, Key::Left, Key::Right};

  for (int i = 0; i < 1200; ++i) {
    Guarded(
        [&] {
          switch (Random::Int(0, 10)) {
            case 0:
            case 1:
              return Panels().ShowPanel(any(ids));
            case 2:
              return Panels().HidePanel(any(ids));
            case 3:
              // Each hide is remembered, repeated ids too, so that the same number of shows can
              // follow, in case 4 or after the loop.
              hidden.push_back(any(ids));
              return Panels().VisualHidePanel(hidden.back());
            case 4:
              if (hidden.empty()) return;
              Panels().VisualShowPanel(hidden.back());
              return hidden.pop_back();
            case 5:
              CommonUIUtils::AddQuickMsg("第" + std::to_string(i) + "次");
              CommonUIUtils::AddRightDownPop(
                  "a", "b", nullptr, [&](const auto&) { answer(); }, nullptr, false, 1);
              return CommonUIUtils::AddItemPop("tao_pian", 1);
            case 6:
              return CommonUIUtils::ShowConfirmPanel("去吗？", answer, answer);
            case 7:
              return CommonUIUtils::ShowNumberSet([&](int) { answer(); }, [](int, Ref<GText>) {}, 9);
            case 8: {
              const auto buttons = World::instance().All<GButton>();
              if (buttons.empty()) return;
              // A pointer press at the button's place instead of a call of its handler, so what
              // lies in front can take it. About three in ten are held for 0.3 s, in which the
              // panels may change.
              const Vec2 at = Ui::instance().ScreenPoint(any(buttons)->Host());
              Input::instance().Feed({.kind = InputEvent::Kind::PointerMove, .position = at});
              Input::instance().Feed({.kind = InputEvent::Kind::PointerDown, .position = at});
              if (Random::Chance(0.3f)) Run(0.3f);
              return Input::instance().Feed({.kind = InputEvent::Kind::PointerUp, .position = at});
            }
            default:
              return Press(any(std::vector<Key>(std::begin(keys), std::end(keys))));
          }
        },
        [] { return "pressing"; });
    Run(3 * kFrame);
  }
  // The order matters: the leftover hides are undone, then the panels are closed, those open at
  // the start included, and after that pauses and locks can be expected to be 0.
  for (const std::string& id : hidden) Panels().VisualShowPanel(id);
  for (const std::string& id : ids)
    if (IsOpen(id.c_str())) Panels().HidePanel(id);
  EXPECT_EQ(Pauses(), 0);
  EXPECT_EQ(Locks(), 0);
  for (const std::string& id : openBefore) Panels().ShowPanel(id);
  // Gives messages and notices the time to run out. Their cells may remain in the world
  // afterwards, but not active.
  Run(45);
  for (const char* cell :
       {"MsgCell", "MsgItemCell", "RightDownPopCell", "ItemPopCell", "_window_item", "_window_info"}) {
    const Ref<Object> left = World::instance().Find(cell);
    EXPECT_FALSE(left && left->IsActive()) << cell;
  }
  EXPECT_EQ(Ui::instance().Selected(), nullptr);
}

}  // namespace
}  // namespace seaside
