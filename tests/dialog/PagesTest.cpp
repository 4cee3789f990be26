/*
 * Checks which page a name draws, in what order a page's callbacks run, which conditions let a
 * line be said, in whose words, and how lines and event cards take turns. The tests act through
 * the managers of InGameManager::instance and compare what comes back with the talk box, saved
 * counts or a list that callbacks append to. Where a test plays time or sets the clock, the order
 * of those steps and its checks is part of what is tested. Languages are shared settings, so the
 * test that changes them puts them back.
 */
#include "core/ConfigManager.h"
#include "core/KeptText.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "dialog/DialogContentManager.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/GameEventManager.h"
#include "dialog/NeedTags.h"
#include "dialog/PawnDialogManager.h"
#include "social/SocialManager.h"
#include "support/TalkTest.h"
#include "tables/LanguageConfig.h"
#include "world/sky/WeatherManager.h"

#include <set>

namespace seaside {

using namespace talk;

class PagesTest : public TalkTest {};

// Two extra characters keep families with a common beginning apart: "bargin" may draw "bargin_0"
// but not "bargin_win_0", and the cut-off "bargi" draws nothing. A family name need not be a page
// itself, as the failed lookup of "bargin" shows.
TEST_F(PagesTest, AFamilyIsItsIdAndTwoMoreCharacters) {
  const std::pair<const char*, std::set<std::string>> families[] = {
      {"bargin", {"bargin_0"}},
      {"bargin_win", {"bargin_win_0", "bargin_win_1"}},
      {"knight_0_1", {"knight_0_1"}},
      {"houhai_sale_fund", {"houhai_sale_fund_0", "houhai_sale_fund_2"}}};
  for (const auto& [family, members] : families) {
    std::set<std::string> drawn;
    // Forty draws make both pages of a pair turn up almost surely: at even odds, one stays away
    // with a chance of 2 in 2^40. Comparing whole sets also catches a page from another family.
    for (int i = 0; i < 40; ++i) drawn.insert(Dialogs().GetRandomFeatureDialog(family)->id);
    EXPECT_EQ(drawn, members);
  }
  EXPECT_FALSE(Dialogs().GetRandomFeatureDialog("bargi"));
  EXPECT_FALSE(Dialogs().GetFeatureDialog("bargin"));
  // The same name gives two results: drawn as a family it has an option to choose, looked up as an
  // exact id it has none.
  EXPECT_EQ(Dialogs().GetRandomFeatureDialog("tao_lin_farm_task_finished")->selection_list.at(0)->content,
            "嗯，我会的");
  EXPECT_TRUE(Dialogs().GetFeatureDialog("tao_lin_farm_task_finished")->selection_list.empty());
}

TEST_F(PagesTest, AnAnswerRunsBeforeItsPageGoesAndTheNextOneComes) {
  Texts heard;
  // The returned lambda takes any arguments, so one helper fits callbacks of different signatures.
  // It holds heard by reference, so it must not run after the test has ended.
  const auto note = [&](const char* what) { return [&heard, what](auto...) { heard.push_back(what); }; };
  const auto listening = std::make_shared<int>();
  InGameManager::instance->MsgDispatcher().AddListener(
      MESSAGE_TYPE::ON_INVOKE_DIALOG_TRIGGER,
      [&](const AH_Message& message) { heard.push_back(message.Param<std::string>(1)); }, "test", listening);
  // The & splits the text into two pages linked by _next_dialog, and #name# becomes the speaker's
  // name once the page is shown.
  const Page first = Pages("#name#在问&然后呢");
  first->_invokeTriggers = {"shy", "happy"};
  first->_on_hide = note("hidden");
  first->_next_dialog->_on_show = note("next");
  first->selection_list = {Option("走了"), FeatureSelection::CreateTriggerSelection("触发", "wave")};
  // Marked as final, this option moves behind the one the caller passes in, so the order offered
  // is 触发, 再问, 走了 although it stands first in the page's own list.
  first->selection_list[0]->isFinallySelection = true;
  const Ref<PlayerState> speaker = Somebody("xiao_wan");
  Dialogs().AddFeatureInvokeCell("wave", nullptr, Player(), note("answered"));

  // Neither of these two is the player, so the callback must stay silent: "overheard" is missing
  // from the expected list below.
  Dialogs().InvokeDownDialog(first, Answers(), speaker, Somebody("a_qiang"), note("overheard"));
  Dialogs().InvokeDownDialog(first, {Option("再问")}, speaker, Player(), note("shown"), note("caller"));
  EXPECT_EQ(Said(), "小婉在问");
  EXPECT_EQ(speaker->_nearestEmojiType, NearestEmojiType::HAPPY);
  EXPECT_EQ(Offered(), (Texts{"触发", "再问", "走了"}));
  Choose("触发");
  ReadToTheEnd();
  EXPECT_EQ(heard, (Texts{"shown", "shy", "happy", "answered", "caller", "hidden", "next"}));
}

TEST_F(PagesTest, ATalkLastsUntilThePlayerIsFreeAgain) {
  PawnDialogManager& talks = InGameManager::instance->PawnDialogMgr();
  const Ref<PlayerState> other = Somebody("ding_wei");
  talks.OnMainPlayerInvokeDialog(other);
  // A second call for the same person must change nothing; the talk still has to end with a single
  // read to the end.
  talks.OnMainPlayerInvokeDialog(other);
  Say(other, Text("你好"));
  Play(0.5f);
  EXPECT_TRUE(other->IsInDialog());
  // Somebody who is already talking can't be drawn into a talk with a third person.
  EXPECT_FALSE(talks.CanInvokeDialog(other->Controller(), Somebody("a_qiang")->Controller()));
  ReadToTheEnd();
  Play(0.1f);
  EXPECT_FALSE(other->IsInDialog() || Player()->IsInDialog() || talks.GetDialog(other->Controller()));
}

// Each row gives a condition, the hour, the friendliness and the expected answer. The rows sit on
// the edges: "friend" starts at 1200, "middle_friendly" at 2701, "midnight" is over at 5 and
// "sunny" at 18 in spite of the sun set above. Conditions that can't be understood fail even when
// negated, as "!nonsense" shows, and a number that isn't one, as in "player_charm_ge_x", fails
// too.
TEST_F(PagesTest, ConditionsOfLines) {
  PlayerState& speaker = *Somebody("xiao_wan");
  InGameManager::instance->WeatherMgr().SetTWeather(WeatherType::SUN_);
  Player()->_thisMeili = 5;
  const struct {
    const char* tag;
    int hour, friendly;
    bool holds;
  } cases[] = {{"friend", 8, 1199, false},
               {"friend", 8, 1200, true},
               {"low_friendly|middle_friendly|high_friendly", 8, 2700, false},
               {"middle_friendly", 8, 2701, true},
               {"midnight & morning", 4, 0, true},
               {"midnight", 5, 0, false},
               {"sunny", 17, 0, true},
               {"sunny", 18, 0, false},
               {"rain|!boy", 8, 0, true},
               {"girl&!young", 8, 0, false},
               {"player_charm_ge_5", 8, 0, true},
               {"player_charm_ge_6", 8, 0, false},
               {"player_charm_ge_x", 8, 0, false},
               {"random_0", 8, 0, false},
               {"!random_100", 8, 0, false},
               {"in_scene:scene_yico", 8, 0, false},
               {"clothing_tag_Cute", 8, 0, false},
               {"!nonsense", 8, 0, false},
               {"girl|young&girl", 8, 0, false}};
  for (const auto& [tag, hour, friendly, holds] : cases) {
    Clock().DirectSetTime(hour, 0);
    // Hour and friendliness are written anew for each row, so no row depends on what the one
    // before it left behind.
    InGameManager::instance->SocialMgr().GetPlayerFetter("xiao_wan", "player")->_friendly = friendly;
    EXPECT_EQ(NeedTags::CheckTagComplexCondition(tag, speaker), holds) << tag;
  }
}

TEST_F(PagesTest, WhatManyPeopleSayIsPoliteOnlyFromThoseWhoArePolite) {
  LanguageConfig row;
  row.ID = "测试{0}吗";
  row.Korean = "시험 {0}?";
  row.PoliteKorean = "시험 {0}요?";
  row.Japanese = "試験{0}？";
  LanguageConfig::Rows().Set(row);
  auto& languages = ConfigManager::instance->PlayerConfig()._allLangConfig;
  const auto usual = languages;
  const std::tuple<LanguageType, const char*, const char*> cases[] = {
      {LanguageType::Koeran_, "gu_xin_ran", "시험 1요?"},
      {LanguageType::Koeran_, "fu_meng", "시험 1?"},
      {LanguageType::Japanese_, "gu_xin_ran", "試験1？"}};
  for (const auto& [language, speaker, said] : cases) {
    // Every entry gets the same language while the list keeps its length, so it doesn't matter
    // which entry is consulted.
    languages.assign(usual.size(), {language, ""});
    Say(Somebody(speaker), Text(KeptText(row.ID, {1})));
    EXPECT_EQ(Said(), said);
    ReadToTheEnd();
  }

  // Li Yi speaks plainly in Japanese, too, but only to a lover.
  row.PoliteJapanese = "試験{0}ですか？";
  LanguageConfig::Rows().Set(row);
  SocialManager& social = InGameManager::instance->SocialMgr();
  // The languages are still Japanese here from the last case of the loop. InOwnWords returns the
  // row's text with {0} unfilled, which is why it can be compared with the row directly.
  EXPECT_EQ(Somebody("li_yi")->InOwnWords(row.ID), row.PoliteJapanese);
  EXPECT_TRUE(social.SetLover("player", "li_yi"));
  EXPECT_EQ(Somebody("li_yi")->InOwnWords(row.ID), row.Japanese);
  social.SetBreakLover("player", "li_yi");
  languages = usual;
}

// Lines not yet used come first: three calls give three different lines, and only the fourth
// repeats one. A use adds 2 to a line's count and a new day takes 1 away, down to 0 at the least.
// So 2, 2 and 4 become 0, 0 and 1 after three days.
TEST_F(PagesTest, LinesTakeTurnsAndRecoverDayByDay) {
  DialogContentManager& lines = DialogContentManager::Instance();
  const auto next = [&] { return lines.GetDialogContentByScene("after_tryon_cloth", "ding_wu", true); };
  // Reads the counts out of the save, as a multiset because it is left open which line is
  // repeated.
  const auto counts = [&] {
    std::multiset<int> found;
    const Json saved = lines.ArchiveSave();
    for (const Json& record : saved["pawn_dialog_data_dict"].Items())
      for (const Json& use : record["value"]["use_dialog_dict"].Items())
        if (use["id"].AsText().starts_with("ding_wu_after_tryon_cloth_")) found.insert(use["count"].AsInt());
    return found;
  };
  EXPECT_EQ((std::set{next(), next(), next()}).size(), 3u);
  const DialogContent* again = next();
  EXPECT_EQ(Dialogs().GetFeatureDialog(again->PageId())->content, again->content);
  const Json saved = lines.ArchiveSave();
  for (int day = 0; day < 3; ++day) lines.onNewDay();
  EXPECT_EQ(counts(), (std::multiset{0, 0, 1}));
  lines.ArchiveLoad(saved);
  EXPECT_EQ(counts(), (std::multiset{2, 2, 4}));
  EXPECT_FALSE(lines.GetDialogContentByScene("after_tryon_cloth", "tao_lin", true));
  EXPECT_FALSE(lines.GetRandomDialogContentByScene("reply_gift_good", "nobody"));
}

TEST_F(PagesTest, ALineForTheEveningDoesNotComeEveryEvening) {
  constexpr int kDays = 12;
  DialogContentManager& lines = DialogContentManager::Instance();
  int evenings = 0;
  for (int day = 0; day < kDays; ++day) {
    const DialogContent* line = nullptr;
    // Each hour overwrites line, so only the answer given at 19 o'clock is counted. The earlier
    // requests stand for a day on which the same person is asked again and again.
    for (int hour = 9; hour < 20; ++hour) {
      Clock().DirectSetTime(hour, 0);
      line = lines.GetDialogContentByScene("self_expression", "ding_bu_er", false);
    }
    evenings += line->need_tags == std::vector<std::string>{"night"};
    lines.onNewDay();
  }
  EXPECT_GT(evenings, 0);
  EXPECT_LT(evenings, kDays / 2);
}

// A card's own callback runs when the card appears, before any button is pressed; a choice's
// callback runs on its click. The second card waits until the first one has been answered.
TEST_F(PagesTest, EventCardsComeOneAfterAnotherAndActWhenShown) {
  Texts heard;
  const auto asking = GameEventManager::CreateDelegateEvent("二", "要吗", [&] { heard.push_back("second"); });
  asking->_choiceList = {{"不要", nullptr}, {"要", [&] { heard.push_back("yes"); }}};
  InGameManager::instance->GameEventMgr().AddGameEvent(
      GameEventManager::CreateDelegateEvent("一", "好了", [&] { heard.push_back("first"); }));
  InGameManager::instance->GameEventMgr().AddGameEvent(asking);
  Hero().SetIsInUseItem(true);
  Play(1);
  EXPECT_EQ(heard, Texts()) << "the player isn't free";
  Hero().SetIsInUseItem(false);
  // Looks the buttons up afresh on every call, since they change from card to card: one for a card
  // without choices, two for the card with two.
  const auto buttons = [] { return UIManager::instance->GetPanel("EventPanel")->Host().AllBelow<GButton>(); };
  Play(3);
  EXPECT_EQ(heard, Texts{"first"});
  ASSERT_EQ(buttons().size(), 1u);
  buttons()[0]->onClick();
  Play(1.5f);
  ASSERT_EQ(buttons().size(), 2u);
  buttons()[1]->onClick();
  EXPECT_EQ(heard, (Texts{"first", "second", "yes"}));
}

}  // namespace seaside
