/*
 * Checks how friendliness between the player and the townspeople rises, wears off, is saved and
 * steers what people say or accept. Deeds go in through the social manager or a role's
 * PeopleInteract, and the results are read from the records that From and To give for a person.
 * Wishes are a second thread: they are queued per person, taken out by hour and tag, and their
 * selections run callbacks that change energy, friendliness or what holds the player. Limits are
 * tested on both sides, such as 299 and 300.
 */
#include "ai/AIController.h"
#include "characters/PawnGenData.h"
#include "characters/buffs/Buffs.h"
#include "characters/buffs/PawnBuffManager.h"
#include "core/Game.h"
#include "dialog/FeatureSelection.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_Bed.h"
#include "social/PeopleInteract.h"
#include "social/SocialManager.h"
#include "support/SocialTest.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneItemID.h"

namespace seaside {
namespace {

using RelationsTest = SocialTest;

// Buffs scale a gain together: 100 becomes 140 under one, but 80 where bi_zhi_bu_ji_II and
// ren_jian_ren_ai_I meet. Small gains still grow, 7 to 8 and 2 to 3, while the loss of 20 stays 20
// even under ren_jian_ren_ai_III.
TEST_F(RelationsTest, ThePlayersMoodChangesGainsButNotLosses) {
  const struct {
    std::vector<std::string> buffs;
    int change, result;
  } cases[] = {{{}, 100, 100},
               {{"ren_jian_ren_ai_II"}, 100, 140},
               {{"ren_jian_ren_ai_I"}, 7, 8},
               {{"ren_jian_ren_ai_I"}, 2, 3},
               {{"bi_zhi_bu_ji_II", "ren_jian_ren_ai_I"}, 100, 80},
               {{"ren_jian_ren_ai_III"}, -20, -20}};
  for (const auto& [buffs, change, result] : cases) {
    SetRelation("tang_hai", 0);
    for (const std::string& id : buffs) Player()->BuffMgr()->AddBuff(Buffs::CreateBuffById(id, Player()));
    RunFrame();
    Social().AddFriendly(Person("tang_hai"), change);
    EXPECT_EQ(From("tang_hai")._friendly, result);
    EXPECT_EQ(To("tang_hai")._friendly, result);
    // A buff is found again by its id used as a tag. One left behind would change the gain of the
    // next case.
    for (const std::string& id : buffs) Player()->BuffMgr()->RemoveBuffHasTags({id});
    RunFrame();
  }
  // All cases touch the same person, who must not be counted again with each gain.
  EXPECT_EQ(Social().GetPlayerKnowedPeopleNumber(), 1);
}

// With _thisMeili at 3 the player's first talk brings 13, where two townspeople get 10 from
// theirs. The second talk raises _dayDialogCount to 2 and leaves the 13 alone.
TEST_F(RelationsTest, OnlyTheFirstTalkOfADayCounts) {
  Player()->_thisMeili = 3;
  for (int i = 0; i < 2; ++i) Social().OnInvokeDialog("player", "tang_hai");
  Social().OnInvokeDialog("tang_hai", "liu_fang");
  EXPECT_EQ(From("tang_hai")._friendly, 13);
  EXPECT_EQ(From("tang_hai")._dayDialogCount, 2);
  EXPECT_EQ(Social().GetPlayerFriendly("liu_fang", "tang_hai"), 10);
}

// Manners count from a friendliness of 300 on: tang_hai loses 4 and liu_fang, at 299, loses 2,
// though both hold the same manner, so its -25 is worth -2 for the day. li_ni goes from 3 to 0.
// The third value of a manner is its life in days: with 2 it survives the first update and is gone
// after the second.
TEST_F(RelationsTest, ADayAddsTheMannersOfFriendsAndWearsAllDown) {
  SetRelation("tang_hai", 300);
  SetRelation("liu_fang", 299);
  SetRelation("li_ni", 3, true);
  From("tang_hai")._mannerList = From("liu_fang")._mannerList = {{"you_refuse_date", -25, 2, false}};
  To("tang_hai")._dayGiftCount = 1;
  Clock().dayUpdate();
  EXPECT_EQ(From("tang_hai")._friendly, 296);
  EXPECT_EQ(From("liu_fang")._friendly, 297);
  EXPECT_EQ(From("li_ni")._friendly, 0);
  EXPECT_EQ(To("tang_hai")._dayGiftCount, 0);
  EXPECT_TRUE(From("tang_hai").GetManner("you_refuse_date"));
  Clock().dayUpdate();
  EXPECT_FALSE(From("tang_hai").GetManner("you_refuse_date"));
}

TEST_F(RelationsTest, MannersFollowTraitsAndLastAsLongAsTheirRowSays) {
  PlayerFetter& relation = From("tang_hai");
  // A manner that isn't held reads as 0, which lets one comparison cover the rules that apply and
  // the one that doesn't.
  const auto value = [&](const char* id) {
    return relation.GetManner(id) ? relation.GetManner(id)->_thisMannerVal : 0;
  };
  Person("tang_hai")._character_list = {"love_money", "open"};
  Player()->_val_money.SetThisVal(5999);
  Player()->_val_popularty.SetThisVal(1000);
  relation._dayDialogCount = 21;
  relation.UpdateManner(MannerFunc::RulesOf(Person("tang_hai")), *Player());
  EXPECT_EQ(std::vector({value("like_money"), value("popularty_high"), value("close_contact"),
                         value("too_much_contact")}),
            std::vector({-10, 10, 20, 0}));

  Player()->_val_money.SetThisVal(6000);
  Player()->_val_popularty.SetThisVal(500);
  relation._dayDialogCount = 0;
  // No talk feeds close_contact any more, yet its 20 outlasts two further updates and goes with
  // the third. The other manners hold at 20 all along, so the totals run 40, 40, 20.
  for (const int closeContact : {20, 20, 0}) {
    relation.UpdateManner(MannerFunc::RulesOf(Person("tang_hai")), *Player());
    EXPECT_EQ(relation.TotalMannerVal(), 20 + closeContact);
  }
  // UpdateManner isn't called for liu_fang here: the opinion has to come from the talk itself.
  Player()->_val_popularty.SetThisVal(2000);
  Social().OnInvokeDialog("player", "liu_fang");
  EXPECT_TRUE(From("liu_fang").GetManner("popularty_so_high")) << "an opinion at first sight";
}

TEST_F(RelationsTest, OneLoverAtATimeAndAllOfItIsSaved) {
  EXPECT_TRUE(Social().SetLover("player", "li_ni"));
  // The player is named second this time, and his lover still stands in the way: the check covers
  // both sides of the pair.
  EXPECT_FALSE(Social().SetLover("fu_meng", "player"));
  Social().AddFriendly(Person("li_ni"), 2500);
  const int manners = From("li_ni").TotalMannerVal();
  Json saved = Social().ArchiveSave();
  ASSERT_EQ(saved["player_fetter_list"].Size(), 2u) << "strangers are left out";
  saved["player_fetter_list"].Push(
      Json::MakeObject({{"player_0_id", "chirstmas_man"}, {"player_1_id", "player"}, {"friendly", 424}}));
  Social().OnGameStart();
  // The list is emptied before the load, so that the total compared below has to come out of the
  // saved data.
  From("li_ni")._mannerList.clear();
  Social().ArchiveLoad(saved);
  EXPECT_TRUE(Person("li_ni").IsLover());
  EXPECT_EQ(From("li_ni")._friendly, 2500);
  EXPECT_EQ(From("li_ni").TotalMannerVal(), manners);
  // The day's wear passes by the added record, which still ends the list with its 424. Somebody at
  // 299 lost 2 in a day in the test above.
  Clock().dayUpdate();
  EXPECT_EQ(Social().ArchiveSave()["player_fetter_list"].Items().back()["friendly"], 424)
      << "who comes once a year finds his friends again";

  // Breaking up cuts a friendliness of some 2500 down to 300 and frees the player. The pair is
  // named in the opposite order to SetLover.
  Social().SetBreakLover("li_ni", "player");
  EXPECT_FALSE(Social().GetHasLover("player"));
  EXPECT_EQ(To("li_ni")._friendly, 300);
}

// Each pass adds a wish of an unknown id to the saved data before loading it. The next pass must
// again find one wish, so a load replaces the queue, drops what it can't create and doubles
// nothing. Clearing the queue at the start is what makes one the right number.
TEST_F(RelationsTest, WhatWaitsToBeSaidIsTheSameAfterEachLoad) {
  Social().ClearWishDialog("li_ni");
  const SocialManager::Wish wish = SocialManager::CreateWishDialogById("player_wish", "li_ni");
  wish->_dialog_content = "Good morning!&This is for you.";
  wish->_give_begItem_list = {Stack("bao_zi")};
  Social().AddPlayerWishDialog("li_ni", wish);
  for (int load = 0; load < 3; ++load) {
    Json saved = Social().ArchiveSave();
    Json& wishes = saved["wish_dialogs"]["li_ni"];
    ASSERT_EQ(wishes.Size(), 1u);
    wishes.Push(Json::MakeObject({{"id", "no_such_wish"}}));
    Social().ArchiveLoad(saved);
  }
  const auto said = Social().GetAndRemoveWishDialog("li_ni", SimpleTime(0, 9, 0, 0));
  ASSERT_TRUE(said);
  // The & parts a text into things said one after the other. The wish handed out carries the first
  // part and the item, and TakeRest fetches what follows.
  EXPECT_EQ(said->_dialog_content + "|" + Social().TakeRest(*said)->_dialog_content,
            "Good morning!|This is for you.");
  EXPECT_EQ(said->_give_begItem_list.size(), 1u);
  EXPECT_EQ(Social().GetPlayerWishDialogCount("li_ni"), 0);
}

TEST_F(RelationsTest, WishesWaitForTheirHourAndAnswersHaveAPrice) {
  const auto add = [](const char* kind, const char* text, const char* tag,
                      std::optional<SimpleTimeSection> hours) {
    const auto wish = SocialManager::CreateWishDialogById(kind, "li_ni");
    wish->_dialog_content = text;
    wish->_tag_list = {tag};
    wish->_time_section = hours;
    Social().AddPlayerWishDialog("li_ni", wish);
  };
  // A tag passed as without shuts wishes out, and one passed as with picks them. At 11 the kiss is
  // past its hours of 5 to 10 and the other wish is shut out by its tag, so nothing is left.
  const auto next = [](int hour, const char* without = "", const char* with = "") {
    return Social().GetAndRemoveWishDialog("li_ni", SimpleTime(0, hour, 0, 0), without, with);
  };
  add("kiss", "早&安&啊", "early", SimpleTimeSection(5, 10, false));
  add("player_wish", "忙", "work", {});
  EXPECT_FALSE(next(11, "work"));
  EXPECT_EQ(next(9, "", "work")->_dialog_content, "忙");
  const auto kiss = next(9);
  EXPECT_EQ(kiss->_dialog_content, "早");
  // Asking again within the hours brings the second part of the kiss; after that the queue has
  // nothing more for this hour.
  EXPECT_EQ(next(9)->_dialog_content, "安");
  EXPECT_FALSE(next(9));
  // Selection 1 is the refusal and costs 20, even if that leads below zero. It still works
  // although the wish left the queue some calls ago.
  kiss->_selections.at(1)->selection_callback(Person("li_ni"), Player());
  EXPECT_EQ(From("li_ni")._friendly, -20);
}

TEST_F(RelationsTest, AMassageRestsWhomItIsGivenToAndAKissNobody) {
  const int locks = Hero()._lockPlayerInputNum;
  // Energy starts at 50 in each case: who receives a massage ends at 70, who gives one at 30, and
  // a kiss changes nothing. The tolerance of 1 leaves room for what the frames themselves do to
  // it.
  for (const auto& [wish, energy] : {std::pair{"massage", 70}, {"need_massage", 30}, {"kiss", 50}}) {
    Player()->Host().SetPosition(Person("li_ni").Host().Position() + Vec3(0.8f, 0));
    Player()->_val_energy.SetThisVal(50);
    SocialManager::CreateWishDialogById(wish, "li_ni")
        ->_selections.at(0)
        ->selection_callback(Person("li_ni"), Player());
    // Forty steps of 0.1 let the act run out. Only then can the second state be None and the input
    // locks be back at the number read before the loop.
    for (int frame = 0; frame < 40; ++frame) RunFrame(0.1f);
    EXPECT_NEAR(Player()->_val_energy.ThisVal(), energy, 1) << wish;
    EXPECT_EQ(Player()->Controller()->SecondPState(), SecondPawnState::None) << wish;
    EXPECT_EQ(Hero()._lockPlayerInputNum, locks) << wish;
  }
}

using BedtimeTest = SocialTest;  // a game of its own: it ends asleep

TEST_F(BedtimeTest, SleepingTogetherNeedsABed) {
  const auto agree = [] {
    SocialManager::CreateWishDialogById("sleep_together", "li_ni")
        ->_selections.at(0)
        ->selection_callback(Person("li_ni"), Player());
  };
  // The yes counts even without a bed: friendliness stands at 10 afterwards, and the player isn't
  // locked.
  agree();
  EXPECT_FALSE(Player()->Controller()->LockPlayerInput()) << "there is no bed in the street";
  EXPECT_EQ(From("li_ni")._friendly, 10);

  const Ref<BaseScene> flat = BaseSceneManager::instance->GetScene("scene_como_room");
  BaseSceneManager::instance->DirectSetPawnSceneAndPos(Player()->Controller(),
                                                       flat->GetSceneCenterPosPair().pos, flat->SceneId());
  agree();
  for (int i = 0; i < 12; ++i) RunFrame(0.1f);
  EXPECT_EQ(Player()->Controller()->HoldPeopleItem().Get(), flat->ReleventHouseState()->GetBed().Get());
}

// ---- Giving and selling

// Somebody whose role knows no favourites, with tastes of the test's own.
PawnGenData& PlainTastes(Worker& role) {
  // Writes into the role's own data and not into a copy, so the tastes stay after the call and
  // hold for gifts and sales alike.
  PawnGenData& data = *role.GenData();
  data._loveItemList = {"ke_le"};
  data._dontfitItemList = {"bao_zi", "hong_mei_gui"};
  data._hateItemList = {"mian_bao"};
  data._loveTagList = {"flowers"};
  data._dontfitTagList = data._hateTagList = {};
  return data;
}

TEST_F(RelationsTest, AGiftCountsByTasteCharmAndNumber) {
  PlainTastes(Role("tang_hai"));
  // The change is for the whole stack: two ke_le bring 60, or 30 apiece, and three tu_dou with
  // charm 1 bring 18, or 6 apiece. Charm moves the amount but doesn't turn its sign: at 50,
  // mian_bao costs 2 instead of 10, and at -50, ke_le still brings 10 of its 30.
  const struct {
    const char* item;
    int number, charm, change;
  } cases[] = {{"ke_le", 2, 0, 60},        {"ke_le", 1, -50, 10},
               {"hong_mei_gui", 1, 0, -5}, {"bao_zi", 2, 50, -2},
               {"mian_bao", 1, 0, -10},    {"mian_bao", 1, 50, -2},
               {"tu_dou", 3, 1, 18},       {"xi_fu", 1, 0, 20},
               {"li_shi", 2, 0, 30},       {"bouquet_heart_full", 2, 5, 600}};
  for (const auto& [id, number, charm, change] : cases) {
    SetRelation("tang_hai", 0);
    Player()->_thisMeili = charm;
    Role<PeopleInteract>("tang_hai").GiveGift(PutInBag(id, number), number);
    EXPECT_EQ(From("tang_hai")._friendly, change) << id;
    EXPECT_TRUE(Player()->MainBeg()->GetIsEmpty()) << id;
  }
  // A task item is refused: it stays in the bag and uses up no gift of the day, which is why the
  // count is read first.
  const int gifts = To("tang_hai")._dayGiftCount;
  Role<PeopleInteract>("tang_hai").GiveGift(PutInBag("lang_zi_zhi_xin"), 1);
  EXPECT_FALSE(Player()->MainBeg()->GetIsEmpty()) << "it belongs to a task";
  EXPECT_EQ(To("tang_hai")._dayGiftCount, gifts);
}

TEST_F(RelationsTest, APartnerKeepsTheClothesThatPleaseWhereverTheyAreGiven) {
  // Two of three pieces are given, so one remains in the bag in every case. The partner's
  // inventory keeps both hei_lian_yi_qun, but no ke_le and no fen_se_kuan_li_mao, though those
  // leave the bag as well.
  const struct {
    const char *partner, *gift;
    size_t kept;
  } cases[] = {
      {"li_ni", "hei_lian_yi_qun", 2}, {"li_ni", "ke_le", 0}, {"sun_zhao_yun", "fen_se_kuan_li_mao", 0}};
  for (const auto& [partner, gift, kept] : cases) {
    SetRelation(partner, 900, /*isLover=*/true);
    const size_t before = Person(partner).inventory.size();
    Role<PeopleInteract>(partner).GiveGift(PutInBag(gift, 3), 2);
    EXPECT_EQ(Person(partner).inventory.size(), before + kept) << gift;
    EXPECT_EQ(Bag().GetItemNumber(gift), 1);
  }
}

TEST_F(RelationsTest, BuyersJudgeOtherwiseThanReceivers) {
  Worker& role = Role("fu_meng");
  PlainTastes(role);
  // One rose gathers tags as the test goes on, and each new tag outranks what was found before:
  // wanted, hated with bian_zhi, kSellsIt once it has both. As a gift it is unfit at the very
  // moment a buyer wants it.
  const auto rose = Stack("hong_mei_gui");
  EXPECT_EQ(role.CheckLoveItem(rose), Worker::kWants);
  EXPECT_EQ(role.EvaluateGiftPreference(rose), Worker::GiftPreference::Dontfit);
  rose->AddTag("bian_zhi");
  EXPECT_EQ(role.CheckLoveItem(rose), Worker::kHates);
  rose->AddTag("mlr_promotion");
  EXPECT_EQ(role.CheckLoveItem(rose), Worker::kSellsIt);
}

TEST_F(RelationsTest, TheMenuAllowsOneGiftAndFourSalesADay) {
  PutInBag("ke_le");
  const int now = Clock().SecondTimeStamp();
  // The gift option goes after one gift, whereas 推销 is offered in every row and decides when
  // chosen. It opens the panel if fewer than four sales were made and more than 10800 seconds have
  // passed since the last; exactly 10800 is too soon. With no sale today the wait doesn't apply,
  // as the first row shows with 0 seconds.
  const struct {
    int gifts, sales, secondsSinceSale;
    const char* options;
    bool buys;
  } cases[] = {{0, 0, 0, "赠送推销离开", true},
               {1, 1, 10800, "推销离开", false},
               {1, 3, 10801, "推销离开", true},
               {0, 4, 50000, "赠送推销离开", false}};
  for (const auto& [gifts, sales, secondsSinceSale, expected, buys] : cases) {
    To("tang_hai")._dayGiftCount = gifts;
    To("tang_hai")._daySellCount = sales;
    To("tang_hai")._lastSellTimeStamp = now - secondsSinceSale;
    std::string options;
    for (const auto& option : Role<PeopleInteract>("tang_hai").GetInteractOptions()) {
      options += option->content;
      // Both people are null here, so the option must already know who sells to whom.
      if (option->content == "推销") option->selection_callback(nullptr, nullptr);
    }
    EXPECT_EQ(options, expected);
    UIManager& panels = *UIManager::instance;
    EXPECT_EQ(panels.GetPanelStatus(UIPanelIndex::SelectItemPanel) == UIPanelStatus::OPEN, buys) << sales;
    // Left open, the panel would make the next case look like a sale.
    panels.HidePanel(UIPanelIndex::SelectItemPanel);
  }
}

TEST_F(RelationsTest, WhoSleepsIsNotTalkedTo) {
  AIController& sleeper = Role<AIController>("tang_hai");
  BaseSceneManager::instance->GetSceneItemID("lihuawan_bed_0")
      ->Host()
      .Get<SII_HoldPeople>()
      ->ToHoldPawn(&sleeper);
  Role<PeopleInteract>("tang_hai").OnSceneInteractItemSelected(Player()->Controller(), true);
  EXPECT_EQ(From("tang_hai")._dayDialogCount, 0);
  // The bed lets go again, so that tang_hai isn't still held when the suite goes on.
  sleeper.CheckAndUnHoldItem();
}

}  // namespace
}  // namespace seaside
