/*
 * Plays through the ways money and goods change hands: bargaining, the shop panel, exchanges,
 * prize draws and adverts. The tests mostly act as a player would, answering dialogs by their text
 * and pressing panel buttons, and then compare money and bag with the expected sums. Chance is fed
 * in through Random::Expect before a draw, and waiting is played out with Run. Where a test sets
 * no money itself, the expected amounts rely on the player starting with 1000.
 */
#include "dialog/FeatureDialog.h"
#include "dialog/menus/Menus.h"
#include "economy/Counter.h"
#include "economy/DealManager.h"
#include "economy/PrizeManager.h"
#include "economy/Seller.h"
#include "economy/panels/BuyPanel.h"
#include "economy/panels/PriceSetPanel.h"
#include "economy/panels/StallPanel.h"
#include "economy/panels/WheelPanel.h"
#include "economy/shops/Boxes.h"
#include "economy/shops/SaleObjects.h"
#include "engine/assets/Templates.h"
#include "front/AdManager.h"
#include "homes/HouseState.h"
#include "items/panels/BegUIPanel.h"
#include "minigames/CardFightSystem.h"
#include "platform/LocalDevice.h"
#include "platform/Platform.h"
#include "social/roles/Worker.h"
#include "support/CustomerTest.h"
#include "tables/SurpriseBoxConfig.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/dialogs/NumberSetPanel.h"
#include "world/BaseSceneManager.h"

