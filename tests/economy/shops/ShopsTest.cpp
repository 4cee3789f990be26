/*
 * Follows shops, delivery orders, shop jobs, the investment fund and the weekly sales as the
 * town's clock moves on. A shop is opened by putting its keeper to work, and orders then pass from
 * the waiting list to a rider's task, which ends in pay or in lost credit. Time is moved by
 * setting the clock and ticking the managers by hand, since orders and tasks change state on a
 * tick. Several tests also save and load a state and expect the same one back.
 */
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "economy/InvestmentManager.h"
#include "economy/JobTasks.h"
#include "economy/Litang.h"
#include "economy/shops/SalesMan.h"
#include "economy/shops/ShopManager.h"
#include "economy/shops/VendingMachines.h"
#include "economy/shops/WeeklySales.h"
#include "economy/stalls/StallItem.h"
#include "economy/stalls/Traders.h"
#include "front/LinkConfigManager.h"
#include "platform/LocalCloudObjects.h"
#include "platform/Platform.h"
#include "social/PeopleInteract.h"
#include "social/mail/MailManager.h"
#include "support/CustomerTest.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/notices/RightDownPopCell.h"
#include "world/BaseSceneManager.h"

namespace seaside {

namespace {

// The clock's stamps count in seconds.
constexpr int kHour = 3600, kDay = 24 * kHour;

// Works on one shop, "quickmart", and its keeper li_yi, whose working state decides whether the
// shop is open and delivers.
class ShopsTest : public CustomerTest {
 protected:
  // Sends the keeper off, so that a shop opened by a test doesn't stay open after it.
  ~ShopsTest() override { Keeper().SetTWorkingState(SimpleWorker::WorkingState::OUT_OF_WORK); }

