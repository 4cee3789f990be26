/*
 * Plays card debates on the real fight system, frame by frame, and checks sense, shields, states,
 * hands and what a won or lost debate leads to. Begin waits for the player's turn, Reset puts a
 * side into a known state, Play strikes with a card made on the spot, and Pass hands the turn to
 * an opponent whose hand is chosen by the test. Effects land only after some frames, so time has
 * to run before values are read. The last two tests need no fight: they check the player's card
 * collection and a trial that counts stars.
 */
#include "dialog/FeatureSelection.h"
#include "engine/assets/Templates.h"
#include "minigames/CardFightSystem.h"
#include "minigames/panels/RandomExtractCardPanel.h"
#include "social/SocialManager.h"
#include "support/TownTest.h"
#include "tables/CardConfig.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

namespace seaside {
namespace {

class CardFightTest : public TownTest {
 protected:
  static CardFightSystem& Fight() { return *CardFightSystem::instance; }
  static CardPlayer& Me() { return Fight().PlayerMe(); }
  static CardPlayer& Other() { return Fight().Player_Enemy(); }
  static Ref<PlayerState> Opponent() { return PawnManager::instance->GetPlayerByPeopleNameId("fu_meng"); }

  static void RunUntil(const std::function<bool()>& isDone) {
    // Gives up after 2000 frames of 0.1, or 200 seconds. A failed assertion here leaves only this
    // function, and the test itself goes on.
    for (int frame = 0; frame < 2000 && !isDone(); ++frame) RunFrame(0.1f);
    ASSERT_TRUE(isDone());
  }
  static void Run(float seconds) {
    for (int frame = 0; frame < seconds * 10; ++frame) RunFrame(0.1f);
  }
  // It is the player's turn, and nobody has luck.
  void Begin() {
    Fight().CreateNewFight(Opponent(), "辩论切磋", 0, [this](bool hasWon) { outcome = hasWon; });
    RunUntil([] { return Fight().IsChoosing(Me()); });
    // Set only once the fight has begun and the turn has come. The opponent's luck is taken away
    // in Pass.
    Me()._critRate = 0;
  }
  static void Reset(CardPlayer& side, int sense, int shield, const char* buff) {
    side.SetBlood(sense);
    side.SetDefenseVal(shield);
    // Energy and the counts of cards played go back as well, so that one case does not limit or
    // strengthen the next. A null buff means none; any other lasts 2 rounds.
    side._thisActionCount = 3;
    side._use_cardType_num_arr = {};
    for (const CardBuff& held : side.CardBuffList()) side.RemoveBuff(held._buffId);
    if (buff) side.AddBuff(buff, 2);
  }
  static void Play(const std::string& id, int level = 1) {
    const auto card = std::make_shared<Card>(id);
    card->_starLevel = level;
    // The card never was in the hand, so its owner has to be named here for the fight to know
    // whose it is.
    card->_owningPlayerUUID = Me().PlayerUUID();
    Fight().PlayerChoiceCard(Me(), card);
  }
  // Ends the player's turn. The opponent has just these cards, and no luck.
  static void Pass(std::initializer_list<const char*> cards, int energy) {
    // The hand that was dealt goes first, so the opponent can choose only among the given cards.
    for (const std::shared_ptr<Card>& card : CardPlayer::Cards(Other().Hand())) Other().RemoveCard(card);
    for (const char* id : cards) {
      Other().AddCard(std::make_shared<Card>(id));
      Other().Hand().back()->_owningPlayerUUID = Other().PlayerUUID();
    }
    Other()._thisActionCount = energy;
    Other()._critRate = 0;
    Fight().OnPlayerFinishChooseCard(Me());
  }
  void TearDown() override {
    // The fight is shared by all tests. It has to be off the stage, with its closing panel hidden,
    // before another can begin.
    Fight().ForceCancelFight();
    UIManager::instance->HidePanel(UIPanelIndex::CardComprehendPanel);
    RunUntil([] { return !Fight().IsOnStage(); });
  }

