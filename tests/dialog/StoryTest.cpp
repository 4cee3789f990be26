/*
 * Plays marks, triggers, chains of tasks and scripted shows in the running game and checks the
 * traces they leave: marks, items, positions, task states and logged lines. A show is handed to
 * ShowSystem as JSON and started by its id; its actions can wait for a time, an answer or the end
 * of another action, and a finished show leaves the mark "<id>_finished". Most checks depend on
 * how many seconds have been played, so changing a wait in a script means changing the Play calls
 * around it. The last test plays a list of the game's own shows to their end.
 */
#include "ai/AIController.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "dialog/FateManager.h"
#include "dialog/FateTrigger.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/MarkInvoker.h"
#include "dialog/PeopleDialogGenerator.h"
#include "dialog/ShowSystem.h"
#include "dialog/SmallShowManager.h"
#include "engine/physics/Collider.h"
#include "minigames/GuitarPlayManager.h"
#include "player/NCamera.h"
#include "social/SocialManager.h"
#include "social/roles/SimpleWorker.h"
#include "support/TalkTest.h"
#include "tasks/PawnTask.h"
#include "tasks/PawnTaskGroup.h"
#include "tasks/PlayerTaskManager.h"
#include "world/BaseScene.h"
#include "world/effects/DialogCloud.h"
#include "world/effects/FireWorkGenerator.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {

using namespace talk;

class StoryTest : public TalkTest {
 protected:
  // Wraps the actions into a show with a fixed cast: a person, a thing and an entrance, which
  // actions name by actor_id or value. The actions are JSON objects separated by commas, without
  // the brackets around them. Both strings are pasted in as they are, so a quote inside id would
  // break the JSON.
  static void AddShow(const std::string& id, const std::string& actions) {
    ShowSystem::instance->AddShows(Json::Parse(
        R"({"show_list": [{"show_id": ")" + id +
        R"(", "actor_list": [{"type": "player", "id": "hai_ge"}, {"type": "thing", "id": "lihuawan_bar"},
          {"type": "entrance", "id": "scene_main_to_scene_como"}], "action_list": [)" +
        actions + "]}]}"));
  }
};

// Marks and triggers

TEST_F(StoryTest, ASwitchConsumesItsMarkAndTurnsOnTwice) {
  const auto guide =
      std::dynamic_pointer_cast<OnOffFateTrigger>(Story().GetFateTrigger("card_panel_beginner_guide"));
  // The first two rounds turn the switch on and use up the mark. In the third the switch stays off
  // and the mark remains, because nothing takes it any more.
  for (const bool turnsOn : {true, true, false}) {
    Story().secondUpdate();
    EXPECT_FALSE(guide->_isOn);
    Story().AddMark("card_can_level_up");
    Story().secondUpdate();
    // Reads the switch and turns it off in one step, so the next round starts from off again.
    EXPECT_EQ(std::exchange(guide->_isOn, false), turnsOn);
    EXPECT_EQ(Story().HasMark("card_can_level_up"), !turnsOn);
  }
}

TEST_F(StoryTest, ALoadedStoryKeepsItsCountsAndLosesTheTriggersThatWereUsedUp) {
  Story().AddMark("seen");
  Story().SetCountMark("dances", 4);
  Story().AddCountMark("dances");
  Story().AddAchievementCount("harvests", 3);
  Story().secondUpdate();
  FateManager loaded;
  loaded.Init();
  // The save goes through text and back, so that what is lost in writing or parsing would show up
  // too.
  loaded.ArchiveLoad(Json::Parse(Story().ArchiveSave().Write()));
  EXPECT_TRUE(loaded.HasMark("seen"));
  EXPECT_EQ(loaded.GetCountMark("dances"), 5);
  EXPECT_EQ(loaded.GetAchievementCount("harvests"), 3);
  EXPECT_FALSE(loaded.GetFateTrigger("plot_0_0"));
  EXPECT_TRUE(std::dynamic_pointer_cast<OnOffFateTrigger>(loaded.GetFateTrigger("card_fight_guide"))->_isOn);

  // A damaged save must not throw: one entry is a number, the other an unknown id. The achievement
  // counts are missing from it altogether, so those already loaded stay at 3.
  loaded.ArchiveLoad(Json::Parse(R"({"fate_trigger_list": [7, {"fate_id": "unknown"}], "mark_list": []})"));
  EXPECT_EQ(loaded.GetAchievementCount("harvests"), 3);

  // The invoker is made from its type name alone and gets its mark and time from another one's
  // save. Its time lies one second ahead on the game clock, which a tenth of a second of play is
  // enough to pass.
  const auto invoker = MarkInvoker::CreateMarkInvoker("second_stamp_mark_invoker");
  invoker->ArchiveLoad(SecondStampMarkInvoker("soon", Clock().SecondTimeStamp() + 1).ArchiveSave());
  EXPECT_FALSE(invoker->Check());
  Play(0.1f);
  EXPECT_TRUE(invoker->Check());
}