namespace seaside {

namespace {

using TradeTest = CustomerTest;

// Negative sums are paid by the player and positive ones received, so a win shrinks the first and
// raises the second. A fifth of 1000 gives -800 or 1200, but 2000 saves just 300 and 5000 gains
// just 600. Fractions are cut towards zero: -599 x 0.8 = -479.2 becomes -479, and -1 becomes 0.
TEST(DealTest, AWonNegotiationIsWorthAFifthUpToALimit) {
  const struct {
    int money, bargained, shield;
  } cases[] = {{-1000, -800, 60}, {-2000, -1700, 60}, {1000, 1200, 60}, {5000, 5600, 60},
               {-1, 0, 5},        {-3, -2, 5},        {100, 120, 15},   {-599, -479, 55}};
  for (const auto& [money, bargained, shield] : cases) {
    EXPECT_EQ(DealManager::Bargained(money), bargained) << money;
    EXPECT_EQ(DealManager::ShieldFor(money), shield) << money;
  }
}

// Both offers write to one list of payments, so the single -250 at the end also proves that the
// attempt without enough energy never called back.
TEST_F(TradeTest, BargainingNeedsEnergyAndCanBeLeftForThePlainPrice) {
  std::vector<int> paid;
  const auto offer = [&] {
    InGameManager::instance->DealMgr().CreateDealConfirmDialog(
        Person("liu_lao_nong").Controller(), "", [&](int money) { paid.push_back(money); }, -250, true);
  };
  // 9.9 is too little to negotiate. The attempt ends without a dialog and takes no energy, which
  // ThisValInt then reads as 9.
  Player()->_val_energy.SetThisVal(9.9f);
  offer();
  Answer("讲价");
  Answer("谈判");
  // The warning about a far stronger opponent doesn't have to come up, so it is confirmed only
  // when it is shown.
  if (Says("远超于你")) Answer("确定");
  EXPECT_EQ(Said(), "");
  EXPECT_EQ(Player()->_val_energy.ThisValInt(), 9);
  Player()->_val_energy.SetThisVal(100);

  offer();
  Answer("讲价");
  Answer("返回");
  EXPECT_TRUE(Says("花费250元"));
  Answer("确定");
  EXPECT_EQ(paid, std::vector{-250});
}

TEST_F(TradeTest, ANegotiationDecidesThePriceOrTheFavour) {
  CardFightSystem& talk = *CardFightSystem::instance;
  // Expects a deal dialog to be open already. The energy is refilled each time, so that earlier
  // fights can't block a later one, and whatever dialog follows the fight is left to the caller.
  const auto negotiate = [&](bool wins) {
    Player()->_val_energy.SetThisVal(100);
    Answer("讲价");
    Answer("谈判");
    if (Says("远超于你")) Answer("确定");
    // Waits at most 300 steps of 0.1, which is 30 seconds of game time, for the player's turn. A
    // failing ASSERT leaves just this lambda, and the test itself goes on.
    for (int step = 0; step < 300 && !talk.IsChoosing(talk.PlayerMe()); ++step) Run(0.1f);
    ASSERT_TRUE(talk.IsChoosing(talk.PlayerMe()));
    if (wins) {
      // With no defence and one point of blood left, the opponent is beaten by the single card
      // played next.
      talk.Player_Enemy().SetDefenseVal(0);
      talk.Player_Enemy().SetBlood(1);
      talk.PlayerChoiceCard(talk.PlayerMe(), std::make_shared<Card>("shui_fu"));
    } else {
      // Breaking off the fight counts as losing it, which the "lost" callback below confirms.
      talk.ForceCancelFight();
    }
    for (int step = 0; step < 300 && talk.IsOnStage(); ++step) Run(0.1f);
    UIManager::instance->HidePanel(UIPanelIndex::CardComprehendPanel);
  };
  const int points = Player()->GetNegotiationVal();
  const Ref<PawnController> seller = Person("liu_lao_nong").Controller();
  int paid = 0;
  InGameManager::instance->DealMgr().CreateDealConfirmDialog(
      seller, "", [&](int money) { paid = money; }, -250, true);
  negotiate(true);
  // A fifth of 250 is 50, so 200 remains to be paid.
  EXPECT_TRUE(Says("200"));
  AnswerByKey();
  EXPECT_EQ(paid, -200);

  // A custom deal has no sum to lower. It reports through one of three callbacks instead, and
  // "agreed" must not be the one that is called after a negotiation.
  for (const bool wins : {true, false}) {
    std::string outcome;
    InGameManager::instance->DealMgr().CreateCustomDealDialog(
        seller, FeatureDialog::CreateContentFeatureDialog("换一双好鞋？"), 5, [&] { outcome = "agreed"; },
        [&] { outcome = "won"; }, [&] { outcome = "lost"; }, true);
    negotiate(wins);
    EXPECT_EQ(outcome, wins ? "won" : "lost");
  }

  Player()->_val_money.SetThisVal(10000);
  const Ref<PlayerState> agent = &Person("wang_yin");
  agent->Host().Get<Worker>()->SetRunning(true);
  talk::invoke_como_func(agent, {});
  Answer("我要租房");
  negotiate(true);
  AnswerByKey();
  // A won talk takes a tenth off the rent, not the fifth that it takes off an ordinary deal.
  EXPECT_EQ(10000 - Money(), BaseSceneManager::instance->GetHouse("como_room_0")->HouseHirePrice() * 9 / 10);
  ReadOn();
  // The three wins are the sale, the first custom deal and the flat, at 2 points each.
  EXPECT_EQ(Player()->GetNegotiationVal(), points + 3 * 2) << "none for walking out";
}

// A lost negotiation offers an advert, and the result is reported after it. The three results are
// an advert closed early, one watched to the end, and a loss with no advert left to offer.
TEST_F(TradeTest, AnAdvertTurnsALossIntoAWinButNotTwiceInAMinute) {
  AdManager& adverts = *TotalGameManager::instance->TAdManager();
  const auto service = std::dynamic_pointer_cast<LocalAdverts>(Platform::instance().adverts);
  std::vector<bool> results;
  const auto lose = [&] {
    DealManager::SettleNegotiation(false, [&](bool isWon) { results.push_back(isWon); });
  };
  const auto useMegaphone = [&] {
    lose();
    Answer("采用(");
    Run(0.5f);
  };
  // One below the day's five. The closed advert doesn't use up the last one, since the watched
  // advert after it still counts.
  adverts._day_use_force_bargin_count = 4;
  service->outcome = AdvertStatus::Closed;
  useMegaphone();
  EXPECT_EQ(results, std::vector{false});

  // The closed advert has already started the minute's pause, so this try is refused. The refusal
  // reports no result and leaves the choice open, which is why it can be answered again below.
  service->outcome = AdvertStatus::Watched;
  useMegaphone();
  EXPECT_TRUE(Says("观看广告过于频繁"));
  ReadOn();
  adverts.Init();  // as after a minute
  Answer("采用(");
  Run(0.5f);
  ReadOn();
  lose();  // the fifth was the last of the day
  EXPECT_EQ(results, (std::vector{false, true, false}));

  // Saving keeps this count, while the one for bargaining, which stood at five, is 0 in the loaded
  // manager.
  adverts._day_watch_litang_count = 1;
  AdManager loaded;
  loaded.ArchiveLoad(adverts.ArchiveSave());
  EXPECT_EQ(loaded._day_watch_litang_count, 1);
  EXPECT_EQ(loaded._day_use_force_bargin_count, 0);
  loaded.OnEndGame();
  EXPECT_EQ(loaded._day_watch_litang_count, 0) << "another life hasn't watched any";
}

// The cases run from a share of 0.9 to one of 0.99. The share is taken of the whole lot: ten
// pieces at 1 bring 9, where cutting each 0.9 by itself would leave nothing. The last person
// doesn't deal in the item at all and gives kNotSold.
TEST_F(TradeTest, EverybodyPaysLessThanTheyAskThemselves) {
  const struct {
    const char *who, *item;
    int referencePrice, most, number = 1;
  } cases[] = {{"hai_ge", "pu_tong_yang_qi_guan", 300, 270},
               {"fu_meng", "hei_pi_xie", 500, 495},
               {"tao_lin", "wood", 10, 9},
               {"tao_lin", "wood", 1, 9, 10},
               {"li_yi", "bao_mi_hua", 30, 27},   // from the display before her counter
               {"liu_bao_shan", "ji", 300, 270},  // a grown one is worth more than those that he sells
               {"li_ni", "warrior_motor_black", 6600, 5940},
               {"li_ni", "dian_dong_che_3", 1499, 1079},  // in the week of its sale
               {"liu_gong", "wood", 10, Seller::kNotSold}};
  for (const auto& [who, item, referencePrice, most, number] : cases)
    EXPECT_EQ(Seller::MostPaidBy(Person(who), item, referencePrice, number), most) << who << " " << item;
}

// A shop with ten loaves at 6. It buys vegetables for 0.9 of their price; a later row for potatoes has no
// effect.
class TradePanelTest : public CustomerTest {
 protected:
  // The shelf is a member with its own initializer, so it exists before this body fills it and
  // hands it to the panel.
  TradePanelTest() {
    shelf->AddItem(counter::Goods("mian_bao", 1, 10));
    PutInBag("tu_dou", 3);
    const auto byTag = std::make_shared<ShopAcquireItem>(), byId = std::make_shared<ShopAcquireItem>();
    // The row that matches first sets the price. A potato therefore brings 2.7 through its tag,
    // not the 50 of the second row, and swapping the two rows would change the sums in the tests.
    byTag->ArchiveLoad(Json::Parse(R"({"is_tag": true, "tag_id": "vegetables", "price_ratio": 0.9})"));
    byId->ArchiveLoad(Json::Parse(R"({"item_id": "tu_dou", "set_price": 50})"));
    CommonUIUtils::ShowCommonBuyPanel(shelf, "店", false, {byTag, byId});
  }
  // Runs before the shelf member is released, so the panel is closed while its goods still exist.
  // A test may have closed it already.
  ~TradePanelTest() override { Panel().Close(); }

