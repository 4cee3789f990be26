/*
 * Drives the town's roles through their hooks for a new day, a new hour, the way home, work and
 * gifts, and looks at what they leave behind: wishes, letters, tasks, orders and friendliness.
 * Chance is either set beforehand with Random::Expect or tried so often that both outcomes can be
 * told apart. Plans and promises are also sent through ArchiveSave and ArchiveLoad, since a load
 * must neither lose nor repeat them.
 */
#include "ai/PeopleStateGoalAgent.h"
#include "ai/StateGoal.h"
#include "characters/PawnGenData.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "economy/DeleveryManager.h"
#include "economy/Offers.h"
#include "economy/shops/WorkPlace.h"
#include "social/SocialManager.h"
#include "social/roles/DeleveryMan.h"
#include "social/roles/NoticeBoardRoles.h"
#include "social/roles/StoryShow.h"
#include "support/SocialTest.h"
#include "tasks/PlayerTaskManager.h"
#include "tasks/TownTask.h"
#include "tasks/TownTaskManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>
#include <set>

namespace seaside {
namespace {

class RolesTest : public SocialTest {
 protected:
  // The wishes of a person at this hour, without small talk: "kiss", "player_wish bao_zi"...
  static std::string Wishes(const char* id, int hour) {
    // Reading empties the queue: each wish is taken out as it is found, except those tagged
    // hour_work_dialog. A player_wish adds only the ids of its items to the text, other wishes add
    // their own id first.
    Social().RemoveWishDialogByTag(id, "hour_dialog");
    std::string all;
    while (const auto wish =
               Social().GetAndRemoveWishDialog(id, SimpleTime(0, hour, 0, 0), "hour_work_dialog")) {
      if (wish->GetId() != "player_wish") all += wish->GetId() + " ";
      for (const auto& item : wish->_give_begItem_list) all += item->itemId + " ";
    }
    return all;
  }
  // Collects the results of many tries.
  static std::string WishesAfter(const char* id, void (Worker::*hook)(), int hour) {
    Role(id).GenData()->_canChangeCloth = false;
    std::string all;
    for (int i = 0; i < 150; ++i) {
      // The new day makes room for another evening, and clearing the queue then leaves only what
      // the hook itself adds. With 150 tries, even a wish with a chance of 1 in 20 would be missed
      // about once in 2000 runs.
      Role(id).OnNewDay();
      Social().ClearWishDialog(id);
      (Role(id).*hook)();
      all += Wishes(id, hour);
    }
    return all;
  }
};

// First, because later talks stay open.
TEST_F(RolesTest, AStoryShowWaitsForPlaceHourAndFriendship) {
  const Worker& role = Role("a_qiang");
  SetRelation("a_qiang", 900);
  EXPECT_FALSE((StoryShow{"some_show", "scene_main", 6, 9, 900}.IsDue(role))) << "the game has only begun";
  // Forty frames of 0.1 take the game past its beginning; the same show that was refused is then
  // due.
  for (int frame = 0; frame < 40; ++frame) RunFrame(0.1f);
  EXPECT_TRUE((StoryShow{"some_show", "scene_main", 6, 9, 900}.IsDue(role)));
  seaside::Story().AddMark("seen_show_finished");
  // Each row spoils one condition: the scene, the hours, the friendliness by a single point, or a
  // show whose name with _finished is already marked in the story.
  for (const StoryShow& show : {StoryShow{"some_show", "scene_mlr", 6, 9, 900},
                                {"some_show", "scene_main", 6, 8, 900},
                                {"some_show", "scene_main", 6, 9, 901},
                                {"seen_show", "scene_main", 6, 9, 900}})
    EXPECT_FALSE(show.IsDue(role));
}

TEST_F(RolesTest, ALoversMomentsBeginAtTheirFriendliness) {
  const struct {
    const char* person;
    void (Worker::*hook)();
    int hour, from;
    const char* wish;
  } cases[] = {{"a_qiang", &Worker::OnNewDay, 7, 2100, "ai_cao"},
               {"ding_wu", &Worker::OnNewDay, 7, 2100, "nai_cha"},
               {"li_ni", &Worker::OnNewDay, 7, 1200, "xian_niu_nai"},
               {"fu_meng", &Worker::OnNightReturnHome, 19, 1200, "negotation"},
               {"xiao_wan", &Worker::OnNightReturnHome, 22, 1500, "sleep_together"},
               {"fu_xing", &Worker::OnLateNightReturnHome, 23, 1800, "sleep_together"},
               {"tang_yu_xin", &Worker::onNewHour, 14, 2100, "kiss"}};
  for (const auto& [person, hook, hour, from, wish] : cases) {
    // Three checks for each person: a lover at the limit gets the wish, a lover one point below
    // doesn't, and neither does a mere friend at 3000. For li_ni that means 1200, 1199 and 3000.
    for (const auto& [friendly, isLover, comes] :
         {std::tuple(from, true, true), {from - 1, true, false}, {3000, false, false}}) {
      SetRelation(person, friendly, isLover);
      EXPECT_EQ(WishesAfter(person, hook, hour).find(wish) != std::string::npos, comes)
          << person << " " << friendly;
    }
  }
}

TEST_F(RolesTest, APartnerPreparesOneEveningADay) {
  SetRelation("xiao_wan", 3000, true);
  Role("xiao_wan").OnNewDay();
  Role("xiao_wan").OnNightReturnHome();
  Social().ClearWishDialog("xiao_wan");
  // The evening was used up by the first return, so twenty more must add nothing. One repeat would
  // prove little where chance decides.
  for (int kiss = 0; kiss < 20; ++kiss) Role("xiao_wan").OnNightReturnHome();
  EXPECT_EQ(Wishes("xiao_wan", 22), "");
}

TEST_F(RolesTest, APartnersEveningStaysAsTheMorningPlannedIt) {
  SetRelation("ding_wu", 3000, true);
  Worker& role = Role("ding_wu");
  const Ref<PeopleStateGoalAgent> day = role.Host().Get<PeopleStateGoalAgent>();
  // Builds the day's goals anew and looks for the beach among them, so it shows whether the plan
  // is kept or drawn again.
  const auto goesOut = [&day] {
    day->ReInitStateGoal();
    return std::ranges::count(day->_allStateGoalList, "dingwu_beach_dice", &GoalBase::GoalId) > 0;
  };
  std::set<bool> plans;
  for (int morning = 0; morning < 30; ++morning) {
    role.OnNewDay();
    const bool planned = goesOut();
    plans.insert(planned);
    // The plan is drawn in OnNewDay and must survive the save as well as five rebuilds of the
    // goals.
    role.ArchiveLoad(role.ArchiveSave());
    for (int load = 0; load < 5; ++load) EXPECT_EQ(goesOut(), planned);
  }
  // Both plans must turn up within thirty mornings; otherwise the comparison above would hold for
  // a fixed answer too.
  EXPECT_EQ(plans.size(), 2u);
}

TEST_F(RolesTest, TheLunchCookedAtNightIsThereInTheMorning) {
  SetRelation("sun_yan_fan", 2100, true);
  Random::Expect({0.9f, 0, 0.9f});  // no massage, the lunch, no night together
  Worker& cook = Role("sun_yan_fan");
  cook.OnNightReturnHome();
  // The lunch exists only as a promise of the role at this point, so the role is saved here. After
  // OnNewDay it is a wish, and the social manager is saved instead.
  cook.ArchiveLoad(cook.ArchiveSave());
  cook.OnNewDay();
  Social().ArchiveLoad(Social().ArchiveSave());
  const auto lunch = Social().GetAndRemoveWishDialog("sun_yan_fan", SimpleTime(0, 6, 0, 0));
  ASSERT_TRUE(lunch);
  // Taking the wish out gives nothing yet; OnInvoke puts the lunch into the bag.
  lunch->OnInvoke();
  EXPECT_EQ(Player()->MainBeg()->GetItemNum(), 1);
}

TEST_F(RolesTest, GiftsThatMeanSomething) {
  const struct {
    const char *person, *item;
    int number, hour;
    bool isLover, isAnswered;
    int friendly;  // of 1000
  } cases[] = {{"a_qiang", "lan_mei_gui", 26, 9, false, true, 1060},
               {"a_qiang", "lan_mei_gui", 27, 9, false, true, 1000},  // too early to ask
               {"a_qiang", "lan_mei_gui", 27, 9, true, true, 1060},
               {"fu_yue", "kang_nai_xin", 1, 9, false, true, 1040},
               {"gu_xin_ran", "bai_mei_gui", 9, 9, false, true, 1054},
               {"gu_xin_ran", "bai_mei_gui", 9, 9, true, true, 300},
               {"tang_hai", "bai_mei_gui", 9, 9, true, true, 300},
               {"li_ni", "huang_men_ji", 1, 12, false, true, 1030},
               {"li_ni", "huang_men_ji", 1, 15, false, false, 1000},
               {"li_ni", "bai_cen_shan", 1, 9, false, true, 1030},
               {"li_ni", "bai_tang_zhuang", 1, 9, false, false, 1000},
               {"xiao_wan", "long_xia", 1, 9, false, true, 995},
               {"xiao_wan", "fen_se_ai_xin_qun", 1, 9, false, true, 1120},
               {"fu_meng", "bai_han_shan", 1, 9, false, true, 920}};
  // OnReceiveGift returns whether the role has an answer of its own; where it is false,
  // friendliness stays at 1000. Nine bai_mei_gui bring 54, or 6 apiece, from a friend, but throw a
  // lover back to 300. The same huang_men_ji is answered at 12 and not at 15.
  for (const auto& [person, item, number, hour, isLover, isAnswered, friendly] : cases) {
    SetRelation(person, 1000, isLover);
    Clock().SetHour(hour);
    EXPECT_EQ(Role(person).OnReceiveGift(Stack(item), number), isAnswered) << person << " " << item;
    EXPECT_EQ(From(person)._friendly, friendly) << person << " " << item;
    // Nobody may remain a lover, since the player can have only one and the next case may need
    // another.
    SetRelation(person, 0);
  }
}

TEST_F(RolesTest, OnlyAFreeHeartThatIsWonSaysYes) {
  const IngameTownActivityManager& calendar = InGameManager::instance->IngameTownActivityMgr();
  // Twenty-seven roses are the question, and the yes is read from the calendar: a wedding must be
  // near and must be with this person.
  const auto ask = [&](const char* person, int friendly) {
    SetRelation(person, friendly);
    Role(person).OnReceiveGift(Stack("hong_mei_gui"), 27);
    return calendar.IsInMarrageLastDay() && calendar.MarriagePlayerNameId() == person;
  };
  EXPECT_FALSE(ask("ding_wu", 2699));
  SetRelation("li_ni", 0, true);
  EXPECT_FALSE(ask("ding_wu", 2700));
  SetRelation("li_ni", 0);
  EXPECT_TRUE(ask("ding_wu", 2700));
  // This has to come last: ding_wu has already said yes, so even 3000 isn't enough for fu_xing.
  EXPECT_FALSE(ask("fu_xing", 3000));
}

TEST_F(RolesTest, PassersByTakeTheBestDealOfAStall) {
  Worker& buyer = Role("tang_hai");
  buyer.GenData()->_loveItemList = {"xi_fu", "hei_xi_ku"};  // worth 880 and 220 to him
  Person("tang_hai")._promotationMaxPrice = 1000;
  const Ref<VehicleBase> cart = VehicleBase::CreateForPlayer("san_lun_che", Player()->Host().Position());
  const auto offer = [&](const char* id, int price) {
    const auto item = Stack(id);
    item->is_in_stall = true;
    item->stall_sale_money = price;
    cart->VehicleBeg()->AddItem(item);
  };
  const auto left = [&](int secondsLater) {
    Clock().SetSecondTimeStamp(Clock().SecondTimeStamp() + secondsLater);
    buyer.OnBuyFromStall(cart);
    std::string ids;
    // Entries with a number of 0 are passed over, as something sold may still be listed.
    for (const auto& item : cart->VehicleBeg()->GetAllBegItems())
      if (item->number > 0) ids += item->itemId + " ";
    return ids;
  };
  offer("hei_xi_ku", 300);
  offer("xi_fu", 400);
  offer("hei_pi_xue", 0);
  // One thing is bought per visit, with at least 600 seconds between purchases. hei_pi_xue at 0
  // goes first. xi_fu at 400 is well below its 880 but has to wait out the last second of the
  // pause. hei_xi_ku at 300 is above its 220 and stays.
  EXPECT_EQ(left(600), "hei_xi_ku xi_fu ");
  EXPECT_EQ(left(599), "hei_xi_ku xi_fu ");
  EXPECT_EQ(left(1), "hei_xi_ku ");
  EXPECT_EQ(left(600), "hei_xi_ku ") << "too dear";
}

TEST_F(RolesTest, AShopIsOpenWhileItsKeeperWorks) {
  SimpleWorker& keeper = Role<SimpleWorker>("tang_hai");
  // The third round shows that a shop closed once opens again with its keeper. It also leaves the
  // keeper at work, so the closing at dayUpdate isn't due to the working state set here.
  for (const bool works : {true, false, true}) {
    keeper.SetTWorkingState(works ? SimpleWorker::WorkingState::IN_WORK
                                  : SimpleWorker::WorkingState::OUT_OF_WORK);
    EXPECT_EQ(keeper.work_place->IsOpen(), works);
    EXPECT_EQ(static_cast<bool>(keeper.work_place->MainWorker()), works);
  }
  Clock().dayUpdate();
  EXPECT_FALSE(keeper.work_place->IsOpen()) << "at midnight";
}

TEST_F(RolesTest, ALunchIsWantedOnlyDuringWork) {
  TangYuXin& role = Role<TangYuXin>("tang_yu_xin");
  role.SetTWorkingState(SimpleWorker::WorkingState::OUT_OF_WORK);
  // The draw is set after the role has left work, because going to work is what uses it.
  Random::Expect({0});
  role.SetTWorkingState(SimpleWorker::WorkingState::IN_WORK);
  EXPECT_TRUE(role.Running() && role.ThisDinnerTask());
  const Json saved = role.ArchiveSave();
  role.SetTWorkingState(SimpleWorker::WorkingState::OUT_OF_WORK);
  EXPECT_FALSE(role.Running() || role.ThisDinnerTask());

  // The saved state holds the running lunch. Passing it through another save and load must keep
  // the knowledge that today's lunch was asked for, although the draw of 0 would bring one again.
  role.ArchiveLoad(saved);
  role.ArchiveLoad(role.ArchiveSave());  // saved again right after the load
  Random::Expect({0});
  role.SetTWorkingState(SimpleWorker::WorkingState::IN_WORK);
  EXPECT_FALSE(role.ThisDinnerTask()) << "a load brings no second lunch";
  // A draw left unused would otherwise reach the next test.
  Random::Expect({});
}

TEST_F(RolesTest, TheCourierFinishesAnOrderOnlyWithItsGoods) {
  DeleveryMan& courier = Role<DeleveryMan>("ding_wu");
  DeleveryManager& orders = InGameManager::instance->DeleveryMgr();
  while (orders.GetOneWaittingDelveryOrder(0)) continue;
  // The queue is empty now, and the courier drops any order already in hand, so the next call can
  // find none.
  courier.SetThisDeleveryOrder(nullptr);
  EXPECT_FALSE(courier.CheckAndGetDeleveryOrder());
  orders.AddDeleveryOrder(Person("tang_hai").UUID(), {"nai_cha", "nai_cha"}, "nai_cha", "书店");
  ASSERT_TRUE(courier.CheckAndGetDeleveryOrder());
  // Having the order isn't enough: without the goods it can't be finished. Once finished, both
  // nai_cha have moved from the courier to the buyer, and the order is cleared.
  EXPECT_FALSE(courier.CheckFinishOrder());
  EXPECT_TRUE(courier.CheckAndGetDeleveryItems() && courier.CheckFinishOrder());
  EXPECT_EQ(Person("tang_hai").MainBeg()->GetItemNumber("nai_cha"), 2);
  EXPECT_EQ(Person("ding_wu").MainBeg()->GetItemNumber("nai_cha"), 0);
  EXPECT_FALSE(courier.ThisDeleveryOrder());
}

TEST_F(RolesTest, ARequestForGoodsIsSavedAndRunsOut) {
  LiuFang& role = Role<LiuFang>("liu_fang");
  InGameManager::instance->TTownTaskManager().RemoveTask(role.ThisTask());
  Random::Expect({1, 0, 0, 0});  // for five days
  role.onNewDay();
  const Json saved = role.ArchiveSave();
  // The blank record puts an empty state in between, so that the items checked next come from
  // saved.
  role.ArchiveLoad(Json::MakeObject({{"task_uuid", -1}, {"task_last_day", 0}}));
  role.ArchiveLoad(saved);
  ASSERT_EQ(role._taskAcqItem.size(), 2u);
  // The draws for the items are the same, yet the two items must differ.
  EXPECT_NE(role._taskAcqItem[0]->itemId, role._taskAcqItem[1]->itemId);
  // The request lasts through five new days and ends on the sixth.
  for (int day = 0; day < 5; ++day) role.onNewDay();
  EXPECT_TRUE(role.ThisTask());
  role.onNewDay();
  EXPECT_FALSE(role.ThisTask());
}

TEST_F(RolesTest, LettersOfTheStoryComeOnce) {
  From("xiao_wan")._mannerList.clear();  // no tea by post
  seaside::Story().AddMark("mainplot_tobeach_finished");
  // One second before the end of the second day, as two days are 172800 seconds.
  Clock().SetSecondTimeStamp(172799);
  Player()->_val_popularty.SetThisVal(600);
  for (int i = 0; i < 2; ++i) {
    Role("xiao_wan").OnNewDay();
    Role("gao_zhen_zhang").OnNewDay();
    PutInBag("dq_xiao_yan_dao_nan");
  }
  // A multiset keeps duplicates, so a letter sent again in the second round would show. Sender id
  // and fromName are joined because 妈妈 has a name but no id.
  std::multiset<std::string> senders;
  for (int i = 0; i < Mails().GetMailCount(); ++i)
    senders.insert(Mails().GetMail(i)->_from_playerNameId + Mails().GetMail(i)->fromName);
  EXPECT_EQ(senders, (std::multiset<std::string>{"xiao_wan", "妈妈", "gao_zhen_zhang", "liu_fang"}));
  // The tasks are looked for only after a frame has run.
  RunFrame();
  for (const char* task : {"main_plot_01", "breed_0"})
    EXPECT_TRUE(PlayerTaskManager::OfPlayer()->GetTaskByID(task)) << task;
}

TEST_F(RolesTest, TheRiderWritesMoreToFriendsThanToALover) {
  Role("ding_wu").SetRunning(true);
  for (const auto& [friendly, isLover, letters] :
       {std::tuple(899, false, 0), {900, false, 1}, {1800, false, 2}, {1800, true, 1}}) {
    SetRelation("ding_wu", friendly, isLover);
    Role("ding_wu").OnNewDay();
    // The box keeps the letters of earlier rows, so only the growth over the 24 hours is compared:
    // none at 899, one at 900, two at 1800, and one again for a lover at 1800.
    const int before = Mails().GetMailCount();
    for (int hour = 0; hour < 24; ++hour) Role("ding_wu").onNewHour();
    EXPECT_EQ(Mails().GetMailCount() - before, letters) << friendly;
  }
}

TEST_F(RolesTest, OnlyHerOwnTriggerBringsAFruit) {
  // Both speakers send the same trigger, but one fruit in the bag is all that may come of it, so
  // the speaker has to be checked along with the trigger.
  for (const std::string speaker : {"li_ni", "huang_xiao_tao"})
    Messages().SendMessage({MESSAGE_TYPE::ON_INVOKE_DIALOG_TRIGGER, {speaker, std::string("give_fruit")}});
  EXPECT_EQ(Player()->MainBeg()->GetAllItemTotalNumber(), 1);
}

}  // namespace
}  // namespace seaside