// Chains

TEST_F(StoryTest, HandingInAStepEndsItAndBringsItsGift) {
  const struct {
    const char *person, *task, *gift;
  } steps[] = {{"ding_wei", "knight_0", ""},
               {"ding_wei", "knight_2", "an_quan_mao"},
               {"ding_wei", "knight_4", "wai_mai_yuan_da_yi"},
               {"fu_meng", "gold_0", ""},
               {"fu_meng", "gold_1", ""},
               {"fu_meng", "gold_2", "tan_pan_primary"},
               {"fu_meng", "gold_3", ""},
               {"fu_meng", "gold_4", "xi_fu"},
               {"fu_meng", "gold_5", ""},
               {"fu_da_jiang", "gold_6", ""},
               {"tao_lin", "nature_0", "fu_tou"},
               {"tao_lin", "nature_1", "yu_gan"},
               {"tao_lin", "nature_2", ""},
               {"tao_lin", "nature_3", "seed_lajiao"},
               {"tao_lin", "nature_4", "dq_tao_lin_zhu_lin"},
               {"hai_ge", "wave_0", "san_cha_ji"},
               {"hai_ge", "wave_1", ""},
               {"hai_ge", "wave_2", ""},
               {"liu_fang", "breed_1", ""},
               {"liu_fang", "breed_2", "nong_yong_jiao_ban_ji"}};
  FeatureDialogManager& dialogs = InGameManager::instance->FeatureDialogMgr();
  for (const auto& [person, taskId, gift] : steps) {
    SCOPED_TRACE(taskId);
    // With an empty bag, whatever Holds finds later can only have come with this step and not with
    // an earlier one.
    Player()->MainBeg()->RemoveAllItems();
    // A finished step may already have brought the next one of its chain, so a task is added only
    // where it is missing.
    if (!HasTask(taskId)) AddTask(taskId);
    Play(0.1f);
    const std::shared_ptr<PawnTask> task = PlayerTaskManager::OfPlayer()->GetTaskByID(taskId);
    // Skips the task's real goal: only the handing in is tested here.
    task->SetCanBeFinshed(true);
    ASSERT_TRUE(dialogs.CheckAndInvokeFinishTask(person));
    EXPECT_FALSE(PeopleDialogGenerator::IsStranger(Somebody(person)));
    ReadToTheEnd();
    Play(0.1f);
    EXPECT_EQ(task->TStatus(), TaskStatus::SUCCESS);
    EXPECT_EQ(Holds(gift) > 0, *gift != 0);
  }
  EXPECT_TRUE(HasTask("wave_club"));
  EXPECT_FALSE(dialogs.CheckAndInvokeFinishTask("tao_lin"));

  // Keeps its own pointers to the tasks, so their status can still be read after they have been
  // handed in.
  std::vector<std::shared_ptr<PawnTask>> offers;
  for (const char* offer : {"diving_0", "diving_3"}) {
    offers.push_back(PawnTaskGroup::CreateTask(offer));
    PlayerTaskManager::OfPlayer()->AddTask(offers.back());
    Play(0.1f);
    offers.back()->SetCanBeFinshed(true);
  }
  // A single call hands in both orders and still returns false, unlike the steps above. The result
  // therefore doesn't tell whether anything was handed in.
  EXPECT_FALSE(dialogs.CheckAndInvokeFinishTask("hai_ge")) << "the club's orders leave room for his menu";
  ReadToTheEnd();
  for (const auto& offer : offers) EXPECT_EQ(offer->TStatus(), TaskStatus::SUCCESS);
}