  // Stays empty until the fight reports its end, which tells a loss from an end not yet told.
  std::optional<bool> outcome;
};

TEST_F(CardFightTest, CardsAndBuffsChangeSenseAndShield) {
  struct Case {
    const char* card;
    int level;
    const char *myBuff, *otherBuff;
    int myShield, otherShield;
    std::array<int, 4> after;  // from a sense of 20: mine and the other's, then the shields
  };
  // At level 2 shui_fu strikes for 5. A shield of 3 lets 2 through and is used up; yu_mei on the
  // target makes it 7, zi_bei on the striker 2, both rounded down. With gang_jing a strike of 6
  // also comes back: my shield of 2 takes its part and 4 are lost. The card hou_ji_bo_fa turns a
  // shield of 7 into a strike of 7.
  const Case cases[] = {
      {"shui_fu", 2, nullptr, nullptr, 0, 0, {20, 15, 0, 0}},
      {"shui_fu", 2, nullptr, nullptr, 0, 3, {20, 18, 0, 0}},
      {"zhi_ji_xin_ling", 1, nullptr, nullptr, 0, 6, {20, 16, 0, 6}},
      {"shui_fu", 2, nullptr, "yu_mei", 0, 0, {20, 13, 0, 0}},
      {"shui_fu", 2, "zi_bei", nullptr, 0, 0, {20, 18, 0, 0}},
      {"kou_tu_fen_fang", 1, "bian_cai_wu_ai", nullptr, 0, 0, {20, 7, 0, 0}},
      {"shui_fu", 2, "da_zhi_ruo_yu", nullptr, 0, 0, {20, 20, 0, 0}},
      {"zui_pao", 2, nullptr, "gang_jing", 2, 10, {16, 20, 0, 4}},
      {"you_pian", 3, nullptr, nullptr, 0, 0, {24, 14, 0, 0}},
      {"yu_chu_jing_ren", 1, nullptr, nullptr, 0, 0, {20, 13, 0, 0}},
      {"hou_ji_bo_fa", 1, nullptr, nullptr, 7, 0, {20, 13, 0, 0}},
      {"jie_li_yi_bian", 1, nullptr, nullptr, 0, 0, {20, 17, 0, 0}},
      {"fu_pan", 1, nullptr, nullptr, 4, 0, {20, 20, 8, 0}},
      {"tan_cheng", 1, nullptr, nullptr, 4, 9, {20, 20, 0, 0}},
      {"tian_ren_he_yi", 1, "mi_hu", nullptr, 0, 0, {30, 20, 0, 0}},
  };
  Begin();
  for (const Case& one : cases) {
    Reset(Me(), 20, one.myShield, one.myBuff);
    Reset(Other(), 20, one.otherShield, one.otherBuff);
    Play(one.card, one.level);
    // Long enough for the card to act before the sides are compared and reset.
    Run(2.5f);
    EXPECT_EQ((std::array{Me().Blood(), Other().Blood(), Me().DefenseVal(), Other().DefenseVal()}), one.after)
        << one.card;
  }

  Reset(Me(), 20, 0, "yu_mei");
  Reset(Other(), 20, 0, "xin_wu_suo_zhu");
  Play("se_you");
  Run(1.2f);
  // The state xin_wu_suo_zhu keeps mi_hu away and is not used up by it: it still has 2 rounds when
  // the next card exchanges the states of both sides.
  EXPECT_EQ(Other().BuffRounds("mi_hu"), 0);
  Play("xin_ling_gou_tong");
  EXPECT_EQ(Me().BuffRounds("xin_wu_suo_zhu"), 2);
  EXPECT_EQ(Other().BuffRounds("yu_mei"), 2);
  EXPECT_EQ(Me().BuffRounds("yu_mei"), 0);
}

// Both give each other a state that halves strikes, and one that costs 2 in a round. In the end one is given
// that makes the giver's own strikes stronger.
TEST_F(CardFightTest, AStateFromTheOtherSideActsForAsManyRoundsAsItSays) {
  const auto untilRound = [](int round) {
    RunUntil([round] { return Fight().ThisRoundCount() == round && Fight().IsChoosing(Me()); });
    // The rate is set to 0 again for every turn, since a lucky strike would break the sums below.
    Me()._critRate = 0;
  };
  Begin();
  Reset(Me(), 30, 0, nullptr);
  Reset(Other(), 30, 0, nullptr);
  Play("wu_ru");
  Play("se_you");
  Run(2.5f);
  Pass({"se_you", "wu_ru", "shui_fu"}, 2);
  untilRound(2);
  // At level 1 shui_fu strikes for 3, halved and rounded down to 1. My 30 loses that and the 2 of
  // the other state; the opponent has not been struck yet and loses only the 2.
  EXPECT_EQ(std::pair(Me().Blood(), Other().Blood()), std::pair(30 - 1 - 2, 30 - 2));
  Play("shui_fu");
  Run(1.2f);
  Pass({"shui_fu"}, 1);
  untilRound(3);
  // My strike is still halved, to 1, while the opponent's does its full 3 again: each state has
  // hindered one turn of its bearer and is gone.
  EXPECT_EQ(std::pair(Me().Blood(), Other().Blood()), std::pair(27 - 3, 28 - 1));
  Play("hua_yan_qiao_yu");
  Play("shui_fu");
  Run(2.5f);
  Pass({}, 0);
  untilRound(4);
  Play("shui_fu");
  Run(1.2f);
  // The stronger strike of round 3 took 4, which is 3 and a half more, rounded down. In round 4 it
  // is 3 again.
  EXPECT_EQ(Other().Blood(), 27 - 4 - 3);
}

TEST_F(CardFightTest, EveryCardCanBePlayedAndHandsKeepTheirLimit) {
  Begin();
  const Heard heard;
  for (const std::string& id : CardConfig::GetKeys()) {
    if (id == "xiu_xi") continue;  // ends the turn
    // With zi_bei my strikes are halved, which helps the opponent to outlast a card at its highest
    // level. The fight must still be on after the last card.
    Reset(Me(), 30, 0, "zi_bei");
    Reset(Other(), 30, 0, nullptr);
    Play(id, CardConfig::GetData(id)->MaxLevel);
    Run(2.2f);
    // Played cards do not come from the hand, so drawn ones pile up against the limit of 9.
    ASSERT_LE(Me().GetCardCount(), 9) << id;
  }
  EXPECT_TRUE(Fight().IsChoosing(Me()));
  EXPECT_EQ(heard.lines, std::vector<std::string>());
}

TEST_F(CardFightTest, AWinIsToldOnceTheTalksTimeHasPassed) {
  const int points = Player()->GetNegotiationVal(), pauses = ClockManager::instance->PauseGameCount();
  Begin();
  const int began = Clock().SecondTimeStamp();
  // Exactly what one shui_fu at level 1 takes.
  Other().SetBlood(3);
  Play("shui_fu");
  RunUntil([] { return !Fight().IsInFight(); });
  // Asks whether there is an outcome at all, not whether it was a win: the fight is over, but
  // nobody has been told.
  EXPECT_FALSE(outcome);
  UIManager::instance->HidePanel(UIPanelIndex::CardComprehendPanel);
  RunUntil([this] { return outcome.has_value(); });
  EXPECT_TRUE(*outcome);
  // The talk costs game time, at least 770 seconds on the clock, and whatever paused the game for
  // it has to let it go again.
  EXPECT_GE(Clock().SecondTimeStamp() - began, 770);
  EXPECT_EQ(Player()->GetNegotiationVal(), points + 2);
  EXPECT_EQ(ClockManager::instance->PauseGameCount(), pauses);
}

TEST_F(CardFightTest, AWonDebateMakesFriends) {
  SocialManager& social = InGameManager::instance->SocialMgr();
  const auto friendly = [&] { return social.GetPlayerFetter("fu_meng", "player")->_friendly; };
  const int before = friendly();
  // The fight starts from the first choice of the dialog and not through Begin, so luck is not
  // taken away; with a sense of 1 the opponent falls to any strike.
  SocialManager::CreateWishDialogById("negotation", "fu_meng")
      ->_selections.at(0)
      ->selection_callback(*Opponent(), Player());
  RunUntil([] { return Fight().IsChoosing(Me()); });
  Reset(Other(), 1, 0, nullptr);
  Play("shui_fu");
  RunUntil([] { return !Fight().IsInFight(); });
  UIManager::instance->HidePanel(UIPanelIndex::CardComprehendPanel);
  RunUntil([&] { return friendly() != before; });
  EXPECT_EQ(friendly(), before + 40);
}

TEST_F(CardFightTest, WhoLeavesLosesEvenWithAWinningStrikeUnderWay) {
  Begin();
  Other().SetBlood(1);
  Play("shui_fu");
  // The card has been played but has not struck yet. Leaving now must count as a loss, and the
  // late strike must not turn it into a win.
  Run(0.3f);
  Fight().ForceCancelFight();
  RunUntil([this] { return outcome.has_value(); });
  EXPECT_FALSE(*outcome);
  Begin();  // nothing of it is left for the next one
  EXPECT_EQ(Fight().ThisRoundCount(), 1);
}

TEST_F(CardFightTest, TheOpponentPlaysItsCheapestCardsWhileItCan) {
  Begin();
  Pass({"kou_tu_fen_fang", "huai_yi", "fu_pan"}, 2);
  // Looks at the opponent before the next round can change its hand. With 2 energy it played one
  // of three cards.
  RunUntil([] { return Fight().TState() == FightState::ROUND_ENDING; });
  EXPECT_EQ(Other().DefenseVal(), 2);
  EXPECT_EQ(Other().GetCardCount(), 2);
}

TEST_F(CardFightTest, NobodyOwnsFiveOfAKindAndLockedCardsStayOutOfTheDeck) {
  const auto before = Player()->AllPlayeCard();
  // Four copies are accepted, the fifth is refused.
  for (int copy = 1; copy <= 5; ++copy)
    EXPECT_EQ(Player()->AddPlayerCard(std::make_shared<Card>("pua")), copy < 5);
  Player()->AddNewLockedsCard("gang");
  // Marks the locked card as chosen by hand. It still must not reach the deck, nor do the four new
  // copies, which nobody chose.
  Player()->AllPlayeCard().back()->_inUse = true;
  EXPECT_EQ(Player()->GetUsePlayerCardListCopy().size(), before.size());
  Player()->SetAllPlayeCard({});
  EXPECT_FLOAT_EQ(Player()->GetNegotationLevel(), 4);
  Player()->SetAllPlayeCard(before);
}

TEST_F(CardFightTest, ATrialCountsTheStarsThatWereDealt) {
  const auto before = Player()->AllPlayeCard();
  Player()->SetAllPlayeCard({before[0], before[1]});  // two red ones, for three places
  const auto trial = Templates::instance()
                         .Create("RandomExtractCardPanel", UIManager::instance->Host())
                         ->Get<RandomExtractCardPanel>();
  trial->Init();
  std::string heard;
  trial->onBigSuccess = [&] { heard += "big "; };
  trial->onSuccess = [&] { heard += "won "; };
  trial->onFailed = [&] { heard += "lost "; };
  // Two red stars are dealt each time. One more than needed is a big success, so a need of 1 gives
  // that; a need of 2 is just met; a need of 3 is missed. The same panel runs all three, so it
  // must count afresh, and it calls one handler for each.
  for (const int red : {1, 2, 3}) {
    trial->need_star_val_list = {red, 0, 0, 0};
    trial->reward_star_val_list = {red + 1, 0, 0, 0};
    trial->ShowPanel();
    trial->BeginExtract();
    Run(3.5f);
  }
  EXPECT_EQ(heard, "big won lost ");
  Player()->SetAllPlayeCard(before);
}

}  // namespace
}  // namespace seaside