  static Shop& Store() { return *ShopManager::instance->GetShop("quickmart"); }
  static SimpleWorker& Keeper() { return *Person("li_yi").Host().Get<SimpleWorker>(); }
  static void OpenStore() { Keeper().SetTWorkingState(SimpleWorker::WorkingState::IN_WORK); }
  static DeleveryManager& Orders() { return InGameManager::instance->DeleveryMgr(); }
  // The length is the random number that the new order draws. 0 gives the shortest limit seen
  // here, 7000 seconds, and 1 gives 9999. The result is empty if the customer has no waiting
  // order.
  static std::shared_ptr<DeleveryOrder> Order(std::string_view customer, float length = 0) {
    Random::Expect({length});
    Orders().AddDeleveryOrder(Person(customer).UUID(), {"ke_le"}, "quickmart", "");
    return Orders().GetWattingDeleveryOrderByPlayer(Person(customer));
  }
  // Jumps to the new time and ticks the orders once, however long the jump. Tasks aren't ticked
  // here, so a test that looks at them has to call TickTask itself.
  static void Pass(int seconds) {
    Clock().SetSecondTimeStamp(Clock().SecondTimeStamp() + seconds);
    Orders().TickSeconds();
  }
  static PlayerTaskManager& Tasks() { return *PlayerTaskManager::OfPlayer(); }
  // Drops a task of the same id first and ticks to let it go, so that each test starts with a
  // fresh job. The result is null if the task isn't of type Job.
  template <class Job>
  static std::shared_ptr<Job> Take(const std::string& id) {
    if (const auto old = Tasks().GetTaskByID(id)) Tasks().CancelTask(old);
    Tasks().TickTask();
    Tasks().AddTask(id);
    Tasks().TickTask();
    return std::dynamic_pointer_cast<Job>(Tasks().GetTaskByID(id));
  }
  static std::shared_ptr<DelevaryOrderTask> Accept() {
    // The comma makes sure that the order exists before one is picked from the waiting list.
    const auto order = (Order("fu_meng"), Orders().GetOneWaittingDelveryOrder(0));
    const auto task = std::make_shared<DelevaryOrderTask>(order, order->limit_seconds);
    Tasks().AddTask(task);
    Tasks().TickTask();
    return task;
  }
};

// The notice depends on the hour. At 19:00, between two opening periods, it lists the hours. At
// 7:05 the shop should be open and just lacks its keeper, so it promises to open soon.
TEST_F(ShopsTest, AShopIsOpenWhileItsKeeperWorksAndGreetsCustomers) {
  Keeper().SetTWorkingState(SimpleWorker::WorkingState::OUT_OF_WORK);
  const auto delivers = [] {
    return std::ranges::count(ShopManager::instance->GetAllDeleveryRunningShops(), Ref(Store())) > 0;
  };
  EXPECT_FALSE(Store().IsOpen() || delivers());
  Clock().DirectSetTime(19, 0);
  EXPECT_TRUE(Store().ClosedNotice().ends_with("营业时间: 07:00 ~ 18:00、20:30 ~ 23:00"));
  Clock().DirectSetTime(7, 5);  // the keeper is on the way
  EXPECT_EQ(Store().ClosedNotice(), "马上就开门。");
  EXPECT_TRUE(ShopManager::instance->GetShop("akea")->IsOpen());
  OpenStore();
  EXPECT_TRUE(Store().IsOpen() && delivers());

  BaseSceneManager& scenes = *BaseSceneManager::instance;
  AIController& keeper = *Keeper().Host().Get<AIController>();
  const auto enters = [&](std::string_view who) {
    scenes.DirectPawnChangeScene(Person(who).Controller(),
                                 scenes.GetSceneEntrance("scene_quickmart_to_scene_main"));
    return keeper.CheckAndUseAiMsg(AIMsg::kNewCustomer).has_value();
  };
  // The keeper walking into her own shop isn't a customer to greet.
  EXPECT_FALSE(enters("li_yi"));
  EXPECT_TRUE(enters("lin_ke"));
}

// Exactly one shop delivers in each round, and the person ordering stands in it, so no other shop
// is left to choose. Sending the keeper off at the end keeps the count at one for the next round.
TEST_F(ShopsTest, NobodyOrdersFromTheShopWhereTheyStand) {
  using State = SimpleWorker::WorkingState;
  BaseSceneManager& scenes = *BaseSceneManager::instance;
  for (const auto& [who, where] : {std::pair{"li_yi", "scene_quickmart"}, {"xiao_wan", "scene_pinshuijie"}}) {
    AIController& keeper = *Person(who).Host().Get<AIController>();
    scenes.DirectSetPawnSceneAndPos(keeper, Vec3(scenes.GetScene(where)->Area().Center()), where);
    keeper.Host().Get<SimpleWorker>()->SetTWorkingState(State::IN_WORK);
    ASSERT_EQ(ShopManager::instance->GetAllDeleveryRunningShops().size(), 1);
    EXPECT_FALSE(keeper.CreateDeleveryOrder()) << who;
    keeper.Host().Get<SimpleWorker>()->SetTWorkingState(State::OUT_OF_WORK);
  }
}

TEST_F(ShopsTest, AHelperOpensNothingButLocksUp) {
  const Shop& dealer = *ShopManager::instance->GetShop("chehang");
  const auto set = [](std::string_view who, bool works) {
    using State = SimpleWorker::WorkingState;
    Person(who).Host().Get<SimpleWorker>()->SetTWorkingState(works ? State::IN_WORK : State::OUT_OF_WORK);
  };
  set("li_ni", false);
  set("fu_xing", false);
  // The rows build on each other, so their order matters. The helper alone opens nothing, the
  // dealer opens the shop, it stays open with just the helper left, and it closes when the helper
  // goes too.
  for (const auto& [who, works, isOpen] : {std::tuple{"fu_xing", true, false},
                                           {"li_ni", true, true},
                                           {"li_ni", false, true},
                                           {"fu_xing", false, false}}) {
    set(who, works);
    EXPECT_EQ(dealer.IsOpen(), isOpen) << who << works;
  }
}

// One piece is taken out before the new day, and the stall holds 3 again, not the remaining 2 plus
// 3 more. The price of 9.9 is cut to 9.
TEST_F(ShopsTest, AStallIsFilledAnewEachDay) {
  const Ref<StallItem> stall = Store().Host().Add<StallItem>();
  FromJson(*stall, Json::Parse(R"({"_dayStallSupplyItemList": [{"_itemId": "ke_le_bin_gun", "number": 3}]})"),
           nullptr, "");
  stall->Init();
  stall->StallBeg()->DeleteItem("ke_le_bin_gun");
  stall->DaySuppleItems();
  EXPECT_EQ(stall->StallBeg()->GetAllItemTotalNumber(), 3);
  EXPECT_EQ(stall->StallBeg()->GetFirstItem()->sale_money, 9);  // 1.1 x 9
  stall->Destroy();
}

TEST_F(ShopsTest, WhatWasSoldStaysSoldUntilTheNextDay) {
  const int stock = Store().SupplyBeg()->GetItemNumber("mian_bao");
  Store().SupplyBeg()->DeleteItem("mian_bao");
  // Saved with one loaf missing and before the restocking, so loading it has to undo the new day's
  // full shelf.
  const Json saved = Store().ArchiveSave();
  Store().dayUpdate();
  EXPECT_EQ(Store().SupplyBeg()->GetItemNumber("mian_bao"), stock);
  Store().ArchiveLoad(saved);
  EXPECT_EQ(Store().SupplyBeg()->GetItemNumber("mian_bao"), stock - 1);
  EXPECT_EQ(Store().SupplyBeg()->GetBIBItem("mian_bao")->item->sale_money, 7);  // 1.2 x 6
  EXPECT_TRUE(Store().SupplyBeg()->GetFirstItem()->is_in_sale);
}

// Compares the entry in the place's own archive with what the shop saves by itself.
TEST_F(ShopsTest, EachPlaceSavesItsShop) {
  for (const Ref<Shop>& shop : World::instance().All<Shop>())
    EXPECT_EQ(shop->Host().GetAbove<BaseScene>()->ArchiveSave()["scene_building"], shop->ArchiveSave())
        << shop->Path();
}

TEST_F(ShopsTest, EveryTraderHasItsGoods) {
  for (const Ref<StallSaler>& keeper : World::instance().All<StallSaler>())
    EXPECT_FALSE(keeper->SalerBeg()->GetIsEmpty()) << keeper->Path();
  for (const Ref<SII_VendingMachine>& shelf : World::instance().All<SII_VendingMachine>())
    EXPECT_FALSE(shelf->SupplyBeg()->GetIsEmpty()) << shelf->Path();
  EXPECT_EQ(Thing<MLRShop>("scene_mlr").SaleBeg()->GetItemNum(), 6);
  EXPECT_FALSE(Thing<Litang>("scene_litang")._allCouponBuyItemList.empty());
  EXPECT_FALSE(Thing<DingWei>("people_ding_wei")._allSaleItemList.empty());

  Taolin& trader = Thing<Taolin>("people_tao_lin");
  // Twelve days at 30 would make 360. At 180 the stock is still below 200 and gets one more
  // delivery, which gives 210, and then it stops.
  for (int day = 0; day < 12; ++day) trader.dayUpdate();
  EXPECT_EQ(trader.MaterialBeg()->GetItemNumber("wood"), 210);  // 30 a day, until there are 200
}

// Two orders take different ways: the short one is left waiting until it lapses, and the long one
// is accepted and runs past its limit.
TEST_F(ShopsTest, OrdersWaitTenMinutesAndRunUntilTheirLimit) {
  OpenStore();
  const auto hard = Order("fu_meng", 0), easy = Order("lin_ke", 1);
  EXPECT_EQ(std::tuple(hard->limit_seconds, hard->reward_money, hard->reward_credit),
            std::tuple(7000, 22, 20));
  EXPECT_EQ(std::tuple(easy->limit_seconds, easy->reward_money, easy->reward_credit),
            std::tuple(9999, 22, 17));
  EXPECT_EQ(Orders().GetOneWaittingDelveryOrder(0.6f), easy);
  int late = 0, finished = 0;
  Orders().GetDeleveryOrder(
      0, easy, [&](auto) { ++late; }, [&](auto) { ++finished; });

  Pass(0);
  // Brings the wait to exactly 600 seconds, which is still allowed. The next second removes the
  // order.
  Pass(600 - hard->acc_wait_got_time);
  EXPECT_TRUE(Orders().GetWattingDeleveryOrderByPlayer(Person("fu_meng")));
  Pass(1);
  EXPECT_FALSE(Orders().GetOneWaittingDelveryOrder(1));
  // The accepted order is now past its limit. Another tick and an attempt to finish it must
  // neither report it late a second time nor count it as finished.
  Pass(9999);
  Pass(1);
  Orders().FinishedDeleveryOrder(easy);
  EXPECT_EQ(std::pair(late, finished), std::pair(1, 0));
}

TEST_F(ShopsTest, ARiderIsOfferedAnOrderFetchesItAndHandsItOver) {
  const auto talkTo = [](std::string_view id) {
    Person(id).Host().GetBelow<PeopleInteract>()->OnSceneInteractItemSelected(&Hero(), false);
  };
  // Gives the game half a second to bring up a notice, then looks for the rider's one by its
  // title. An empty Ref means that none was offered.
  const auto offer = [] {
    Run(0.5f);
    for (const Ref<RightDownPopCell>& notice : World::instance().All<RightDownPopCell>())
      if (notice->PopInfo()->_title == "骑士订单") return notice;
    return Ref<RightDownPopCell>();
  };
  OpenStore();
  const auto job = Take<DelevaryWorkTask>("delivery_work");
  Person("lin_ke").Host().Get<AIController>()->SetIsInStableStatus(true);
  Order("lin_ke");
  EXPECT_FALSE(offer());
  // Taking the job isn't enough to get orders. The first option of the task starts the work, so
  // the same order is offered only after this.
  job->GetPawnTaskInfo()->_optionList.front().optionCallback();
  const Ref<RightDownPopCell> notice = offer();
  ASSERT_TRUE(notice);
  notice->Receive();
  Run(0.5f);
  ASSERT_TRUE(Tasks().GetTaskByID("delivery_order"));

  // The meal is fetched from the keeper and handed to the customer. The order's task disappears
  // with the delivery, and its 22 are paid.
  talkTo("li_yi");
  ReadOn();
  Answer("*获取外卖");
  EXPECT_EQ(Bag().GetItemNumber("wai_mai"), 1);
  talkTo("lin_ke");
  Run(0.5f);
  EXPECT_FALSE(Tasks().GetTaskByID("delivery_order"));
  EXPECT_EQ(Money(), 1000 + 22);
}

TEST_F(ShopsTest, AnOrderIsOfferedOnceAnEveningAndWhileTheShopkeeperStays) {
  OpenStore();
  const auto job = Take<DelevaryWorkTask>("delivery_work");
  job->SetRunning(true);
  Person("lin_ke").Host().Get<AIController>()->SetIsInStableStatus(true);
  // The hour also clears out an order left from the round before, since orders wait ten minutes at
  // most. What is found afterwards must be the new one.
  const auto isOffered = [&] {  // the offer takes it out of the waiting ones
    Pass(kHour);
    Order("lin_ke");
    job->TickFunc();
    Run(7);
    return !Orders().GetWattingDeleveryOrderByPlayer(Person("lin_ke"));
  };
  // isOffered adds an hour to these times. 17:15 becomes 18:15, after the shop's first period ends
  // at 18:00, while 16:45 becomes 17:45 and is in time. The third row repeats the second and fails
  // because that evening's offer has been made.
  for (const auto& [hour, minute, offered] : {std::tuple{17, 15, false}, {16, 45, true}, {16, 45, false}}) {
    Clock().DirectSetTime(hour, minute);
    EXPECT_EQ(isOffered(), offered) << hour << ":" << minute;
  }
}

// The meal is the only thing in the bag. The order runs on while it is there and fails at the
// first tick after it is gone.
TEST_F(ShopsTest, AMealThatWasThrownAwayFailsItsOrder) {
  OpenStore();
  Take<DelevaryWorkTask>("delivery_work");
  const auto order = Accept();
  order->OnGetDelevery();
  Tasks().TickTask();
  EXPECT_EQ(order->TStatus(), TaskStatus::RUNNING);
  Bag().RemoveItem(Bag().GetFirstItem());
  Tasks().TickTask();
  EXPECT_EQ(order->TStatus(), TaskStatus::FAIL);
}

TEST_F(ShopsTest, ARiderIsPaidForEachOrderAndOnceForTheQuota) {
  OpenStore();
  const auto job = Take<DelevaryWorkTask>("delivery_work");
  for (int i = 0; i < 7; ++i) {
    const auto task = Accept();
    // Fetching twice succeeds both times but gives one meal.
    ASSERT_TRUE(task->OnGetDelevery() && task->OnGetDelevery());
    EXPECT_EQ(Bag().GetItemNumber("wai_mai"), 1);
    task->OnFinishDelevery();
    Tasks().TickTask();
  }
  EXPECT_EQ(Bag().GetItemNumber("wai_mai"), 0);
  EXPECT_EQ(Person("fu_meng").MainBeg()->GetItemNumber("ke_le"), 7);
  // Seven orders at 22 make 154, and the 50 for the quota comes once, which gives 1204 in all. The
  // credit is 7 x 20 = 140.
  EXPECT_EQ(Money(), 1000 + 7 * 22 + 50);
  EXPECT_EQ(std::tuple(job->TotalCredit(), job->ThisCredit(), job->StarNum()), std::tuple(140, 190, 1));

  // Rebuilds the job from its saved form through the general factory, which has to pick the right
  // type for the cast below. It was never added to the player's tasks, so it is ended by hand.
  const auto loaded = PlayerTaskManager::CreatePawnTaskByJsonData(job->ArchiveSave(), Player());
  EXPECT_EQ(loaded->ArchiveSave(), job->ArchiveSave());
  EXPECT_EQ(static_cast<const JobTask&>(*loaded).StarNum(), 1);
  loaded->EndPawnTask();
}

// Two hours after 22:30 is past midnight, so the hour has to wrap round to 00:30.
TEST_F(ShopsTest, AnOrderNamesTheHourOfTheTownsClock) {
  OpenStore();
  Clock().DirectSetTime(22, 30);
  const auto task = Accept();
  task->_delevery_order->limit_seconds = 2 * 3600;
  EXPECT_EQ(task->GetPawnTaskInfo()->_twoLineTxtList[1].value, "00:30");
}

// An order whose meal is already with the rider outlives the closing of the shop, while the other
// one fails and costs 10 credit.
TEST_F(ShopsTest, AShopThatClosesCancelsWhatWasNotFetched) {
  OpenStore();
  const auto job = Take<DelevaryWorkTask>("delivery_work");
  const auto fetched = Accept(), waiting = Accept();
  fetched->OnGetDelevery();
  Keeper().SetTWorkingState(SimpleWorker::WorkingState::OUT_OF_WORK);
  Tasks().TickTask();
  EXPECT_EQ(fetched->TStatus(), TaskStatus::RUNNING);
  EXPECT_EQ(waiting->TStatus(), TaskStatus::FAIL);
  EXPECT_EQ(job->TotalCredit(), -10);

  // Accept draws a length of 0, so the limit is 7000 seconds. The fetched order now runs out as
  // well, costs another 10, and its meal is taken from the bag.
  Pass(7000);
  Tasks().TickTask();
  EXPECT_EQ(job->TotalCredit(), -20);
  EXPECT_EQ(Bag().GetItemNumber("wai_mai"), 0);
}

// Starting work doesn't disturb the customer's order. Finishing work does, because the customer
// then leaves.
TEST_F(ShopsTest, ACustomerWhoGoesHomeCancelsTheOrder) {
  OpenStore();
  const auto order = Accept();
  SimpleWorker& customer = *Person("fu_meng").Host().Get<SimpleWorker>();
  customer.SetTWorkingState(SimpleWorker::WorkingState::IN_WORK);
  EXPECT_EQ(order->TStatus(), TaskStatus::RUNNING);
  customer.SetTWorkingState(SimpleWorker::WorkingState::OUT_OF_WORK);
  Tasks().TickTask();
  EXPECT_EQ(order->TStatus(), TaskStatus::FAIL);
}

TEST_F(ShopsTest, WhatWasInvestedInAShopComesBackByMail) {
  const int before = MailManager::instance->GetMailCount();
  Store().ArchiveLoad(Json::Parse(R"({"agency_investment_dict": {"player_self": 500}})"));
  // Loading what was just saved must not refund the money again, so one mail is expected after two
  // loads.
  Store().ArchiveLoad(Store().ArchiveSave());
  Run(1.5f);
  EXPECT_EQ(MailManager::instance->GetMailCount(), before + 1);
}

TEST_F(ShopsTest, APromoterEarnsByTheShopsOwnGoods) {
  const auto job = Take<MLRPromotionWorkTask>("mlr_promotion");
  SII_VendingMachine& rack = Thing<SII_VendingMachine>("rack_mlr_men");
  rack.OnSceneInteractItemSelected(Hero(), true);
  Press(UIPanelIndex::NewBuyPanel, "btn_buy");
  Press(UIPanelIndex::ConfirmPanel, "btn_confirm");
  UIManager::instance->HidePanel(UIPanelIndex::NewBuyPanel);
  const auto garment = Bag().GetFirstItem();
  ASSERT_TRUE(garment);
  // With this job the rack sells at 95 of 100 of the reference price, cut to a whole number.
  EXPECT_EQ(Money(), 1000 - garment->GetReferencePrice() * 95 / 100);

  // Reports a sale at a price of 100 and returns what the promoter earned. The money is read
  // straight after sending, so the message has to be handled at once and not on a later tick.
  const auto sell = [](const std::shared_ptr<BegItem>& item) {
    const int before = Money();
    Random::Expect({1, 0.5f});
    InGameManager::instance->MsgDispatcher().SendMessage({MESSAGE_TYPE::ON_PROMOTION_SUCCESS, {item, 100}});
    return Money() - before;
  };
  // This item isn't among the shop's own goods, so selling it earns nothing.
  EXPECT_EQ(sell(std::make_shared<BegItem>("cao_mao")), 0);
  // The four sales run in order and the pay depends on how many came before: the third adds 15,
  // and the fourth brings 32 for the same price.
  for (const int earned : {20, 20, 20 + 15, 32}) EXPECT_EQ(sell(garment), earned);
  // The credit has to exceed a step, not just reach it: 200 gives no star and 201 gives one. A
  // negative credit gives none.
  for (const auto& [credit, stars] : {std::pair{200, 0}, {201, 1}, {4300, 4}, {4301, 5}, {-3, 0}}) {
    job->SetTotalCredit(credit);
    EXPECT_EQ(job->StarNum(), stars);
  }

  // Looks the task up anew on each call, because loading can put another object in the place of
  // the one held in job.
  const auto sold = [] {
    return Tasks().GetTaskByID("mlr_promotion")->GetPawnTaskInfo()->_twoLineTxtList.at(0).value;
  };
  const std::string before = sold();
  EXPECT_NE(before, "0");
  Tasks().ArchiveLoad(Tasks().ArchiveSave());
  EXPECT_EQ(sold(), before);
}

TEST_F(ShopsTest, TheFundGrowsPaysDividendsAndIsPressedBySelling) {
  InvestmentManager fund;
  fund.OnGameStart();
  // 200 shares are free at the start, so 201 are too many, and the player has none to sell yet.
  // The 100 sold next bring the free ones to 300, which the player then buys completely.
  EXPECT_FALSE(fund.AddFund(fund.kPlayer, 201, true) || fund.RemoveFund(fund.kPlayer, 1));
  EXPECT_TRUE(fund.RemoveFund("gao_yong", 100));
  EXPECT_FLOAT_EQ(fund.FundWorth(), 960);
  EXPECT_TRUE(fund.AddFund(fund.kPlayer, 300, true));
  EXPECT_FLOAT_EQ(fund.FundWorth(), 960);
  EXPECT_EQ(std::pair(fund.LastFundCount(), fund.GetMonthPlayerFund(fund.kPlayer)), std::pair(0, 300));

  MailManager& mails = *MailManager::instance;
  const int before = mails.GetMailCount();
  fund.onNewMonth();
  ASSERT_EQ(mails.GetMailCount(), before + 2);
  int dividend = 0;
  // The new month brings two mails. Adding up only the fund's mails that carry something picks out
  // the dividend.
  for (int i = 0; i < mails.GetMailCount(); ++i)
    if (const auto mail = mails.GetMail(i); mail->fromName == "后海发展基金" && mail->HasGetItems())
      dividend += mail->_itemBeg->GetFirstItem()->_add_intval;
  // A tenth of the worth for each share: 300 x 96 = 28800.
  EXPECT_EQ(dividend, 28800);
  fund.onNewDay();
  // The dividend comes out of the worth, 960 - 96 = 864. The day then adds about 0.75%, and the
  // tolerance leaves room for chance.
  EXPECT_NEAR(fund.FundWorth(), 864 * 1.0075f, 2.2f);

  InvestmentManager loaded;
  loaded.ArchiveLoad(fund.ArchiveSave());
  EXPECT_EQ(loaded.ArchiveSave(), fund.ArchiveSave());
  loaded.AddFund(fund.kPlayer, 1000, false);
  loaded.RemoveFund(fund.kPlayer, 1300);
  EXPECT_NEAR(loaded.FundWorth(), fund.FundWorth(), 1);  // not ruined
}

TEST_F(ShopsTest, WeeksThatWereMissedBringOneNewCollection) {
  G_Time monday;
  monday.DirectSetTime(7, 59);
  // The stamp is set to match 7:59 on day one. On a Monday the next delivery is a minute away, and
  // on the day after it is six days and a minute away.
  monday.SetSecondTimeStamp(8 * kHour - 60);
  EXPECT_EQ(MLRWeeklySupplyManager::GetNextMondayMorning(monday), 8 * kHour);
  monday.SetWeekDay(1);
  EXPECT_EQ(MLRWeeklySupplyManager::GetNextMondayMorning(monday), 6 * kDay + 8 * kHour);

  MLRWeeklySupplyManager supply;
  const int due = Clock().SecondTimeStamp();
  // The saved list is short and holds a number among the ids. Loading still has to give a
  // collection of seven.
  supply.ArchiveLoad(Json::MakeObject({{"next_refresh_stamp", due}, {"item_ids", Json::Array{"wood", 3}}}));
  const std::vector<std::string> old = supply.ItemIds();
  ASSERT_EQ(old.size(), 7);
  const int mails = MailManager::instance->GetMailCount();
  // Deliveries fell due on day 0, day 7 and day 14. All three are made up for by one collection
  // and one mail, and the next is set for day 21.
  Pass(15 * kDay);
  supply.OnGameStart();
  EXPECT_EQ(supply.ArchiveSave()["next_refresh_stamp"], due + 21 * kDay);
  EXPECT_EQ(MailManager::instance->GetMailCount(), mails + 1);
  EXPECT_EQ(std::ranges::find_first_of(old, supply.ItemIds()), old.end());
  supply.SendNewStockMail();
  EXPECT_EQ(MailManager::instance->GetMailCount(), mails + 1) << "it replaces the last one";
}

// The draw of 0.5 chooses one kind, and both of its variants get the lower price: 999 x 0.8 =
// 799.2, cut to 799. The other vehicles keep theirs.
TEST_F(ShopsTest, TheCarSaleLastsADayAndIsForOneKind) {
  BalingWeeklySaleManager sale;
  sale.ArchiveLoad(Json::MakeObject({{"next_sale_stamp", Clock().SecondTimeStamp()}}));
  const int mails = MailManager::instance->GetMailCount();
  Random::Expect({0.5f});
  sale.CheckWeeklySale();
  for (const auto& [id, price] : {std::pair{"bao_leng_100", 799},
                                  {"bao_leng_100_2", 799},
                                  {"bao_leng_1000", 999},
                                  {"san_lun_che", 999}})
    EXPECT_EQ(sale.GetPurchasePrice(id, 999), price) << id;
  // The last second of the sale still pays double for a used vehicle. One second later the plain
  // price is back.
  Pass(kDay - 1);
  EXPECT_EQ(sale.GetRecyclePrice(1500), 3000);
  Pass(1);
  EXPECT_EQ(sale.GetRecyclePrice(1500), 1500);
  // Nine days have now passed since the first sale began. The second started on day 7 and ended on
  // day 8, so checking now neither opens it nor sends a mail.
  Pass(8 * kDay);  // the next one is over, too
  sale.CheckWeeklySale();
  EXPECT_FALSE(sale.IsActive());
  EXPECT_EQ(MailManager::instance->GetMailCount(), mails + 1);
}

TEST_F(ShopsTest, AfterNewYearTheCollectionStillComesOnAMonday) {
  Clock().SetMonth(11);
  Clock().SetDay(28);
  // After the delivery hour of 8:00, so each step of a whole day lands past it and a new
  // collection shows on the very day it arrives.
  Clock().SetHour(9);
  Clock().updateTime();
  MLRWeeklySupplyManager supply;
  supply.OnGameStart();
  const std::vector<std::string> old = supply.ItemIds();
  // Goes on day by day until the collection changes. Nine steps are more than a week, so a Monday
  // must come up, and the bound ends the loop if nothing changes.
  for (int day = 0; day < 9 && supply.ItemIds() == old; ++day) Clock().addSeconds(kDay);
  EXPECT_EQ(Clock().Year(), 1);
  EXPECT_EQ(Clock().WeekDay(), 0);
}

// The stored link has spaces around it, which are trimmed. An empty object name uses the
// "link_config" record. An unknown id and an unknown record both give the fallback.
TEST_F(ShopsTest, LinksComeFromTheServerOrFallBack) {
  Platform::instance().cloudObjects->Store(
      "link_config", {"", Json::Parse(R"({"link_id": "coin", "link_val": " https://a.test "})")}, {},
      nullptr);
  Run(0.3f);
  std::vector<std::string> links;
  for (const auto& [id, object] : {std::pair{"coin", ""}, {"other", ""}, {"coin", "no_such_record"}}) {
    LinkConfigManager::GetLinkAsync(id, "none", object,
                                    [&](const std::string& link) { links.push_back(link); });
    // The answer comes later, through the callback, so each request gets time to finish. That also
    // keeps the links in the order in which they were asked for.
    Run(0.3f);
  }
  EXPECT_EQ(links, (std::vector<std::string>{"https://a.test", "none", "none"}));
}

}  // namespace

}  // namespace seaside