TEST_F(StoryTest, AZoneHoldsItsMarkWhileThePlayerIsInIt) {
  const Ref<Object> zone = World::instance().Create("zone");
  zone->SetPosition(Player()->Host().Position());
  zone->Add<BoxCollider>();
  FromJson(*zone->Get<BoxCollider>(), Json::Parse(R"({"isTrigger": true, "size": [1, 3]})"), nullptr, "");
  FromJson(*zone->Add<SceneFateMarkInvoker>(), Json::Parse(R"({"_markId": "in_the_zone"})"), nullptr, "");
  Play(0.1f);
  EXPECT_TRUE(Story().HasMark("in_the_zone"));
  // The zone moves instead of the player. Five units are well beyond a box of width 1, so the
  // player is outside it and the mark has to go.
  zone->SetPosition(Player()->Host().Position() + Vec3(5, 0));
  Play(0.1f);
  EXPECT_FALSE(Story().HasMark("in_the_zone"));
  // The zone was created in the shared world and not by the fixture, so the test removes it
  // itself.
  zone->DestroyNow();
}

// Shows

TEST_F(StoryTest, AShowFollowsTheAnswerAndEndsThoughOtherBranchesWait) {
  AddShow("branches", R"(
      {"type": "raw_dialog", "actor_id": "hai_ge", "value": "去吗", "invoke_msg": 0, "invoke_trigger": "change_friendly&hai_ge&gao_yong&20#nonsense",
       "selection_list": [{"content": "去", "id": "yes"}, {"content": "不去", "id": "no"}]},
      {"type": "add_items", "value": ["tie"], "trigger": "yes_finished"},
      {"type": "add_items", "value": ["wood"], "trigger": "never&no_finished"},
      {"type": "nod", "actor_id": "lihuawan_bar", "trigger": "action_2_finished"},
      {"type": "set_camera_relative_pos", "value": {"x": -200, "y": 7, "z": -200}, "trigger_struct": {"type": "time", "val": 1}})");
  SocialManager& social = InGameManager::instance->SocialMgr();
  const int before = social.GetPlayerFriendly("gao_yong", "hai_ge");
  Player()->MainBeg()->RemoveAllItems();
  Heard heard;
  ShowSystem::instance->BeginShow("branches");
  // Starting a show that is already running is refused and logged, which gives the first of the
  // two lines expected at the end.
  ShowSystem::instance->BeginShow("branches");
  Play(0.2f);
  EXPECT_EQ(social.GetPlayerFriendly("gao_yong", "hai_ge"), before + 20);
  Choose("不去");
  Play(0.5f);
  EXPECT_TRUE(Somebody("hai_ge")->Controller()->IsInShow());
  // Only 0.7 seconds have been played, so the camera action set for second 1 hasn't run yet. The
  // next Play passes that second and lets the show end.
  EXPECT_LT(NCamera::instance->_setRelativePos.y, 7);
  Play(0.7f);
  EXPECT_TRUE(Story().HasMark("branches_finished"));
  EXPECT_FALSE(Somebody("hai_ge")->Controller()->IsInShow());
  EXPECT_EQ(std::pair(Holds("tie"), Holds("wood")), std::pair(0, 1));
  EXPECT_EQ(heard.lines, (Texts{"already in show", "only player can nod : SCENE_ITEM"}));
}

TEST_F(StoryTest, PassersByAreNotSeenWhileTheCastIsOnStage) {
  AddShow("alone", R"(
      {"type": "set_scene_pos", "actor_id": "hai_ge", "scene_id": "home", "pos": {"x": 0, "y": 0, "z": 0}},
      {"type": "wait_seconds", "value": 0.5})");
  AIController& passerBy = *Somebody("lin_ke")->Host().Get<AIController>();
  const auto isSeen = [](const char* id) { return Somebody(id)->Host().Child("body")->IsActive(); };
  // Makes lin_ke a passer-by, the kind of person a show hides; hai_ge belongs to the cast and
  // stays visible. It is undone at the end of the test.
  passerBy.SetIsInFlowing(true);
  ShowSystem::instance->BeginShow("alone");
  Play(0.2f);
  EXPECT_TRUE(isSeen("hai_ge"));
  EXPECT_FALSE(isSeen("lin_ke"));
  Play(0.6f);
  EXPECT_TRUE(isSeen("lin_ke"));
  passerBy.SetIsInFlowing(false);
}

