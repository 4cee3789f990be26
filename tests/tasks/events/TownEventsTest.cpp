/*
 * Drives the events of the town by calling the clock's hour, day and month events directly, then
 * looks at activities, mails, money, bag and saves. Festivals take their date from a function set
 * in Platform, so a test can choose the day on which the server stands. Answers and scene changes
 * come only after some play time, which is why Settle or Play stands between a request and its
 * check. Several tests save and load halfway, because countdowns, hidden things and offers must
 * survive that.
 */
#include "characters/buffs/PawnBuffManager.h"
#include "core/TotalGameManager.h"
#include "dialog/ShowSystem.h"
#include "engine/base/Random.h"
#include "engine/driver/Inspector.h"
#include "engine/scene/World.h"
#include "homes/HouseState.h"
#include "homes/festive/SeasonalObjects.h"
#include "platform/LocalCloudObjects.h"
#include "platform/Platform.h"
#include "social/SocialManager.h"
#include "support/TasksTest.h"
#include "tasks/TownTaskManager.h"
#include "tasks/events/Festival.h"
#include "tasks/events/HiddenThings.h"
#include "tasks/events/MidAutumnEvent.h"
#include "tasks/events/TownActivityManager.h"
#include "ui/UIManager.h"
#include "ui/dialogs/SelectItemPanel.h"
#include "world/BaseSceneManager.h"
#include "world/objects/CoinItem.h"
#include "world/sky/WeatherManager.h"

#include <set>

