/*
 * Takes the player through the quests: steps with goals, orders of the diving club, contracts for
 * houses, and the arrows, hints and tracker that go with them. Deeds are mostly faked by putting
 * things in the bag, setting marks in the story or sending the messages that tasks listen to.
 * Ending and paying a task is spread over several frames, so Settle or Play comes before the
 * results are read. The managers are shared, which is why tests put back the clock, the bag's
 * capacity and the Inspector settings they change.
 */
#include "characters/Pawn.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/GameEventManager.h"
#include "economy/DeleveryManager.h"
#include "economy/JobTasks.h"
#include "engine/driver/Inspector.h"
#include "farm/FarmLandBlock.h"
#include "farm/animals/FishContainer.h"
#include "farm/animals/WildAnimalPawn.h"
#include "homes/HouseState.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "social/SocialManager.h"
#include "support/TasksTest.h"
#include "tasks/HeadArrowManager.h"
#include "tasks/PawnTaskGroup.h"
#include "tasks/PlayerGuideManager.h"
#include "tasks/TownTaskManager.h"
#include "tasks/quests/DivingTasks.h"
#include "tasks/quests/HouseTasks.h"
#include "tasks/quests/QuestStep.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseSceneManager.h"

namespace seaside {
namespace {

struct QuestsTest : TasksTest {
  // Only the flag on the body changes, and only while the deed runs. Tasks that ask for things
  // from the sea go by this flag at the moment of the find.
  static void UnderWater(const std::function<void()>& deed) {
    const Ref<Pawn> body = Player()->Controller()->OwnerPawn();
    body->SetIsHeadInWater(true);
    deed();
    body->SetIsHeadInWater(false);
  }
  // The task sent along is made for the message only and isn't on the player's list, so listeners
  // can judge it by nothing but its id.
  static void Report(const char* type, const char* taskId, int times = 1) {
    for (int i = 0; i < times; ++i) Send(type, {std::make_shared<PawnTask>(taskId)});
  }
  // The cast isn't checked, so only ids of diving tasks may be passed.
  static std::shared_ptr<PawnTask> TakeOffer(const char* id, std::vector<std::string> items) {
    const auto task = std::static_pointer_cast<DivingTask>(PawnTaskGroup::CreateTask(id));
    // Wishes and pay are set before the task is added, because a task looks at the bag as soon as
    // it begins. The pay is 40 coins and 50 popularity, the base of the sums in later tests.
    task->_divingTaskInfo->_add_param_list = std::move(items);
    task->_divingTaskInfo->_add_grade = 40;
    task->_divingTaskInfo->_add_property = 50;
    Tasks().AddTask(task);
    return task;
  }
  static int Popularity() { return Player()->_val_popularty.ThisValInt(); }
  static int Money() { return Player()->_val_money.ThisValInt(); }
};

TEST_F(QuestsTest, AStepIsHandedInPaidOnceAndFollowedByTheNext) {
  const auto step = Begin("nature_0");
  EXPECT_TRUE(Story().HasMark("has_get_nature_task"));
  EXPECT_TRUE(HeadArrowManager::instance->GetHeadArrow("task_nature_0_targetplayer"));
  // One short of the 20 that are asked for, so the person has nothing to take in yet.
  PutInBag("za_cao", 19);
  EXPECT_EQ(Lines("nature_0"), "杂草数量 19/20;");
  EXPECT_FALSE(Tasks().GetFinishedTaskByTargetNameId("tao_lin"));
  PutInBag("za_cao", 6);
  EXPECT_EQ(Tasks().GetFinishedTaskByTargetNameId("tao_lin"), step);

  const int popularity = Popularity();
  const auto friendly = [] {
    return InGameManager::instance->SocialMgr().GetPlayerFriendly("tao_lin", "player");
  };
  const int before = friendly();
  // This mark ends the step when the tasks are next ticked, just as a talk with the person would.
  Story().AddMark("nature_0_finished");
  Tasks().TickTask();
  Settle();
  EXPECT_EQ(Ids(), "nature_1 ");
  EXPECT_EQ(Popularity(), popularity + 10);
  EXPECT_EQ(friendly(), before + 20);
  // 25 were in the bag and 20 are taken, which leaves 5.
  EXPECT_EQ(Bag().GetItemNumber("za_cao"), 5);
  EXPECT_EQ(Bag().GetItemNumber("houhai_coupon"), 1);
  EXPECT_FALSE(HeadArrowManager::instance->GetHeadArrow("task_nature_0_targetplayer"));
}

TEST_F(QuestsTest, EachGoalIsMetByItsLastDeedAndNoSooner) {
  // The deed is called with its index, counted from 0, and the goal must be met after exactly the
  // given number of deeds.
  struct Case {
    const char* id;
    int deeds;
    std::function<void(int)> deed;
  };
  const auto mark = [](const char* name) { return [name](int) { Story().AddMark(name); }; };
  const auto give = [](const char* id) { return [id](int) { PutInBag(id); }; };
  const auto sell = [](int) { Send(MESSAGE_TYPE::ON_PROMOTION_SUCCESS, {std::any(), 150}); };
  // The first call also takes the delivery job. Each call then orders, accepts and ends one
  // delivery, and Settle lets one step finish before the next relies on it.
  const auto deliver = [](int i) {
    if (i == 0) Begin("delivery_work");
    DeleveryManager& orders = InGameManager::instance->DeleveryMgr();
    orders.AddDeleveryOrder(PawnManager::instance->GetPlayerByPeopleNameId("fu_meng")->UUID(), {"ke_le"},
                            "quickmart", "");
    const auto order = std::make_shared<DelevaryOrderTask>(orders.GetOneWaittingDelveryOrder(0), 9999);
    Tasks().AddTask(order);
    Settle();
    order->OnFinishDelevery();
    Settle();
  };
  const Case cases[] = {
      {"main_plot_0", 1, mark("has_house_hire")},
      {"knight_0", 1, mark("has_open_knight_order")},
      {"knight_2", 5, deliver},
      {"knight_4", 10, [](int) { Report(MESSAGE_TYPE::TASK_SUCCESS, "delivery_order"); }},
      {"gold_0", 1, mark("has_pick_up_from_mlr")},
      {"gold_1", 3, sell},
      {"gold_2", 1, mark("has_level_up_card")},
      {"gold_3", 2,
       [](int) {
         // The last reading finishes the book, which starts a talk and opens a panel. Both are
         // brought to an end here, so that they don't cover the cases that follow.
         Player()->AddBookWorkLoad("tan_pan_primary", 5);
         Inspector::Set("DownDialogPanel._readsByItself", true);
         Play(1);
         Inspector::Set("DownDialogPanel._readsByItself", false);
         UIManager::instance->HidePanel(UIPanelIndex::CardComprehendPanel);  // what the book teaches
       }},
      {"gold_4", 4, sell},
      {"gold_5", 3,
       [](int i) {
         // One friend for each deed, so there can't be more deeds than names in this array.
         InGameManager::instance->SocialMgr().AddFriendly(std::array{"fu_meng", "hai_ge", "ding_wei"}[i],
                                                          "player", 600);
       }},
      {"gold_6", 0, nullptr},
      {"nature_1", 10, give("wood")},
      {"nature_2", 6, give("lu_yu")},
      {"nature_3", 2, [](int i) { PutInBag(i == 0 ? "chu_tou" : "jiao_shui_hu"); }},
      {"nature_4", 3,
       [](int) {
         // Two goals move on together here, the count of harvests and the potatoes in the bag.
         Story().AddAchievementCount("farm_reward_count", 1);
         PutInBag("tu_dou");
       }},
      {"breed_1", 1, give("ji_she")},
      {"wave_0", 1,
       [](int) {
         PeopleSkillDataManager::instance->AddRedExp(950);
         PeopleSkillDataManager::instance->UnlockSkill("qiang_jian_0");
       }},
      {"wave_1", 6,
       [](int i) {
         // The five fish of the first deed are put in on land and must not count. Only the five
         // single ones found under water do, which makes six deeds.
         if (i == 0)
           PutInBag("lu_yu", 5);
         else
           UnderWater([] { PutInBag("lu_yu"); });
       }},
      {"wave_2", 1, give("lang_zi_zhi_xin")}};
  for (const auto& [id, deeds, deed] : cases) {
    SCOPED_TRACE(id);
    // Things left from the case before could meet the new goal too early.
    Bag().RemoveAllItems();
    Begin(id);
    for (int i = 0; i < deeds; ++i) {
      // Progress has to survive a save before every single deed. The task is looked up by its id
      // each time, because a pointer from before the load could belong to a task no longer on the
      // list.
      SaveAndLoad(Tasks());
      EXPECT_FALSE(Tasks().GetTaskByID(id)->CanBeFinshed());
      deed(i);
    }
    EXPECT_TRUE(Tasks().GetTaskByID(id)->CanBeFinshed());
    // Cancelled rather than finished, so that no next step joins the list.
    Tasks().CancelTask(Tasks().GetTaskByID(id));
    Settle();
  }
}

TEST_F(QuestsTest, TalkingToItsPersonLeadsThroughEveryLine) {
  // The steps are in the order in which they follow each other, and left is what remains on the
  // list after the last one. Numbers may be skipped, as from knight_0 to knight_2.
  struct Line {
    std::vector<const char*> steps;
    const char* left;
  };
  const Line lines[] = {{{"knight_0", "knight_2", "knight_4"}, "knight_5 "},
                        {{"gold_0", "gold_1", "gold_2", "gold_3", "gold_4", "gold_5", "gold_6"}, "gold_7 "},
                        {{"breed_1", "breed_2"}, ""},
                        {{"wave_0", "wave_1", "wave_2"}, "wave_club "},
                        {{"nature_0", "nature_1", "nature_2", "nature_3", "nature_4"}, "breed_0 "}};
  Inspector::Set("DownDialogPanel._readsByItself", true);
  for (const auto& [steps, left] : lines) {
    Begin(steps.front());
    for (const char* id : steps) {
      // Nobody begins this step by hand except the first. If it is missing, the talk before has
      // failed to lead on to it.
      const auto step = Tasks().GetTaskByID(id);
      ASSERT_TRUE(step) << id;
      Bag().RemoveAllItems();
      // The goal is declared met, as only the talk and the succession are of interest here.
      step->SetCanBeFinshed(true);
      ASSERT_TRUE(
          InGameManager::instance->FeatureDialogMgr().CheckAndInvokeFinishTask(step->TargetPlayerNameId()));
      Play(2);
    }
    EXPECT_EQ(Ids(), left);
    // Loading an empty record clears the list for the next line.
    Tasks().ArchiveLoad(Json::MakeObject());
  }
  Inspector::Set("DownDialogPanel._readsByItself", false);
}

TEST_F(QuestsTest, AStepThatNothingCanEndLeadsToNobodyInOldSavesEither) {
  // The record is changed to what an old save may hold: shown on the main screen, with a person to
  // go to. The load must let the rules of the step win over both.
  Json record = Begin("knight_5")->ArchiveSave();
  record["show_in_main_screen"] = true;
  record["target_player_name_id"] = "ding_wei";
  const auto loaded = PlayerTaskManager::CreatePawnTaskByJsonData(record, Player());
  EXPECT_FALSE(loaded->IsShowInMainScreen());
  EXPECT_EQ(loaded->TargetPlayerNameId(), "");
  // The task was made outside the list, so nobody else would end it.
  loaded->EndPawnTask();
}

TEST_F(QuestsTest, WhatWasDoneBeforeItWasAskedForCounts) {
  Story().AddMark("knight_00_finished");
  PutInBag("ji_she");
  PutInBag("bao_yu", 9);
  // Its mark is already set, so it ends by itself and is missing from the list at the end.
  Begin("knight_00");
  EXPECT_TRUE(Begin("breed_1")->CanBeFinshed());
  EXPECT_TRUE(TakeOffer("diving_5", {"bao_yu"})->CanBeFinshed());
  EXPECT_EQ(Ids(), "diving_5 breed_1 ");
}

TEST_F(QuestsTest, AStreakBreaksWithAnyFailureAndWithTheDay) {
  Begin("knight_4");
  Report(MESSAGE_TYPE::TASK_SUCCESS, "delivery_order", 9);
  // A success in other work leaves the streak at 9, neither adding to it nor breaking it.
  Report(MESSAGE_TYPE::TASK_SUCCESS, "gold_1");
  EXPECT_EQ(Lines("knight_4"), "连续成功 9/10;");
  // A failure in any work breaks it. Nine more then give 9 again and not 18, which would have met
  // the goal.
  Report(MESSAGE_TYPE::TASK_FAILED, "diving_0");
  Report(MESSAGE_TYPE::TASK_SUCCESS, "delivery_order", 9);
  EXPECT_EQ(Lines("knight_4"), "连续成功 9/10;");
  Clock().dayUpdate();
  EXPECT_EQ(Lines("knight_4"), "连续成功 0/10;");
  // Once ten are reached the goal stays met: the failure that follows changes nothing, and the
  // line about progress is gone.
  Report(MESSAGE_TYPE::TASK_SUCCESS, "delivery_order", 10);
  Report(MESSAGE_TYPE::TASK_FAILED, "delivery_order");
  EXPECT_TRUE(Tasks().GetTaskByID("knight_4")->CanBeFinshed());
  EXPECT_EQ(Lines("knight_4"), "");
}

TEST_F(QuestsTest, ASaveLeavesOutWhatHasEndedAndWhatIsBroken) {
  Begin("gold_1");
  Begin("nature_3");
  Story().AddMark("nature_3_finished");
  // Saved between the mark and the pay, so the step must still be ended after the load and lead on
  // to nature_4.
  Tasks().ArchiveLoad(Tasks().ArchiveSave());  // done, and not yet paid
  const int popularity = Popularity();
  // This one is over but not yet cleared away, so the save lists it under task_to_delete.
  Begin("breed_2")->SetTStatus(TaskStatus::SUCCESS);
  Tasks().TickTask();
  Json saved = Tasks().ArchiveSave();
  ASSERT_EQ(saved["task_to_delete"].Size(), 1);
  // An id with nothing else, a status out of range, a house called moon, and a number in place of
  // an object. Each is skipped, and the sound tasks beside them are kept.
  for (const char* broken :
       {R"({"task_id": "gold_9"})", R"({"task_id": "gold_2", "task_uuid": 77, "task_status": 9})",
        R"({"task_id": "house_own", "task_uuid": 78, "task_status": 1, "house_id": "moon"})", "3"})
    saved["task_list"].Push(Json::Parse(broken));
  Tasks().ArchiveLoad(saved);
  EXPECT_EQ(Ids(), "nature_4 gold_1 ");
  Settle();
  // Counted from before breed_2 was ended. The pay is given once in spite of the save and load in
  // between.
  EXPECT_EQ(Popularity(), popularity + 20);
}

TEST_F(QuestsTest, ATimedTaskFailsWhenItsTimeIsUp) {
  struct Timed : PawnTask {
    // Time counts only when _isInfinity is off, so the 120 seconds alone wouldn't make the task
    // fail.
    Timed() : PawnTask("delivery_order", 120) { _isInfinity = false; }
  };
  const auto task = std::make_shared<Timed>();
  Tasks().AddTask(task);
  Clock().addSeconds(100);
  EXPECT_EQ(task->LastSeconds(), 20);
  // Exactly 120 seconds have now passed, and with 0 left the task has failed already.
  Clock().addSeconds(20);
  Settle();
  EXPECT_EQ(task->TStatus(), TaskStatus::FAIL);
  EXPECT_EQ(Ids(), "");
}

TEST_F(QuestsTest, OnlyAJobEndsTheSearchForWork) {
  Tasks().AddTask(std::make_shared<Guide_FindWorkTask>("invest_mlr"));
  // Another task comes first, to show that not just any new task ends the search. The club does,
  // as it is work.
  Begin("gold_00");
  Settle();
  EXPECT_FALSE(Story().HasMark("finish_guide_task_0"));
  Begin("wave_club");
  Settle();
  EXPECT_TRUE(Story().HasMark("finish_guide_task_0"));
}

TEST_F(QuestsTest, OfTwoArrowsOverOneHeadTheNewerShows) {
  HeadArrowManager& arrows = *HeadArrowManager::instance;
  const Ref<Object> person = &PawnManager::instance->GetPlayerByPeopleNameId("liu_fang")->Host();
  arrows.CreateHeadArrow("old", person, 0);
  arrows.CreateHeadArrow("new", person, 0);
  arrows.CreateHeadArrow("own", &Player()->Host(), 0);
  // An arrow for the player's own head isn't made at all, whereas the older of two over another
  // head is only hidden.
  EXPECT_FALSE(arrows.GetHeadArrow("own"));
  EXPECT_FALSE(arrows.GetHeadArrow("old")->_headArrow->IsActive());
  // Taking away the newer one has to bring the hidden one back.
  arrows.RemoveHeadArrow("new");
  EXPECT_TRUE(arrows.GetHeadArrow("old")->_headArrow->IsActive());
  arrows.RemoveHeadArrow("old");
}

TEST_F(QuestsTest, AHintThatWasFollowedNeverComesBack) {
  PlayerGuideManager& guides = InGameManager::instance->PlayerGuideMgr();
  // Guides are looked at as the clock goes on, so a second is added by hand before the state is
  // read.
  const auto isShown = [] {
    Settle();
    Clock().addSeconds(1);  // even if somebody's talk holds the clock
    return Inspector::Get("@guide_switch_page/PlayerGuide_SwitchPage.IsInPlaying").AsBool();
  };
  // Eight axes don't bring the hint, the ninth does.
  for (int i = 0; i < 8; ++i) PutInBag("fu_tou");
  EXPECT_FALSE(isShown());
  PutInBag("fu_tou");
  EXPECT_TRUE(isShown());
  Story().AddMark("has_switch_page");
  EXPECT_FALSE(isShown());
  // With the mark gone, only what the guides themselves have saved can tell that the hint was
  // followed. Even an explicit BeginGuide must respect that.
  Story().RemoveMark("has_switch_page");
  SaveAndLoad(guides);
  guides.BeginGuide("guide_switch_page");
  EXPECT_FALSE(isShown());
}

TEST_F(QuestsTest, AFullTrackerMakesRoomOnlyForWhatIsMoreUrgent) {
  struct Urgent : PawnTask {
    Urgent() : PawnTask("delivery_order") { _isShowInMainScreen = true; }
    // More than the other tasks here return, which is what lets it push one of them out.
    int GetShowProperty() const override { return 1; }
  };
  for (const char* id :
       {"gold_00", "wave_club", "knight_00", "nature_00", "breed_0", "diving_0", "diving_1", "wave_0"})
    Begin(id);
  // There are five places, with the newest on top. wave_club takes none, and diving_1 and wave_0
  // come when all five are taken.
  EXPECT_EQ(Inspector::Get("MainScreenTaskPanel.shown"), "diving_0,breed_0,nature_00,knight_00,gold_00");
  // The urgent one takes the place of diving_0, the newest of those shown. The other four stay
  // where they are.
  Tasks().AddTask(std::make_shared<Urgent>());
  EXPECT_EQ(Inspector::Get("MainScreenTaskPanel.shown"),
            "delivery_order,breed_0,nature_00,knight_00,gold_00");
}

TEST_F(QuestsTest, AnOrderOfTheClubFollowsTheBagAndTakesWhatItAsked) {
  const auto order = TakeOffer("diving_5", {"bao_yu"});
  PutInBag("bao_yu", 9);
  EXPECT_TRUE(order->CanBeFinshed());
  // Nine are asked for, so with eight left the goal is open again: it follows the bag and isn't
  // met once and for all.
  Bag().DeleteItem("bao_yu");
  EXPECT_FALSE(order->CanBeFinshed());
  PutInBag("bao_yu");
  const auto best = std::make_shared<BegItem>("bao_yu");
  // A better one of the same kind makes ten in all. The order must take the nine plain ones and
  // leave this one.
  best->_starLevel = 3;
  Bag().AddItem(best);
  const int popularity = Popularity(), capacity = Bag().Capacity();
  // The bag is now full, so the goods have to leave before the pay comes in, or the coins would
  // find no place.
  Bag().SetCapacity(Bag().GetItemNum());  // the pay takes the place of what is handed in
  // Makes the club the work of the day, which adds 30 percent: 40 coins become 52, and 50
  // popularity becomes 65.
  Town().ApplyLaborDayTask("wave_club", false);
  order->SetTStatus(TaskStatus::SUCCESS);
  Settle();
  Town().ClearLaborDayTask();
  Bag().SetCapacity(capacity);
  EXPECT_TRUE(best->number == 1 && Bag().GetItemNumber("bao_yu") == 1);
  EXPECT_EQ(Bag().GetItemNumber("diving_coin"), 52);
  EXPECT_EQ(Popularity(), popularity + 65);
}

TEST_F(QuestsTest, TheSameGoodsAreHandedInForOneOrderOnly) {
  const auto order = TakeOffer("diving_5", {"bao_yu"}), another = TakeOffer("diving_5", {"bao_yu"});
  // Enough for one of the two orders. Both look finished before the talk, but the first one handed
  // in uses up the goods.
  PutInBag("bao_yu", 9);
  Dialogs().CheckAndInvokeFinishTask("hai_ge");
  Settle();
  // Each IsOver counts as 0 or 1, so it doesn't matter which of the two orders was served.
  EXPECT_EQ(order->IsOver() + another->IsOver(), 1);
  EXPECT_EQ(Bag().GetItemNumber("diving_coin"), 40);
}

TEST_F(QuestsTest, TheClubCountsOnlyWhatItAskedForAndPaysNoQuitter) {
  TakeOffer("diving_0", {});
  // Taken before anybody asks for sea urchins, so it serves as the ordinary demand for the
  // comparisons below.
  const float before = DivingTask::Demand("hai_dan");
  TakeOffer("diving_3", {"hai_dan"});
  EXPECT_GT(DivingTask::Demand("hai_dan"), before);
  EXPECT_GT(DivingTask::Demand("litter_suliao"), before);
  EXPECT_EQ(DivingTask::Demand("lu_yu"), before);
  // Found on land, so it doesn't count for the litter of the sea.
  PutInBag("trash_suliao");
  UnderWater([] {
    // Three pieces in one go count as one find, hence 1/40 below.
    PutInBag("trash_suliao", 3);
    PutInBag("hai_dan");
  });
  // Two of the three are what diving_3 asks for. The urchin put in the bag above adds nothing,
  // since the catch is counted by the animals that die.
  for (const char* dead : {"hai_dan", "lu_yu", "hai_dan"})
    Send(MESSAGE_TYPE::ON_ANIMAL_DEAD, {std::string(dead)});
  SaveAndLoad(Tasks());
  EXPECT_EQ(Lines("diving_0") + Lines("diving_3"), "拾取海底垃圾 1/40;捕捞量 2/10;");
  Tasks().CancelTask(Tasks().GetTaskByID("diving_3"));
  EXPECT_EQ(Bag().GetItemNumber("diving_coin"), 0);
}

TEST_F(QuestsTest, AFullSeaStillGetsTheAnimalsThatTheClubAsksFor) {
  const Ref<BaseScene> deep = BaseSceneManager::instance->GetScene("scene_haidi_3");
  const Ref<FishContainer> water = deep->Host().AllBelow<FishContainer>().front();
  const size_t full = water->Animals().size();
  // A full sea takes no more animals as long as nobody asks for any.
  water->onGenerateAnimal(1);
  EXPECT_EQ(water->Animals().size(), full);
  const Ref<FarmLandBlock> floor = deep->Host().FindBelow("sea_floor")->Get<FarmLandBlock>();
  // The first ones are still there when the club asks for the second.
  for (const auto& [fish, shell] :
       {std::pair("shi_ban_yu", "hai_shen"), std::pair("ban_ji_yu", "lan_bao_yu")}) {
    // The first offer is still open in the second round, and its animals still fill the sea. The
    // new wishes must get their animals all the same.
    TakeOffer("diving_5", {fish, shell});
    water->onGenerateAnimal(20);
    // The shells come from the floor and not from the water, a few with the hours, so fifty hours
    // are struck.
    for (int hour = 0; hour < 50; ++hour) floor->onHourUpdate();
    for (const char* wanted : {fish, shell}) {
      const auto isWanted = [=](const auto& animal) { return animal->Host().Name() == wanted; };
      EXPECT_GE(std::ranges::count_if(deep->Host().AllBelow<AnimalPawn>(), isWanted), 6) << wanted;
    }
    // The limit is measured against the stock before both rounds, so the extra animals stay few
    // even after the second.
    EXPECT_LT(water->Animals().size(), full + 20);
  }
}

TEST_F(QuestsTest, RentIsDueOnItsDayUntilTheContractEnds) {
  const Ref<HouseState> flat = BaseSceneManager::instance->GetHouse("como_room_0");
  // Due on the 30th of the month, at 100.
  Tasks().AddTask(std::make_shared<HouseHireTask>("house_hire", "como_room_0", 30, 100));
  SaveAndLoad(Tasks());
  EXPECT_TRUE(Player()->GetHasHouse(flat));
  // The stroke of the day moves the clock on by one, so paidOn(29) tells what is paid on the 30th.
  // The day is put back afterwards, and the result is the money lost.
  const auto paidOn = [](int day) {
    const int money = Money(), today = Clock().Day();
    Clock().SetDay(day);
    Clock().dayUpdate();
    Clock().SetDay(today);
    return money - Money();
  };
  EXPECT_EQ(paidOn(29), 100);
  EXPECT_EQ(paidOn(30), 0);
  // With too little money all of it is taken, and the letter names the 30 paid and the 70 still
  // owed.
  Player()->_val_money.SetThisVal(30);
  EXPECT_EQ(paidOn(29), 30);
  const std::string& letter = InGameManager::instance->GameEventMgr()._allGameEventList.back()->desc;
  EXPECT_TRUE(letter.find("30元") != std::string::npos && letter.find("70元") != std::string::npos) << letter;
  const int month = Clock().Month(), year = Clock().Year();
  // Months count from 0 here, so 1 is February. The rent isn't moved to the last day of a month
  // that is too short.
  Clock().SetMonth(1);
  Clock().SetYear(1);
  Player()->_val_money.SetThisVal(1000);
  EXPECT_EQ(paidOn(27), 0) << "February has no 30th";
  Clock().SetMonth(month);
  Clock().SetYear(year);

  flat->AddElectricFee("bin_xiang", 24.5f);
  const int money = Money();
  // Ending the contract bills the power used so far at once, with the fraction dropped: 24.5 costs
  // 24.
  static_cast<HouseHireTask&>(*Tasks().GetTaskByID("house_hire")).InterruptHire();
  Settle();
  EXPECT_EQ(money - Money(), 24) << "for the power until today";
  EXPECT_EQ(flat->THouseOwnerState(), HouseOwnerState::NONE);
  EXPECT_FALSE(Player()->GetHasHouse(flat));
  EXPECT_EQ(paidOn(29), 0);
  // Runs up while nobody rents the flat. The new contract must start at 0, so that the tenant
  // doesn't pay for it.
  flat->AddElectricFee("bin_xiang", 73);
  Tasks().AddTask(std::make_shared<HouseHireTask>("house_hire", "como_room_0", 0, 100));
  EXPECT_EQ(flat->MonthElectricFee(), 0) << "for the empty flat";
  static_cast<HouseHireTask&>(*Tasks().GetTaskByID("house_hire")).InterruptHire();
  Settle();
}

TEST_F(QuestsTest, WhoBuysTheFlatHasAHomeWhetherRentedOrNot) {
  const auto search = Begin("main_plot_0");
  // Made now but added only after the flat has been bought, so the purchase alone has to meet the
  // goal of the search.
  const auto contract = std::make_shared<HouseHireTask>("house_hire", "como_room_0", 0, 100);
  Tasks().AddTask(std::make_shared<HouseOwnerTask>("house_own", "como_room_0"));
  EXPECT_TRUE(search->CanBeFinshed());
  Tasks().AddTask(contract);
  contract->InterruptHire();
  // Bought again before Settle, while the ended contract is still being cleared away. That must
  // not take the house from its new owner.
  Tasks().AddTask(std::make_shared<HouseOwnerTask>("house_own", "como_room_0"));
  Settle();
  EXPECT_TRUE(Player()->HasOwnHouse("como_room_0"));
}

TEST_F(QuestsTest, TheMayorWritesAsSoonAsAllIsThere) {
  Begin("beach_villa");
  PutInBag("hou_hai_shen_zhu");
  PutInBag("hou_hai_shen_zhu");
  // Everything is there but the hundredth coupon, so no letter may come yet.
  PutInBag("houhai_coupon", 99);
  Player()->ChangePopularty(20000);
  Settle();
  EXPECT_EQ(Ids(), "beach_villa ");
  PutInBag("houhai_coupon");
  Settle();
  EXPECT_TRUE(Story().HasMark("has_send_houseplot_mail_2"));
  EXPECT_EQ(MailsWith("小别墅一趟"), 1);
  // The letter only needs the coupons to be there and takes none of them.
  EXPECT_EQ(Bag().GetItemNumber("houhai_coupon"), 100);
}

}  // namespace
}  // namespace seaside