// Actions are numbered from 0, so "action_5_finished" is the end of the first wait. With waits of
// 0.3 seconds, the scooter ride lasts from about 0.3 to 0.6 and the bus ride from about 0.6 to
// 0.9. The checks after 0.45 and 0.8 seconds fall inside these spans; the one after 1.6 comes when
// the door has been used.
TEST_F(StoryTest, TheCastWorksRidesAndLeavesThroughADoor) {
  AddShow("outing", R"(
      {"type": "set_pos", "actor_id": "hai_ge", "value": {"x": 3, "y": -2.65, "z": 0}},
      {"type": "set_workingstate", "actor_id": "hai_ge", "value": true},
      {"type": "use_faceitem", "actor_id": "hai_ge", "value": "hand_fiction"},
      {"type": "set_camera_target", "value": "hai_ge"},
      {"type": "send_showmsg", "value": "they are off"},
      {"type": "wait_seconds", "value": 0.3},
      {"type": "drive_vehicle", "actor_id": "hai_ge", "value": "scooter_ding_wu", "trigger": "action_5_finished"},
      {"type": "wait_seconds", "value": 0.3, "trigger": "action_6_finished"},
      {"type": "down_vehicle", "actor_id": "hai_ge", "trigger": "action_7_finished"},
      {"type": "by_vehicle", "actor_id": "hai_ge", "value": "bus_1", "trigger": "action_8_finished"},
      {"type": "wait_seconds", "value": 0.3, "trigger": "action_9_finished"},
      {"type": "down_vehicle", "actor_id": "hai_ge", "trigger": "action_10_finished"},
      {"type": "change_scene", "actor_id": "hai_ge", "value": "scene_main_to_scene_como", "trigger": "action_11_finished"},
      {"type": "wait_seconds", "value": 0.5, "trigger": "action_12_finished"})");
  std::string message;
  InGameManager::instance->MsgDispatcher().AddListener(
      MESSAGE_TYPE::ON_SHOWSYSTEM_MSG,
      [&](const AH_Message& sent) {
        message = sent.Param<std::string>(0) + ": " + sent.Param<std::string>(1);
      },
      "outing", Owner());
  AIController& haige = *Somebody("hai_ge")->Host().Get<AIController>();
  // Gives an empty string for somebody on foot, so the same comparison serves for riding and for
  // having got off.
  const auto ride = [&] { return haige.TVehicle() ? haige.TVehicle()->_vehilce_uuid : ""; };
  ShowSystem::instance->BeginShow("outing");
  Play(0.2f);
  EXPECT_NEAR(haige.Host().Position().x, 3, 0.2f);
  EXPECT_TRUE(haige.Host().Get<SimpleWorker>()->Running() && haige.FaceHandItem());
  EXPECT_EQ(NCamera::instance->_pawn, Ref<Object>(haige.Host()));
  EXPECT_EQ(message, "outing: they are off");
  Play(0.25f);
  EXPECT_EQ(ride(), "scooter_ding_wu");
  Play(0.35f);
  EXPECT_EQ(ride(), "bus_1");
  Play(0.8f);
  EXPECT_EQ(ride(), "");
  EXPECT_EQ(haige.Scene()->SceneId(), "scene_como");
  Play(1);
  EXPECT_TRUE(Story().HasMark("outing_finished"));
  // No action takes the thing out of his hand; the end of the show has to do it.
  EXPECT_FALSE(haige.FaceHandItem());
  // The listener writes to a local variable by reference, so it has to go before the test returns.
  InGameManager::instance->MsgDispatcher().removeListener(MESSAGE_TYPE::ON_SHOWSYSTEM_MSG, "outing");
}