namespace seaside {
namespace {

LocalDate Date(int year, int month, int day) { return {year, month, day, 0, 0, 0, 0}; }

struct TownEventsTest : TasksTest {
  // The date function set by ServerDate sits in the shared Platform and would reach into later
  // tests, so Platform is reset here.
  void TearDown() override {
    Platform::instance() = Platform();
    TasksTest::TearDown();
  }
  static TownTaskManager& Notices() { return InGameManager::instance->TTownTaskManager(); }
  // The month and day are captured by value, because the function is called after this one has
  // returned. The year is fixed at 2030.
  static void ServerDate(int month, int day) {
    Platform::instance().KeepFestivalsBy([=] { return Date(2030, month, day); });
  }
  // Only the event, and the clock is as it was afterwards.
  static void Strike(Event<>& event, int weekDay, int hour) {
    // The event is called once by hand, so the hours or days in between aren't struck and nothing
    // else that hangs on them happens.
    const int realDay = Clock().WeekDay(), realHour = Clock().Hour();
    Clock().SetWeekDay(weekDay);
    Clock().SetHour(hour);
    event();
    Clock().SetWeekDay(realDay);
    Clock().SetHour(realHour);
  }
  // Counts the things lying about by way of a fresh save, so it sees exactly what a save would
  // keep.
  static int Lying() { return static_cast<int>(Town().ArchiveSave()["coinitem_list"].Size()); }
};

TEST_F(TownEventsTest, TheMarketRunsFromSevenToEleven) {
  // At six in the evening, too, because a cut-scene can go past eleven.
  for (const auto& [weekDay, id, end] :
       {std::tuple{0, "weekend_morning_market", 11}, {6, "daily_morning_market", 18}}) {
    // Day 0 brings the weekend market and day 6 the daily one. For the second the stroke of eleven
    // is left out, so the one at eighteen has to end it.
    Strike(Clock().hourUpdate, weekDay, 7);
    EXPECT_TRUE(TownActivityManager::instance->GetRunningTownActivity(id));
    // The player stands elsewhere, so a running market alone doesn't count as being in its region.
    EXPECT_FALSE(TownActivityManager::instance->CheckIsInActRegion(id, Player()->Controller()));
    Strike(Clock().hourUpdate, weekDay, end);
    EXPECT_FALSE(TownActivityManager::instance->GetRunningTownActivity(id));
  }
}

TEST_F(TownEventsTest, FireworksNeedTheNewYearAndADryWeekend) {
  const WeatherManager& sky = InGameManager::instance->WeatherMgr();
  Json evening;
  // The new year comes first, to fill evening with a save from a running firework. The pass
  // without it then leaves the town with none, which is the start the load below needs.
  for (const bool isNewYear : {true, false}) {
    TotalGameManager::instance->_is_new_year = isNewYear;
    for (int weekend = 0; weekend < 12; ++weekend) {
      Strike(Clock().dayUpdate, 5, 0);
      // The weather is read after the stroke of the day, as the town decides by the weather of
      // that day. Twelve rounds give both kinds of weather a chance to turn up.
      const bool areDue = isNewYear && sky.TWeather() != WeatherType::RAIN_;
      ASSERT_EQ(Town().PlayFireworkToday(), areDue);
      if (!areDue) continue;
      Strike(Clock().hourUpdate, 5, 20);
      EXPECT_TRUE(TownActivityManager::instance->GetRunningTownActivity("firework_lihuawan"));
      evening = Town().ArchiveSave();
    }
  }
  EXPECT_FALSE(Town().PlayFireworkToday());
  TotalGameManager::instance->_is_new_year = true;
  // Takes the activity away, so that finding it again later proves that the load has started it.
  TownActivityManager::instance->RemoveTownActivity("firework_lihuawan");
  const int hour = Clock().Hour();
  // The load happens at the hour at which the firework began. The real hour is put back right
  // afterwards.
  Clock().SetHour(20);
  Town().ArchiveLoad(evening);
  Clock().SetHour(hour);
  EXPECT_TRUE(Town().PlayFireworkToday());
  // The flag is off before the activity is back, so it must follow from the loaded evening and not
  // from a new decision. It takes some play time to appear.
  TotalGameManager::instance->_is_new_year = false;
  Play(1.3f);
  EXPECT_TRUE(TownActivityManager::instance->GetRunningTownActivity("firework_lihuawan"));
  Town().RegenerateNewyearFuzi(0);  // which the load has hidden
}

TEST_F(TownEventsTest, TheBillIsForThePlayersHousesOnly) {
  const Ref<HouseState> own = BaseSceneManager::instance->GetHouse("como_room_0");
  own->owningPlayer = Player();
  own->AddElectricFee("lamp", 12.9f);
  // This house isn't given to the player, so its 50 must show up neither in the mail nor in the
  // money.
  BaseSceneManager::instance->GetHouse("sea_valley")->AddElectricFee("lamp", 50);
  const int money = Player()->_val_money.ThisValInt();
  Clock().monthUpdate();
  EXPECT_EQ(MailsWith("电费共<color=red>12<"), 1);
  // The fraction is dropped: a fee of 12.9 costs 12. The bill also sets the fee of the month back
  // to 0.
  EXPECT_EQ(Player()->_val_money.ThisValInt(), money - 12);
  EXPECT_EQ(own->MonthElectricFee(), 0);
  own->AddElectricFee("lamp", 5);
  // With an empty account the same bill leads to another letter.
  Player()->_val_money.SetThisVal(0);
  Clock().monthUpdate();
  EXPECT_EQ(MailsWith("账户里没有钱"), 1);
  own->owningPlayer = nullptr;
}

TEST_F(TownEventsTest, MotherWritesOnceTwoDaysHavePassed) {
  // The mark stands for a letter already sent and would hold back a new one. Letters that are
  // there before are counted and taken into account.
  Story().RemoveMark("has_mom_mail");
  const int before = MailsWith("辞职");
  // Goes two days past the date on which the letter is due, so a second one would be noticed.
  for (int day = 0; day < 4; ++day) Clock().addSeconds(86400);
  EXPECT_EQ(MailsWith("辞职"), before + 1);
}

TEST_F(TownEventsTest, AWeddingComesOnTheThirdDayEvenWithoutThePlayer) {
  Town().BeginMarriage("fu_meng");
  Town().BeginMarriage("xiao_wan");
  // The day isn't reached after 0, 1 or 2 strokes, only after the third. Saving and loading in
  // every round shows that the countdown is part of the save.
  for (int day = 0; day < 3; ++day) {
    EXPECT_FALSE(Town().IsTodayMarriageDay());
    SaveAndLoad(Town());
    Clock().dayUpdate();
  }
  EXPECT_TRUE(Town().IsTodayMarriageDay());
  EXPECT_EQ(MailsWith("富梦的婚礼"), 2);
  const Ref<PlayerState> bride = PawnManager::instance->GetPlayerByPeopleNameId("fu_meng");
  // On the day itself nothing is settled yet. The next stroke of the day marries the couple
  // although the player stayed away.
  EXPECT_FALSE(bride->IsLover());
  Clock().dayUpdate();
  EXPECT_TRUE(bride->IsLover());
  EXPECT_FALSE(Town().IsInMarrageLastDay());
  // Two weddings were begun, yet only one such letter is written.
  EXPECT_EQ(MailsWith("等了您一整天"), 1);
}

TEST_F(TownEventsTest, ThereIsOneCeremonyEvenForWhoeverComesBackThatDay) {
  SocialManager& social = InGameManager::instance->SocialMgr();
  // Ends any bond with fu_meng, so that only the wedding with xiao_wan is left in play.
  social.SetBreakLover("fu_meng", "player");
  Town().BeginMarriage("xiao_wan");
  for (int day = 0; day < 3; ++day) Clock().dayUpdate();
  // Here the ceremony is held, so the bond exists at once and not only after the next stroke of
  // the day. The reproachful letter must then stay away.
  Town().OnMarriageShow();
  ShowSystem::instance->EndShow();
  EXPECT_TRUE(PawnManager::instance->GetPlayerByPeopleNameId("xiao_wan")->IsLover());
  Clock().dayUpdate();
  EXPECT_EQ(MailsWith("等了您一整天"), 0);
  // Breaks up right after the wedding, which must not make the town think that a wedding day is
  // still going on.
  social.SetBreakLover("xiao_wan", "player");
  EXPECT_FALSE(Town().IsInMarrageLastDay());
  Play(4);  // until the screen is clear again
}

TEST_F(TownEventsTest, EggsStayWhereTheyWereUntilTheCampaignChanges) {
  // Two saves are compared as whole JSON values, so every stored place must be the same and not
  // just their number.
  const auto saveOf = [](const HiddenThings& eggs) {
    Json section = Json::MakeObject();
    eggs.Save(section);
    return section;
  };
  ServerDate(12, 20);
  HiddenThings eggs(HiddenThings::ChirstmasEggs());
  eggs.Begin(5);
  Settle();
  Json saved = saveOf(eggs);
  ASSERT_EQ(saved["chirstmas_egg_list"].Size(), 5);

  int news = 0;
  // Nothing is hidden now, so what the next saves contain can only come from the loaded record.
  eggs.Hide(0);
  eggs.Load(saved);
  EXPECT_EQ(saveOf(eggs), saved) << "out of season";
  // Resume gets its answer later. A save made in the meantime must still hold the loaded places,
  // or the eggs would be lost.
  eggs.Resume([&] { ++news; });
  EXPECT_EQ(saveOf(eggs), saved) << "before the server has answered";
  Play(1.3f);
  EXPECT_EQ(saveOf(eggs), saved);
  // On 20 December the five eggs belong to the same campaign and come back where they were.
  EXPECT_EQ(World::instance().All<SII_ChirstmasEgg>().size(), 5);

  // On the 25th another campaign runs: the five saved eggs give way to twelve new ones. Both calls
  // of Resume together report only one change.
  ServerDate(12, 25);
  eggs.Load(saved);
  eggs.Resume([&] { ++news; });
  Play(1.3f);
  EXPECT_EQ(news, 1);
  EXPECT_EQ(World::instance().All<SII_ChirstmasEgg>().size(), 12);
  eggs.Hide(0);
}

TEST_F(TownEventsTest, BlessingsFindAPlaceInEveryRoomThatIsNamed) {
  // The areas are plain texts in the settings, so a misspelt one shows up only when it is looked
  // up in the world.
  for (const char* area : HiddenThings::Wufus().areas)
    EXPECT_TRUE(BaseSceneManager::instance->GetAILandMarkById(area)) << area;
}

TEST_F(TownEventsTest, OnlyTheWorkOfTheDayPaysMore) {
  ServerDate(5, 2);
  // The work of the day is fetched and arrives later, so Settle has to come before the first
  // check.
  Town().RefreshLaborDayTaskFromCloud(true);
  Settle();
  EXPECT_TRUE(Player()->BuffMgr()->GetHasBuffHasTags(IngameTownActivityManager::LaborDayBuffTag));
  // The extra is 30 percent of the pay for the chosen work and nothing for other work.
  EXPECT_EQ(Town().GetLaborDayExtraIntReward("delivery_work", 100), 30);
  EXPECT_EQ(Town().GetLaborDayExtraIntReward("mlr_promotion", 100), 0);
  // Fixes the next two random numbers. Both results fit 30 percent of 4, which is 1.2: one item is
  // certain, and a draw below 0.2 adds another. So 0.1 gives 2 and 0.3 gives 1.
  Random::Expect({0.1f, 0.3f});
  EXPECT_EQ(Town().GetLaborDayExtraItemCount("delivery_work", 4), 2);
  EXPECT_EQ(Town().GetLaborDayExtraItemCount("delivery_work", 4), 1);
  // No ticket for a count of 0 and none for other work. The count of 2 still brings a single
  // ticket.
  EXPECT_FALSE(Town().TryGrantLaborDayTicket("delivery_work", {}, 0));
  EXPECT_FALSE(Town().TryGrantLaborDayTicket("wave_club", {}, 2));
  EXPECT_TRUE(Town().TryGrantLaborDayTicket("delivery_work", {}, 2));
  EXPECT_EQ(Bag().GetItemNumber("gong_shi_quan"), 1);

  // Out of season the same refresh has to take away both the task and the buff, not just leave
  // them as they are.
  ServerDate(6, 1);
  Town().RefreshLaborDayTaskFromCloud(true);
  Settle();
  EXPECT_FALSE(Town().CurrentLaborDayTaskConfig());
  EXPECT_FALSE(Player()->BuffMgr()->GetHasBuffHasTags(IngameTownActivityManager::LaborDayBuffTag));
}

TEST_F(TownEventsTest, WhatLiesAboutGoesIntoTheBoxWhileThereIsRoom) {
  TBeg& box = *Town().LostItemBeg();
  // Lies on the ground near the player. Saving and loading the town is what moves it into the box.
  CoinItem::CreateCoinItem("wood", Player()->Host().Position() + Vec3(5, 1, 0), 0);
  SaveAndLoad(Town());
  EXPECT_EQ(box.GetItemNumber("wood"), 1);

  using enum LostItemBoxWarningLevel;
  // The box is filled stack by stack, the wood included, up to just one free place at 299.
  // Warnings begin at 180 and 270, while drawing lots stops in between, at 240.
  for (const auto& [stacks, level] :
       {std::pair{179, Normal}, {180, Warning}, {270, Critical}, {299, Critical}}) {
    while (box.GetItemNum() < stacks) box.AddItem(Stack("coal"), -1, false);
    EXPECT_EQ(Town().GetLostItemBegWarningLevel(), level);
    EXPECT_EQ(Town().CanPlayerDrawLottery(), stacks < 240);
  }
  // Swaps the wood for coal, so the box is at 299 again and the tie takes the last place. After
  // that the box is full and nothing lies about.
  box.DeleteItem("wood");
  box.AddItem(Stack("coal"), -1, false);
  CoinItem::CreateCoinItem("tie", Player()->Host().Position() + Vec3(5, 1, 0), 0);
  Town().OnMainPlayerChangeScene();
  EXPECT_EQ(box.GetItemNumber("wood") + box.GetItemNumber("tie"), 1);
  EXPECT_EQ(Town().GetLostItemBegWarningLevel(), Full);
  EXPECT_EQ(Lying(), 0);
  // The trident is saved while it lies there and then destroyed at once. When one thing lies about
  // after the load, it can only come from the record.
  const Json record = [] {
    const Ref<CoinItem> trident = CoinItem::CreateCoinItem("san_cha_ji", Player()->Host().Position(), 0);
    const Json saved = Town().ArchiveSave();
    trident->Host().DestroyNow();
    return saved;
  }();
  Town().ArchiveLoad(record);
  EXPECT_EQ(Lying(), 1) << "what finds no room stays where it was";
}

TEST_F(TownEventsTest, LuckAtWorkBringsOnlyWhatIsInSeason) {
  for (int i = 0; i < 150; ++i) Send(MESSAGE_TYPE::ON_FINISH_NORMAL_TASK);
  for (const char* id : {"midautumn_token", "surprise_coin", "travel_coin", "travel_scroll"})
    EXPECT_GT(Bag().GetItemNumber(id), 0) << id;
  // About 40 scrolls in 100 tasks are expected. The wide margin, 35 to 85, keeps chance from
  // failing the test.
  EXPECT_NEAR(Bag().GetItemNumber("travel_scroll"), 60, 25);
  EXPECT_EQ(Bag().GetItemNumber("jiang_bin_ren"), 0);
}

TEST_F(TownEventsTest, EachDayOfAMonthHasItsOwnRiddle) {
  // RiddleDeck counts months from 0, so 9 is October, whereas Date and DayKey count from 1. The
  // set has 40 members only if no riddle comes twice.
  const std::vector<int> deck = MidAutumnEvent::RiddleDeck(2025, 9, 40);
  EXPECT_EQ(std::set(deck.begin(), deck.end()).size(), 40);
  EXPECT_NE(deck, MidAutumnEvent::RiddleDeck(2025, 10, 40));
  // For npc the day of the month is the index into the deck.
  EXPECT_EQ(MidAutumnEvent::RiddleIndex(Date(2025, 10, 6), 40, "npc"), deck[6]);
  // The lamp shows another riddle than npc on the same day. The result fits a shift of half a
  // deck: 31 + 20 = 51, and less 40 that is 11.
  EXPECT_EQ(MidAutumnEvent::RiddleIndex(Date(2025, 10, 31), 40, "lamp"), deck[11]);
  EXPECT_EQ(MidAutumnEvent::DayKey("npc", Date(2025, 10, 6)), "midautumn_riddle_npc_2025_10_6");
}

TEST_F(TownEventsTest, TheRightAnswerToARiddleIsPaidOnceADay) {
  const auto& riddles = MidAutumnEvent::Settings().riddles;
  // Works out today's riddle from the real date in the same way as the event, because ShowRiddle
  // doesn't tell which one it picks.
  const int today = MidAutumnEvent::RiddleIndex(ToLocalDate(), static_cast<int>(riddles.size()), "npc");
  const std::string solution = riddles[static_cast<size_t>(today)].answer_item_id;
  // Two of the right things are needed: one is handed in, and the other shows that a second try
  // fails for another reason than an empty bag.
  PutInBag(solution);
  PutInBag(solution);
  PutInBag("tie");
  // Lets the talk run on without clicks, so that Play alone gets to the choice of an item.
  Inspector::Set("DownDialogPanel._readsByItself", true);
  // Returns false if no choice of items opens, which is how a riddle already solved today shows
  // itself. Otherwise it calls the panel's callback by hand in place of a click.
  const auto handIn = [](const std::string& id) {
    MidAutumnEvent::ShowRiddle("npc");
    Play(1);
    if (UIManager::instance->GetPanelStatus("SelectItemPanel") != UIPanelStatus::OPEN) return false;
    const auto picker = UIManager::instance->GetPanel<SelectItemPanel>();
    picker->onFinishSelectItemFunc(Bag().GetBIBItem(id)->item, 1);
    picker->Close();
    Settle();
    return true;
  };
  ASSERT_TRUE(handIn("tie"));
  // A wrong answer costs nothing, so all three things are still there, and the riddle stays open.
  EXPECT_EQ(Bag().GetAllItemTotalNumber(), 3);
  EXPECT_EQ(Bag().GetItemNumber("midautumn_token"), 0);
  ASSERT_TRUE(handIn(solution));
  EXPECT_EQ(Bag().GetItemNumber(solution), 1);
  EXPECT_EQ(Bag().GetItemNumber("midautumn_token"), 1);
  EXPECT_FALSE(handIn(solution));
  Inspector::Set("DownDialogPanel._readsByItself", false);
}

TEST_F(TownEventsTest, PostersAndOffersComeBackFromASave) {
  const auto songs = std::make_shared<StrListTask>("fuyue_show_task", "fu_yue", "poster_fuyue",
                                                   std::vector<std::string>{"海", "风"});
  Notices().AddTownTask(songs);
  // Added twice on purpose: the single RemoveTask below must leave nothing behind under this
  // number.
  Notices().AddTownTask(songs);
  // Makes the list of offers differ from a freshly made one, so a load that simply filled it anew
  // would be noticed.
  Notices().RemoveDivingTaskInfo(Notices().ThisDivingTaskInfoList().front());
  const Json saved = Notices().ArchiveSave();
  Json broken = saved;
  // An entry with nothing but its type can't become a task. The load drops it, and the next save
  // equals the one from before.
  broken["all_tasks"].Push(Json::Parse(R"({"task_type": "graffiti"})"));
  Notices().ArchiveLoad(broken);
  EXPECT_EQ(Notices().ArchiveSave(), saved);
  // Numbers go on right after the last task, so loading neither uses up numbers nor gives them out
  // again.
  EXPECT_EQ(TownTask("", "", "").UUID(), songs->UUID() + 1);
  Notices().RemoveTask(songs->UUID());
  EXPECT_FALSE(Notices().GetTownTaskByUUID(songs->UUID()));

  // Counts the different kinds of offers, as the same kind can be on the list more than once.
  const auto kinds = [] {
    std::set<std::string> ids;
    for (const auto& offer : Notices().ThisDivingTaskInfoList()) ids.insert(offer->_task_id);
    return ids.size();
  };
  Strike(Clock().dayUpdate, 1, 0);
  EXPECT_EQ(kinds(), 2);
  Strike(Clock().dayUpdate, 0, 0);
  EXPECT_EQ(kinds(), 3);
}

TEST_F(TownEventsTest, ADebateIsAnnouncedOnce) {
  // The festival is set to the clock's own month and day, so today is its day.
  DebateFestival debate("debate", "辩论节", Clock().Month(), Clock().Day(), "快来报名");
  debate.OnDayUpdate();
  // Already running, the festival meets the stroke of the same day again and must not write a
  // second letter.
  debate.SetIsInRunning(true);
  debate.OnDayUpdate();
  EXPECT_EQ(MailsWith("快来报名"), 1);
  EXPECT_EQ(debate.FestivalHasDays(), 1);
}

}  // namespace
}  // namespace seaside