  static BuyPanel& Panel() { return *UIManager::instance->GetPanel<BuyPanel>(UIPanelIndex::CommonBuyPanel); }
  // Moves goods by way of the item window and the number panel. It takes whatever lies in the
  // first slot of the named view, so the item to be moved must be there.
  static void Move(std::string_view view, int number) {
    BegUIPanel& bag = *Panel().Host().FindBelow(view)->Get<BegUIPanel>();
    bag._directClickFunc(bag.Beg()->GetBIBItemByBIBIndex(0), 0, 1);
    Press(UIPanelIndex::ItemFloatWindowWithButtonPanel, "btn_1");
    UIManager::instance->GetPanel<NumberSetPanel>()->SetThisNum(number);
    Press(UIPanelIndex::NumberSetPanel, "btn_confirm");
  }

  const std::shared_ptr<TBeg> shelf = std::make_shared<TBeg>(nullptr, "shelf", 4);
};

// Four loaves cost 24 and three potatoes bring 8.1, cut to 8, so 16 is due. With 15 the trade is
// refused and nothing reaches the bag; with 16 it goes through and leaves no money.
TEST_F(TradePanelTest, TheDifferenceIsPaidWhenThereIsMoneyForIt) {
  Move("_shopBegUI", 4);
  Move("_myBegUI", 3);
  EXPECT_EQ(Panel().computeTotalPrice(), 8 - 24);  // 3 x 2.7, cut as a whole
  Player()->_val_money.SetThisVal(15);
  Panel().onTrade();
  Answer("确定");
  EXPECT_EQ(Bag().GetItemNumber("mian_bao"), 0);

  Player()->_val_money.SetThisVal(16);
  Panel().onTrade();
  Answer("确定");
  EXPECT_EQ(Money(), 0);
  // Four loaves and no potatoes. The shelf below counts 6, so the potatoes that were sold don't go
  // on display there.
  EXPECT_EQ(Bag().GetAllItemTotalNumber(), 4);
  EXPECT_FALSE(Bag().GetFirstItem()->is_in_sale);
  EXPECT_TRUE(Bag().GetFirstItem()->isProhibit);
  EXPECT_EQ(shelf->GetAllItemTotalNumber(), 6);
}

// The confirmation is still open when the panel closes. Answering it afterwards must not trade
// goods that have already gone back to their owners.
TEST_F(TradePanelTest, ClosingPutsAllBackAndVoidsTheOffer) {
  Move("_myBegUI", 3);
  Move("_shopBegUI", 1);
  Panel().onTrade();
  Panel().Close();
  Answer("确定");
  EXPECT_EQ(Money(), 1000);
  EXPECT_EQ(Bag().GetItemNumber("tu_dou"), 3);
  EXPECT_EQ(shelf->GetItemNumber("mian_bao"), 10);
}

// The single slot is taken, so returned pieces have to rejoin their old entry instead of asking
// for a new slot. Ten less three is 7, one back makes 8, and reverting brings the other two.
TEST_F(TradePanelTest, WhatCantBeStackedReturnsToItsPlaceInAFullShop) {
  shelf->RemoveAllItems();
  shelf->SetCapacity(1);
  shelf->AddItem(counter::Goods("low_oxgen_capsule", 1, 10));
  Move("_shopBegUI", 3);
  Move("_shopTradeBegUI", 1);
  EXPECT_EQ(shelf->GetItemNumber("low_oxgen_capsule"), 8);
  Panel().RevertAllItems();
  EXPECT_EQ(shelf->GetItemNumber("low_oxgen_capsule"), 10);
}

// The price lists wood in two rows of 2, so the rows must be added up: 3 pieces satisfy each row
// alone but not the 4 needed together.
TEST_F(TradeTest, AnExchangeTakesItsWholePriceOrNothing) {
  const Heard warnings;
  const CommonBuyItem::List offers = CommonBuyItem::ReadAll(Json::Parse(R"([
    {"item_id": "no_such_thing"}, {"need_item_list": 3},
    {"item_id": "tie", "need_item_list": [{"item_id": "xian_jin", "item_number": 1000},
      {"item_id": "wood", "item_number": 2}, {"item_id": "wood", "item_number": 2}]}])"));
  // One warning is for the unknown item and one for the price that isn't a list. Only the tie
  // remains on offer.
  EXPECT_EQ(warnings.lines.size(), 2);
  CommonUIUtils::ShowCommonItemBuyPanel(offers, "");
  // The wood adds up over the rounds. 3 is too little, 3 + 1 buys the tie, and in the last round
  // there is wood enough but no money.
  for (const auto& [wood, bought] : {std::pair{3, 0}, {1, 1}, {4, 1}}) {
    PutInBag("wood", wood);
    Press(UIPanelIndex::CommonItemBuyPanel, "btn_buy");
    if (UIManager::instance->GetPanelStatus(UIPanelIndex::ConfirmPanel) == UIPanelStatus::OPEN)
      Press(UIPanelIndex::ConfirmPanel, "btn_confirm");
    EXPECT_EQ(Bag().GetItemNumber("tie"), bought);
    EXPECT_EQ(Money(), 1000 - 1000 * bought);
  }
  // The refused last purchase took none of its wood.
  EXPECT_EQ(Bag().GetItemNumber("wood"), 4);
  UIManager::instance->HidePanel(UIPanelIndex::CommonItemBuyPanel);
}

// The card is used up with the purchase, so the garment is the one item left in the bag.
TEST_F(TradeTest, AChoiceCardBuysOneGarmentAtItsPrice) {
  PutInBag("mlr_choice_card");
  Player()->_val_money.SetThisVal(9000);
  UIManager::instance->ShowPanel(UIPanelIndex::MLRChoiceBuyPanel);
  Press(UIPanelIndex::MLRChoiceBuyPanel, "btn_buy");
  Press(UIPanelIndex::ConfirmPanel, "btn_confirm");
  ASSERT_EQ(Bag().GetItemNum(), 1);
  EXPECT_EQ(Money(), 9000 - Bag().GetFirstItem()->GetReferencePrice());
  EXPECT_EQ(UIManager::instance->GetPanelStatus(UIPanelIndex::MLRChoiceBuyPanel), UIPanelStatus::HIDE);
}

// The tie isn't on the list and stays. Of five pieces of wood just the three wanted are sold, for
// 36 in all, which leaves two pieces and the tie.
TEST_F(TradeTest, OnlyWhatIsWantedIsSoldAgainstAList) {
  const Ref<Object> object = Templates::instance().Create("SalePanel", UIManager::instance->Host());
  SalePanel& panel = *object->Get<SalePanel>();
  const auto wanted = std::make_shared<TBeg>(nullptr, "wanted", 2);
  wanted->AddItem(counter::Goods("wood", 2, 3));
  panel.SetNeedItemBeg(wanted);
  panel.OfferToSell(PutInBag("tie"));
  panel.OfferToSell(PutInBag("wood", 5));
  Press(UIPanelIndex::NumberSetPanel, "btn_confirm");
  EXPECT_EQ(Money(), 1036);
  EXPECT_EQ(Bag().GetAllItemTotalNumber(), 3);
  EXPECT_TRUE(wanted->GetIsEmpty());
  object->Destroy();
}

TEST_F(TradeTest, ThePricePanelTellsWhatItShowsWhenItCloses) {
  for (const auto& [preset, price] : {std::pair{1200, 1200}, {0, 0}, {123456, 99999}}) {
    // Starts at -1 so that a callback that never came can't pass for a price of 0. Hiding the
    // panel is enough to trigger it, and prices are capped at 99999.
    int told = -1;
    CommonUIUtils::ShowPriceSet([&](int value) { told = value; }, preset, "");
    UIManager::instance->HidePanel(UIPanelIndex::PriceSetPanel);
    EXPECT_EQ(told, price);
  }
}

TEST_F(TradeTest, TheWheelHasItsOddsAndPaysEvenWhenItWasClosed) {
  // The first number picks the range. At 0.91 a toss decides between cells 3 and 6, and at 0.5 up
  // to two tosses decide among cells 0, 2 and 5.
  const struct {
    float luck, toss, secondToss;
    int cell;
  } cases[] = {{0.99f, 0, 0, 1}, {0.91f, 1, 0, 3}, {0.91f, 0.5f, 0, 6}, {0.5f, 1, 0, 0},
               {0.5f, 0, 1, 2},  {0.5f, 0, 0, 5},  {0.1f, 0, 0, 4}};
  for (const auto& [luck, toss, secondToss, cell] : cases) {
    Random::Expect({luck, toss, secondToss});
    EXPECT_EQ(WheelPanel::DrawCell(), cell);
  }

  WheelPanel& wheel = *UIManager::instance->GetPanel<WheelPanel>();
  wheel.SetWheelPrize(PrizeManager::GetWheelPrizeList(), 6);
  UIManager::instance->ShowPanel(UIPanelIndex::WheelPanel);
  PutInBag("houhai_coupon", 13);
  Random::Expect({0.99f});
  wheel.BeginPlay();
  // Pressing again while the wheel turns costs nothing: 13 - 6 = 7 coupons remain, where a second
  // charge would leave 1.
  wheel.BeginPlay();
  wheel.Close();
  // The prize, here a vehicle from cell 1, arrives when the spin has run out, although the panel
  // was closed before.
  Run(7.3f);
  EXPECT_EQ(Bag().GetItemNumber("houhai_coupon"), 7);
  EXPECT_EQ(Player()->VechileCount(), 1);
  EXPECT_TRUE(Says("恭喜您抽得"));
}

TEST_F(TradeTest, TheSurpriseBoxTakesCoinsAndPitiesTheUnlucky) {
  SII_JingxiBox& box = Thing<SII_JingxiBox>("surprise_box");
  const auto draw = [&](float luck) {
    Random::Expect({luck});
    return SurpriseBoxConfig::GetData(box.surpriseFunc())->level;
  };
  EXPECT_EQ(draw(1), 3);
  std::vector<std::pair<int, int>> rareDraws;  // the number of the draw, and the level
  // With no luck at all, each 31st draw still gives level 2. The 125th gives level 3 right after a
  // level 2, so the two levels are counted separately.
  for (int i = 1; i <= 125; ++i)
    if (const int level = draw(0); level > 0) rareDraws.emplace_back(i, level);
  EXPECT_EQ(rareDraws, (std::vector<std::pair<int, int>>{{31, 2}, {62, 2}, {93, 2}, {124, 2}, {125, 3}}));

  PutInBag("surprise_coin", 9);
  box.Draw(10);
  EXPECT_TRUE(Says("惊喜币不足"));
  ReadOn();
  box.Draw(1);
  EXPECT_TRUE(Says("恭喜您获得了"));
  EXPECT_EQ(Bag().GetItemNumber("surprise_coin"), 8);
  ReadOn();

  // What doesn't fit into the bag needs room in the lost-item box.
  TBeg& lost = *InGameManager::instance->IngameTownActivityMgr().LostItemBeg();
  // The percentages are of 300 stacks: 240 is 80% and 285 is 95%. Each coal has to take a stack of
  // its own for the inner loop to end. The refused draws cost no coins, as the count of 8
  // afterwards shows.
  for (const auto& [stacks, refusal] : {std::pair{240, "占用80%"}, {285, "占用95%"}, {300, "已满"}}) {
    while (lost.GetItemNum() < stacks) lost.AddItem(std::make_shared<BegItem>("coal"), -1, false);
    box.Draw(1);
    EXPECT_TRUE(Says(refusal)) << Said();
    ReadOn();
  }
  EXPECT_EQ(Bag().GetItemNumber("surprise_coin"), 8);
  lost.RemoveAllItems();

  TotalGameManager::instance->TAdManager()->Init();  // as a minute after the last advert
  box.OnSceneInteractItemSelected(Hero(), true);
  Answer("天降惊喜");
  Answer("来吧");
  Run(1);
  ReadOn();
  EXPECT_TRUE(Says("你获得了一枚"));
  EXPECT_EQ(Bag().GetItemNumber("surprise_coin"), 9);
  ReadOn();
  box.OnSceneInteractItemSelected(Hero(), true);
  EXPECT_FALSE(Says("天降惊喜")) << "once a day";
}

// The pause between adverts and the day's count are both reset first, so that adverts watched
// earlier can't hide the offer. After one coupon the choice is gone from the menu.
TEST_F(TradeTest, TheTownHallPaysOneCouponADayForAnAdvert) {
  AdManager& adverts = *TotalGameManager::instance->TAdManager();
  adverts.Init();  // as a minute after the last advert
  adverts._day_watch_litang_count = 0;
  const Ref<PlayerState> clerk = &Person("gu_xin_ran");
  clerk->Host().Get<Worker>()->SetRunning(true);
  talk::invoke_litang_func(clerk, {});
  Answer("赞助商广告");
  Answer("观看");
  Run(1);
  ReadOn();
  EXPECT_TRUE(Says("您已领取"));
  ReadOn();
  EXPECT_EQ(Bag().GetItemNumber("houhai_coupon"), 1);
  talk::invoke_litang_func(clerk, {});
  EXPECT_FALSE(Offers("赞助商广告"));
}

TEST_F(TradeTest, TheServerChoosesTheSpecialFurniture) {
  // The raw strings hold JSON with its quotes, so these are texts and not bare words. Case doesn't
  // matter, and numbers other than 0 count as yes.
  for (const char* yes : {"true", "2", "0.5", R"("TRUE")", R"("no 1")"})
    EXPECT_TRUE(SII_SpecialFurniture::GetBool(Json::Parse(yes))) << yes;
  for (const char* no : {"null", "0", R"("False")", "[]"})
    EXPECT_FALSE(SII_SpecialFurniture::GetBool(Json::Parse(no))) << no;
  // The currency sign and the thousands comma are dropped before the number is read.
  EXPECT_EQ(SII_SpecialFurniture::ParsePriceToInt("￥1,299"), 1299);

  Thing<SII_SpecialFurniture>("akea_showpiece").OnSceneInteractItemSelected(Hero(), true);
  Answer("999");
  EXPECT_EQ(Money(), 1);
  EXPECT_EQ(Bag().GetItemNumber("yao_yao_ma"), 1);
}

}  // namespace

}  // namespace seaside