// A value of the wrong kind is refused as soon as the show is added, so starting "broken"
// afterwards must not block "odd". In "odd" an unknown action, a missing actor and a vote that
// nobody holds must not stop the show from ending.
TEST_F(StoryTest, BrokenScriptsNeverKeepThePlayerLocked) {
  EXPECT_THROW(AddShow("broken", R"({"type": "move_to_x", "value": "far"})"), std::runtime_error);
  AddShow(
      "odd",
      R"({"type": "dance"}, {"type": "laugh", "actor_id": "nobody"}, {"type": "wait_proposal_vote_finished"},
                    {"type": "wait_seconds", "value": 0.2, "is_end": false, "trigger": "action_1_finished"})");
  ShowSystem::instance->BeginShow("broken");
  ShowSystem::instance->BeginShow("odd");
  Play(0.6f);
  EXPECT_TRUE(Story().HasMark("odd_finished"));
  // Takes the expected fault out of the fixture's list and leaves the list empty. Only the missing
  // actor is reported there, not the unknown action.
  EXPECT_EQ(std::exchange(faults.lines, {}), Texts{"its actor is not there"});
}

TEST_F(StoryTest, StrokingACatLocksThePlayerOnlyWhileItLasts) {
  SmallShowManager& shows = InGameManager::instance->SmallShowMgr();
  const Ref<Object> cat = World::instance().Create("cat");
  cat->SetPosition(Player()->Host().Position() + Vec3(0.2f, 0, 0));  // too near
  // An unknown show must be ignored; if it counted as running, it would stand in the way of the
  // next one.
  shows.PlayShow("unknown", {});
  shows.PlayShow("lu_mao", {cat});
  Play(2);
  // The player has to step back to 0.7 left of the cat, facing right. Starting 0.2 left of it,
  // that is a move of about 0.5 to the left.
  EXPECT_NEAR(Player()->Host().Position().x, cat->Position().x - 0.7f, 0.15f);
  EXPECT_FALSE(Player()->Controller()->IsLeft());
  EXPECT_EQ(Player()->Controller()->SecondPState(), SecondPawnState::Lu_Mao);
  EXPECT_TRUE(Player()->Controller()->LockPlayerInput());
  // Dropping the player's actions breaks the stroking off halfway, and the small show has to end
  // with them.
  Player()->Controller()->DeleteAllActGroup();
  EXPECT_FALSE(shows.IsInSmallShow());
}

TEST_F(StoryTest, ABubbleReadsTheRightWayAndGoesWhenItsTimeIsUp) {
  const Ref<DialogCloud> cloud = Player()->Host().GetBelow<DialogCloud>();
  // The second bubble replaces this one. More than 0.1 seconds pass before the bubble is checked,
  // so the short time of the first must not close the second.
  cloud->Show(DialogType::ITEM_SPRITE, 0.1f, "no_such_item");
  cloud->Show(DialogType::TXT_, 0.5f, "你好");
  for (const bool isLeft : {true, false}) {
    Player()->Controller()->SetIsLeft(isLeft);
    Play(0.1f);
    // A negative scale would mirror the text, so it has to stay positive whichever way the player
    // faces.
    EXPECT_GT(cloud->Host().Scale().x, 0);
  }
  EXPECT_TRUE(cloud->IsInShow());
  // Together with the two turns this makes 0.6 seconds, just past the 0.5 the text was given.
  Play(0.4f);
  EXPECT_FALSE(cloud->IsInShow());
}

TEST_F(StoryTest, AFireworkNeverRepeatsAShotAndEndsWithThree) {
  const Ref<FireWorkGenerator> firework = Player()->Host().Scene().GetBelow<FireWorkGenerator>();
  firework->PlayRandom(36);
  const Texts steps = firework->Steps();
  EXPECT_EQ(steps.size(), 35u);
  // Only neighbours are compared: a shot may come back later, but not twice in a row.
  EXPECT_EQ(std::ranges::adjacent_find(steps), steps.end());
  EXPECT_TRUE(steps.back().size() == 5 && steps.back().ends_with("_3")) << steps.back();
  // The clock jumps past the whole firework, which must then count as over instead of playing on
  // from where it was.
  Clock().SetSecondTimeStamp(Clock().SecondTimeStamp() + 4 * 3600);  // slept through
  Play(0.1f);
  EXPECT_FALSE(firework->IsInPlaying());
}

// Being free isn't enough: some quiet time has to pass first. One second after each occupation is
// still too early, while the 3 seconds at the start of the next round, 4 in all, are enough.
TEST_F(StoryTest, StoriesWaitUntilThePlayerIsFreeForAMoment) {
  GuitarPlayManager& guitar = *GuitarPlayManager::instance;
  const struct {
    const char* what;
    std::function<void()> begin, end;
  } cases[] = {
      {"a talk", [] { Say("", Text("你好")); }, ReadToTheEnd},
      {"a panel", [] { UIManager::instance->ShowPanel(UIPanelIndex::RecipePanel); },
       [] { UIManager::instance->HidePanel(UIPanelIndex::RecipePanel); }},
      {"music", [&] { guitar.BeginPlay(std::make_shared<BegItem>("romanza")); }, [&] { guitar.EndPlay(); }},
  };
  for (const auto& [what, begin, end] : cases) {
    Play(3);
    EXPECT_TRUE(ShowSystem::instance->CanSurprisePlayer()) << what;
    begin();
    Play(3);
    EXPECT_FALSE(ShowSystem::instance->CanSurprisePlayer()) << what;
    end();
    Play(1);
    EXPECT_FALSE(ShowSystem::instance->CanSurprisePlayer()) << "right after " << what;
  }
}

// The show moves the clock from 9:00 to 23:00, which is 14 hours or 50400 seconds, far more than
// the 3600 the task is given. The task must still be running with over 3000 seconds left, so only
// the time really played may be taken from it.
TEST_F(StoryTest, TheTimeThatAShowSkipsIsNoDelay) {
  AddShow("evening",
          R"({"type": "set_time", "hour": 23, "minute": 0}, {"type": "wait_seconds", "value": 2})");
  Clock().DirectSetTime(9, 0);
  struct Errand : PawnTask {
    // The time limit has to count for this test, so the task is made finite.
    Errand() : PawnTask("main_plot_1", 3600) { _isInfinity = false; }
  };
  const auto order = std::make_shared<Errand>();
  PlayerTaskManager::OfPlayer()->AddTask(order);
  Play(0.2f);
  ShowSystem::instance->BeginShow("evening");
  Play(2.5f);
  EXPECT_EQ(order->TStatus(), TaskStatus::RUNNING);
  EXPECT_GT(order->LastSeconds(), 3000);
}

// Those of the first days and the wedding are played by scripts.
class ShowsTest : public TalkTest, public testing::WithParamInterface<const char*> {};

TEST_P(ShowsTest, PlaysToItsEndWithoutAFault) {
  Player()->MainBeg()->RemoveAllItems();
  Heard heard(LogLevel::Error);
  ShowSystem::instance->BeginShow(GetParam());
  // The bound of 1000 frames, 100 seconds at 0.1 each, turns a show that hangs into a failed check
  // for its mark instead of an endless loop. Pages are read as they appear, since a show may wait
  // for them.
  for (int frame = 0; frame < 1000 && ShowSystem::instance->IsInShow(); ++frame) {
    RunFrame(0.1f);
    if (Box()._isShow) ReadToTheEnd();
  }
  EXPECT_TRUE(Story().HasMark(std::string(GetParam()) + "_finished"));
  EXPECT_EQ(heard.lines, Texts());
}

// Each id becomes a test of its own, numbered by its place in the list, so one failing show
// doesn't hide the others.
INSTANTIATE_TEST_SUITE_P(All, ShowsTest,
                         testing::Values("plot_aqiang_0", "plot_aqiang_1", "plot_aqiang_2", "plot_dingwu_0",
                                         "plot_dingwu_1", "plot_fuxing_0", "plot_fuxing_1", "plot_fuxing_2",
                                         "plot_fuxing_3", "plot_breed_0", "plot_house_0", "plot_house_1"));

}  // namespace seaside
