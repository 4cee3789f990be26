/*
 * Plays the real town at a fast clock and checks where the townspeople are, what they do and what
 * they hold. SetUp holds everybody still; a test then jumps to a weekday and hour, releases the
 * few people it is about, and runs frames until a condition is true or the game minutes are used
 * up. Sight and Doing turn a person's state and goals into short texts to compare. The tests of a
 * suite share one game, so a test that changes marks, lovers or the wedding calendar takes that
 * back at its end.
 */
#include "ai/AIController.h"
#include "ai/ActivityGoals.h"
#include "ai/GoalAgent.h"
#include "ai/MusicGoals.h"
#include "ai/PeopleStateGoalAgent.h"
#include "ai/StateGoal.h"
#include "ai/WalkingGoals.h"
#include "ai/schedules/ScheduleEntry.h"
#include "characters/buffs/PawnBuffManager.h"
#include "core/TotalGameManager.h"
#include "dialog/FateManager.h"
#include "dialog/FateTrigger.h"
#include "economy/DeleveryManager.h"
#include "economy/stalls/StallSaler.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_Bed.h"
#include "homes/furniture/SII_Furnace.h"
#include "items/bags/TBeg.h"
#include "minigames/GuitarPlayManager.h"
#include "player/PlayerController.h"
#include "social/SocialManager.h"
#include "social/roles/NoticeBoardRoles.h"
#include "social/roles/Romance.h"
#include "support/TownTest.h"
#include "tasks/TownTask.h"
#include "tasks/TownTaskManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "tasks/events/TownActivityManager.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/effects/DialogCloud.h"
#include "world/objects/SceneItemID.h"
#include "world/sky/WeatherManager.h"
#include "world/vehicles/VehicleBase.h"

#include <map>

namespace seaside {
namespace {

// The same count as Clock().WeekDay() and the "week_day_list" of the goals, where Monday is 0.
constexpr int kMonday = 0, kTuesday = 1, kSaturday = 5, kSunday = 6;

class TownspeopleTest : public TownTest {
 protected:
  void SetUp() override {
    // Set before each test, because one of them changes the ratio to 1.
    ClockManager::instance->SetRatioRareSecondsPreDay(0.5f);
    Game().WeatherMgr().SetTWeather(WeatherType::SUN_);
    Player()->BuffMgr()->RemoveBuffHasTags({"base_life"});  // or it would starve while weeks go by
    Put(*Player()->Controller(), "scene_lemit");            // who is seen walks slowly
    // Their own goals rest until a test releases them, so they stay out of the way of the people
    // whom the test follows.
    for (const Ref<AIController>& person : Everybody()) person->SetInterruptAI(true);
  }

  static std::vector<Ref<AIController>> Everybody() {
    return PawnManager::instance->Host().AllBelow<AIController>();
  }
  static AIController& Who(std::string_view id) {
    return *PawnManager::instance->GetPlayerByPeopleNameId(id)->Host().Get<AIController>();
  }
  static PeopleStateGoalAgent& AgentOf(std::string_view id) {
    return *Who(id).Host().Get<PeopleStateGoalAgent>();
  }
  // The names of the running goals as one path, from the entry of the day down to the present
  // step. Tests look at its beginning to learn the entry and at its end to learn the step.
  static std::string Doing(AIController& person) { return ToJson(*person.TGoalAgent())["GoalPath"].AsText(); }

  // Jumps to the next such time. The named townspeople begin a new day; the others stand still.
  static void JumpTo(int weekDay, int hour, int minute, std::initializer_list<const char*> people = {}) {
    // Gives 1 to 7 and not 0, so the jump leads forward even if the hour is earlier than now. From
    // Monday to Monday it is (0 + 6) % 7 + 1 = 7 days, from Sunday to Monday (-6 + 6) % 7 + 1 = 1.
    const int days = (weekDay - Clock().WeekDay() + 6) % 7 + 1;
    Clock().addSeconds(
        static_cast<float>(days * 86400 + (hour - Clock().Hour()) * 3600 + (minute - Clock().Minute()) * 60));
    // Comes after the clock, so that no weather from the days in between remains. Rain changes
    // what people choose to do.
    Game().WeatherMgr().SetTWeather(WeatherType::SUN_);
    for (const char* id : people) {
      // The entries are made anew while the person is still held, so that the first step already
      // belongs to the new day.
      AgentOf(id).ReInitStateGoal();
      Who(id).SetInterruptAI(false);
    }
  }
  // Returns true as soon as the condition is true, within the given game minutes.
  static bool Within(int minutes, const std::function<bool()>& holds) {
    const int end = Clock().SecondTimeStamp() + minutes * 60;
    // The limit of 100 frames a minute ends the loop even if the clock stands still. The condition
    // is asked before each frame, so one that is already true costs no time, and one that is
    // always false just lets the minutes pass.
    for (int frame = 0; frame < minutes * 100 && Clock().SecondTimeStamp() < end; ++frame) {
      if (holds()) return true;
      RunFrame(0.04f);
    }
    return false;
  }
  static void Put(PawnController& pawn, std::string_view landmark) {
    const ScenePosPair spot = BaseSceneManager::instance->GetAILandMarkById(landmark)->SPP();
    // Whoever rides or sits is bound to the vehicle or the seat, so both are left before the move.
    pawn.CheckAndDownVehicle();
    pawn.CheckAndUnHoldItem();
    BaseSceneManager::instance->DirectSetPawnSceneAndPos(pawn, spot.pos, spot.scene_id);
    // Replaces the target of an earlier walk, which would lead the character away again.
    pawn.SetTargetPos(spot.pos);
  }

  // "scene_mlr working sitting"
  static std::string Sight(AIController& person) {
    // The words keep a fixed order, because many comparisons look only at the beginning:
    // "scene_lihuawan working" also fits somebody who works there sitting.
    const Ref<SII_HoldPeople> seat = person.HoldPeopleItem();
    // Any house that the person has counts as "home", whatever its scene is called.
    const bool isHome = person.Player()->GetHasHouse(person.Scene()->ReleventHouseState());
    std::string sight = isHome ? "home" : person.Scene()->SceneId();
    if (person.Host().Get<Worker>()->Running()) sight += " working";
    if (person.TVehicle()) sight += " riding";
    if (seat) sight += person.PState() == PawnState::Sleep ? " in bed" : " sitting";
    if (const Ref<HandedItem> held = person.THandedItem()) sight += " " + held->Host().TemplateId();
    if (person.SecondPState() == SecondPawnState::Guitar) sight += " playing";
    return sight;
  }
};

TEST_F(TownspeopleTest, NobodyWalksUpToThePlayerDuringAProposal) {
  PlayerController& player = Hero();
  AIController& passerBy = Who("fu_meng");
  for (PawnController* pawn : std::initializer_list<PawnController*>{&player, &passerBy})
    Put(*pawn, "lihuawan_stop");
  // Returns how far to the right of the player the passer-by is after 600 frames.
  const auto walkOn = [&] {
    for (int frame = 0; frame < 600; ++frame) RunFrame();
    return passerBy.Host().Position().x - player.Host().Position().x;
  };
  walkOn();  // they land on their feet
  const Vec3 here = player.Host().Position();
  passerBy.Host().SetPosition(here + Vec3(6, 0));
  // The goals are held, so this target alone moves the passer-by, from 6 units on one side of the
  // player to 6 on the other. It isn't set again after the proposal: the walk must go on by
  // itself.
  passerBy.SetTargetPos(here - Vec3(6, 0));
  player.SetPState(PawnState::Proposal);
  EXPECT_GT(walkOn(), 2);
  player.SetPState(PawnState::Idle);
  EXPECT_LT(walkOn(), -5);
}

TEST_F(TownspeopleTest, WhoIsKissedAtWorkStaysOnDutyAndGoesBackBehindTheCounter) {
  AIController& partner = Who("fu_meng");
  const Worker& role = *partner.Host().Get<Worker>();
  JumpTo(kMonday, 9, 0, {"fu_meng"});
  ASSERT_TRUE(Within(120, [&] { return role.Running() && partner.HoldPeopleItem(); }));
  Put(Hero(), "scene_mlr");
  Hero().Kiss(partner);
  ASSERT_FALSE(partner.HoldPeopleItem());
  // Stops at whichever comes first, the end of the duty or the seat, so the next check can tell
  // the two apart.
  EXPECT_TRUE(Within(60, [&] { return !role.Running() || partner.HoldPeopleItem(); }));
  EXPECT_TRUE(role.Running());
}

TEST_F(TownspeopleTest, EverybodyLivesAWholeDayWithoutGettingStuck) {
  struct Date {
    int hour;  // at some time within this one; the day begins at five
    const char *who, *sight;
  };
  const Date dates[] = {
      {6, "wu_lan_pin", "scene_fengtanlu working"},
      {7, "tang_yu_xin", "scene_atlas hand_sao_ba"},
      {8, "tang_hai", "scene_fengtanlu sitting"},
      {9, "a_qiang", "scene_zhuzilin"},
      {10, "fu_meng", "scene_mlr working sitting"},
      {10, "yang_yu_juan", "scene_shengxianshichang working"},
      {10, "yi_zhi_chen", "scene_lihuawan riding"},
      {12, "ding_wei", "scene_huangmenji sitting"},
      {14, "ding_bu_er", "scene_fengtanlu hand_yu_gan"},
      {14, "sun_zhao_yun", "scene_pinshuijie working riding"},
      {15, "tao_lin", "scene_zhuzilin sitting"},
      {18, "wang_yin", "scene_atlas sitting hand_fiction"},
      {19, "gu_xin_ran", "scene_lemit sitting"},
      {20, "ding_wu", "scene_lihuawan sitting"},
      {20, "liu_bao_hai", "scene_fengtanlu sitting"},
      {20, "yi_zhi_chen", "small_bird_scene riding"},
      {22, "sun_zhao_yun", "scene_fengtanlu riding"},
      {3, "hai_ge", "scene_lihuawan in bed"},
      {3, "a_qiang", "home"},
      {3, "lin_ke", "home in bed"},
      {3, "xiao_qian", "home in bed"},
      {3, "liu_fang", "home in bed"},
      {3, "liu_bao_hai", "home in bed"},
      {3, "liu_bao_shan", "home in bed"},
      {3, "liu_lao_nong", "home in bed"},
  };
  JumpTo(kMonday, 5, 1);
  // Instead of naming each person in the jump, the morning is announced to the whole town, and
  // then everybody is released together.
  PawnManager::instance->OnNewMorning();
  for (const Ref<AIController>& person : Everybody()) person->SetInterruptAI(false);
  // Made after the jump, so that it collects only what is logged during the day itself.
  const Heard heard;
  std::multimap<std::pair<int, std::string>, std::string> sights;
  std::map<std::string, std::pair<float, int>> walks;  // where each was, and since how many minutes
  std::map<std::string, int> laps;                     // for how many minutes each has stood in a sitter
  // From 5:01 until about 4:01 of the next day, which covers the rows for three at night.
  for (int minute = 0; minute < 23 * 60; ++minute) {
    Within(1, [] { return false; });
    for (const Ref<AIController>& person : Everybody()) {
      const std::string& id = person->Player()->PlayerNameId();
      const Vec3 at = person->Host().Position();
      // One entry for each person and minute, so an hour has many sights, and a date is kept if
      // one of them fits.
      sights.emplace(std::pair(Clock().Hour(), id), Sight(*person));
      auto& [x, minutes] = walks[id];
      // Counts the minutes in which somebody is walking within a scene and yet has exactly the
      // same x as before. Any movement, or another step, sets the count back to 0. The old x is
      // replaced only during such a walk, because the right side of && is skipped otherwise.
      minutes = Doing(*person).ends_with("same_scene") && std::exchange(x, at.x) == at.x ? minutes + 1 : 0;
      ASSERT_LT(minutes, 10) << id << " is stuck at " << Sight(*person) << ": " << Doing(*person);
      // Adds 1 for a minute in which this person has no seat but stands within 0.3 of somebody who
      // sits. Passing by is normal, so the sum over the day is limited, not the single case. Vec2
      // leaves the depth out.
      laps[id] += !person->HoldPeopleItem() && std::ranges::any_of(Everybody(), [&](const auto& other) {
        const Ref<SII_HoldPeople> seat = other->HoldPeopleItem();
        return seat && seat->IsSeat() && Length(Vec2(other->Host().Position() - at)) < 0.3f;
      });
      // More than 5 units below the origin of the scene means that the floor didn't hold.
      ASSERT_GT(at.y, person->Scene()->WorldPos().y - 5) << id << " fell at " << Sight(*person);
    }
  }
  for (const auto& [id, minutes] : laps) EXPECT_LT(minutes, 30) << id << " stands in those who sit";
  for (const Date& date : dates) {
    const auto [first, last] = sights.equal_range({date.hour, date.who});
    EXPECT_TRUE(
        std::any_of(first, last, [&](const auto& seen) { return seen.second.starts_with(date.sight); }))
        << date.who << " at " << date.hour << ": " << first->second << ", not " << date.sight;
  }
  // It is about four in the morning now, so the lamps have to be fully on.
  EXPECT_EQ(Who("tao_lin").Scene()->LightOnRatio(), 1);
  EXPECT_EQ(heard.lines, std::vector<std::string>());
}

TEST_F(TownspeopleTest, WhoeverIsFetchedGoesOnWithTheDayAfterwards) {
  struct Case {
    const char* who;
    int hour, minutes;  // until it is fetched
    const char* sight;
  };
  // The minutes decide how far each has come with the plan when it is interrupted: 3 leave hardly
  // time to set out, 60 and 90 leave time to arrive.
  for (const Case& c : std::initializer_list<Case>{{"gao_yong", 9, 3, "scene_yiyuan working sitting"},
                                                   {"hai_ge", 18, 60, "scene_lihuawan working sitting"},
                                                   {"liu_fang", 22, 90, "home in bed"}}) {
    JumpTo(kMonday, c.hour, 0, {c.who});
    Within(c.minutes, [] { return false; });
    AIController& person = Who(c.who);
    person.SetIsInShow(true);
    // The person is now in a place where the plan didn't lead, and has to find the way from there
    // within three hours.
    Put(person, "scene_quickmart");
    person.SetIsInShow(false);
    EXPECT_TRUE(Within(180, [&] { return Sight(person) == c.sight; }))
        << c.who << ": " << Sight(person) << Doing(person);
    person.SetInterruptAI(true);
  }
}

TEST_F(TownspeopleTest, WhoFindsTheOwnSeatTakenWaitsBesideIt) {
  struct Case {
    const char *who, *seat;
    int hour;
  };
  for (const Case& c : {Case{"tao_lin", "zhuzilin_chair", 14}, Case{"hai_ge", "lihuawan_bed_0", 23}}) {
    SII_HoldPeople& seat = *BaseSceneManager::instance->GetSceneItemID(c.seat)->Host().Get<SII_HoldPeople>();
    // Frees the seat from whoever has it. The one who takes it next is held by SetUp and therefore
    // stays.
    seat.UnHoldPawn(nullptr);
    seat.ToHoldPawn(Who("lin_ke"));
    JumpTo(kMonday, c.hour, 40, {c.who});
    AIController& owner = Who(c.who);
    // A path that ends with the separator has no step below the entry: the owner has stopped
    // walking and waits.
    const auto waits = [&] { return Doing(owner).ends_with('/'); };
    EXPECT_TRUE(Within(90, waits)) << Doing(owner);
    // Between 0.6 and 2.2 units away, so neither on top of the sitter nor somewhere else in the
    // scene.
    EXPECT_NEAR(std::abs(owner.Host().Position().x - seat.Host().Position().x), 1.4f, 0.8f) << c.who;
    seat.UnHoldPawn(nullptr);
    EXPECT_TRUE(Within(10, [&] { return seat.HoldPawn().Get() == &owner; })) << Doing(owner);
    owner.SetInterruptAI(true);
  }
}

TEST_F(TownspeopleTest, TheMorningSettlesTheDaysVariant) {
  struct Case {
    const char* who;
    int weekDay, hour;
    bool isLover, goesOut;
    const char* goal;
  };
  // The same person appears with different days, lovers and tags, so that each row differs from a
  // neighbour in what decides the goal. The last row expects no entry at all.
  for (const Case& c :
       std::initializer_list<Case>{{"fu_meng", kTuesday, 19, false, false, "fumeng_atlas"},
                                   {"fu_meng", kSunday, 19, false, false, "fumeng_akea"},
                                   {"fu_meng", kSunday, 19, true, true, "fumeng_inhome"},
                                   {"xiao_wan", kSaturday, 19, false, false, "xiaowan_lemit"},
                                   {"xiao_wan", kSunday, 19, false, false, "xiaowan_inhome"},
                                   {"ding_wu", kMonday, 19, true, true, "dingwu_beach_dice"},
                                   {"ding_wu", kMonday, 19, true, false, "dingwu_inhome"},
                                   {"tang_hai", kTuesday, 20, false, false, "evening_chat_goal"},
                                   {"yi_zhi_chen", kSaturday, 8, false, false, "yizhichen_stall_goal"},
                                   {"ding_wei", kMonday, 7, false, false, ""}}) {
    // Names nobody, so nobody walks. Only the choice of the entry is looked at.
    JumpTo(c.weekDay, c.hour, 30);
    if (c.isLover) Game().SocialMgr().SetLover(Player()->PlayerNameId(), c.who);
    Worker& role = *Who(c.who).Host().Get<Worker>();
    // Removed first, so that the row decides and not what the morning left behind.
    role.RemoveStatusTag(Romance::kGoesOut);
    if (c.goesOut) role.AddStatusTag(Romance::kGoesOut);
    // Has to follow the lover and the tag, because the variant is settled when the entries are
    // made.
    AgentOf(c.who).ReInitStateGoal();
    const auto entry = AgentOf(c.who).GetInTimeStateGoal();
    EXPECT_EQ(entry ? entry->GoalId() : "", c.goal) << c.who << " on day " << c.weekDay;
    // The next rows about other people, or about the same one, must start without a lover.
    if (c.isLover) Game().SocialMgr().SetBreakLover(Player()->PlayerNameId(), c.who);
  }
}

TEST_F(TownspeopleTest, FireworksDrawPeopleToTheBeachUnlessItRains) {
  const bool wasNewYear = std::exchange(TotalGameManager::instance->_is_new_year, true);
  // Whether there are fireworks differs from week to week, so up to nine Saturdays are tried. The
  // first jump leads to the next Saturday, and each further one a full week on.
  for (int week = 0; week < 9 && !Game().IngameTownActivityMgr().PlayFireworkToday(); ++week)
    JumpTo(kSaturday, 19, 0, {"liu_fang"});
  // Needed only while the calendar decides about the day, so it goes back before anything else is
  // checked.
  TotalGameManager::instance->_is_new_year = wasNewYear;
  AIController& guest = Who("liu_fang");
  EXPECT_TRUE(Within(120, [&] { return guest.SecondPState() == SecondPawnState::Look_up; })) << Doing(guest);
  EXPECT_EQ(Sight(guest), "scene_lihuawan");

  Game().WeatherMgr().SetTWeather(WeatherType::RAIN_);
  // Making the entries anew must end the looking up as well as choose another goal, which the next
  // two checks show.
  AgentOf("liu_fang").ReInitStateGoal();
  EXPECT_EQ(guest.SecondPState(), SecondPawnState::None);
  EXPECT_EQ(AgentOf("liu_fang").GetInTimeStateGoal()->GoalId(), "liufang_fengtanqiao_chat");
  JumpTo(kSunday, 8, 0);  // out of season, this ends them
}

TEST_F(TownspeopleTest, TheShowAtTheCampfireHasAPosterAFireAndAnAudience) {
  Game().FateMgr().GetFateTrigger("show_1_finished")->ArchiveLoad(Json::MakeObject({{"last_use_count", 0}}));
  Game().FateMgr().AddMark("mainplot_tobeach_finished");  // which would else send the player to bed
  JumpTo(kMonday, 21, 30, {"gao_yong"});
  Fuyue& musician = *Who("fu_yue").Host().Get<Fuyue>();
  // Rolls above 0.4 give a show of three songs, others none. The order goes from a show to none,
  // back to one, and to another right after it, so the poster has to come, go and be replaced. The
  // last roll must give a show, because the rest of the test plays it.
  for (const float roll : {0.9f, 0.3f, 0.9f, 0.9f}) {
    Random::Expect({roll});
    musician.OnNewDay();
    AgentOf("fu_yue").ReInitStateGoal();  // as a load does, too
    ASSERT_EQ(musician._thisDaySongs.size(), roll > 0.4f ? 3u : 0u);
    EXPECT_EQ(AgentOf("fu_yue").GetInTimeStateGoal()->GoalId(),
              roll > 0.4f ? "fuyue_guitarshow" : "fuyue_hangout");
    // Holds on the day without a show too: the manager and the musician must agree about the
    // poster at each turn.
    EXPECT_EQ(Game().TTownTaskManager().GetTownTaskById("fuyue_show_task"), musician.ThisShowTask());
  }
  // The third line of the poster names the third song by its title from the dictionary, not by its
  // id.
  EXPECT_EQ(dynamic_cast<StrListTask&>(*musician.ThisShowTask())._str_list[2],
            *Fuyue::_guitar_name_dict.Find(musician._thisDaySongs[2]));

  const auto isOn = [] {
    return TownActivityManager::instance->GetRunningTownActivity("lihuawan_music_show") != nullptr;
  };
  Put(Who("fu_yue"), "lihuawan_stop");
  Who("fu_yue").SetInterruptAI(false);
  ASSERT_TRUE(Within(40, [] { return Who("fu_yue").SecondPState() == SecondPawnState::Guitar; }));
  EXPECT_TRUE(isOn());
  EXPECT_EQ(BaseSceneManager::instance->GetSceneItemID("lihuawan_campfire")
                ->Host()
                .Get<SII_Bonfire>()
                ->FuelBeg()
                ->GetItemNum(),
            9);
  EXPECT_TRUE(Within(20, [] {
    // Until an interrupt has taken hold, his own entry may lead him away, so he is put back at the
    // fire before each frame. Once it has, he is left alone to take his place.
    if (!AgentOf("gao_yong").ThisInterruptGoal()) Put(Who("gao_yong"), "lihuawan_campfire");
    // Relies on the buddy states standing next to each other in the enum.
    return Who("gao_yong").PState() >= PawnState::buddy_0 && Who("gao_yong").PState() <= PawnState::buddy_4;
  }));

  // From here on the end is checked: the activity stops, the hands are empty again, and the
  // listener returns to the entry that the show interrupted.
  EXPECT_TRUE(Within(300, [&] { return !isOn(); })) << Doing(Who("fu_yue"));
  EXPECT_FALSE(Who("fu_yue").THandedItem() || Who("fu_yue").IsInFlowing());
  EXPECT_TRUE(Within(2, [] { return Doing(Who("gao_yong")).starts_with("Gaoyong_inhome"); }));
  Game().FateMgr().RemoveMark("mainplot_tobeach_finished");
}

TEST_F(TownspeopleTest, WeddingGuestsTakeTheirPlacesAndStay) {
  JumpTo(kMonday, 15, 0, {"tao_lin"});
  IngameTownActivityManager& calendar = Game().IngameTownActivityMgr();
  // Kept to undo the wedding at the end. Loading an archive is how the test puts the calendar into
  // that state.
  const Json before = calendar.ArchiveSave();
  calendar.ArchiveLoad(
      Json::MakeObject({{"is_in_marriage_lastday", true}, {"marriage_player_name_id", "fu_meng"}}));
  AIController& guest = Who("tao_lin");
  Put(guest, "zao_shi");
  // Asks for the whole path, not its beginning: while a walk is running, the path goes on after
  // this name.
  EXPECT_TRUE(Within(60, [&] { return Doing(guest) == "join_marriage_goal"; }));
  Clock().DirectSetTime(21, 0);
  // The time lets a guest who would leave at the new hour get away from the place before it is
  // checked.
  Within(11, [] { return false; });
  EXPECT_NEAR(guest.Host().Position().x, 782, 0.3);
  EXPECT_FALSE(guest.IsLeft());
  calendar.ArchiveLoad(before);
}

TEST_F(TownspeopleTest, GoodPlayingDrawsAListenerWhoTipsOnce) {
  JumpTo(kMonday, 16, 10, {"ding_bu_er"});
  Put(Who("ding_bu_er"), "pin_shui_jie");
  Put(*Player()->Controller(), "pin_shui_jie");
  GuitarPlayManager& guitar = *GuitarPlayManager::instance;
  guitar.BeginPlay(std::make_shared<BegItem>("romanza"));
  // Fills the combo up to 30 again whenever it has dropped, and does nothing otherwise.
  const auto playWell = [&] {
    while (guitar.ComboNum() < 30) guitar.OnInvokeSuccessRemovePoint();
  };
  const float money = Player()->_val_money.ThisVal();
  // The comma makes the result false, so the full 20 minutes pass, with the combo refilled before
  // each frame.
  Within(20, [&] { return playWell(), false; });
  // The listener gives between 3 and 9, and the upper bound keeps repeated tips from adding up
  // over the 20 minutes.
  EXPECT_GE(Player()->_val_money.ThisVal(), money + 3);
  EXPECT_LE(Player()->_val_money.ThisVal(), money + 9);
  guitar.EndPlay();
  EXPECT_TRUE(Within(1, [] { return Doing(Who("ding_bu_er")).starts_with("dbr_evening_goal"); }));
}

TEST_F(TownspeopleTest, ATalkHoldsSomebodyUpAndTheyWalkOnAfterwards) {
  JumpTo(kMonday, 9, 0, {"fu_meng"});
  AIController& person = Who("fu_meng");
  Put(person, "zao_shi");
  // Time to set out, so that the talk interrupts a walk.
  Within(2, [] { return false; });
  person.SetIsInDialog(true);
  // Read after the talk has begun, so that the 12 minutes measure only what happens during it.
  const float x = person.Host().Position().x;
  Within(12, [] { return false; });
  EXPECT_NEAR(person.Host().Position().x, x, 0.05);
  person.SetIsInDialog(false);
  EXPECT_TRUE(Within(60, [&] { return Sight(person) == "scene_mlr working sitting"; }));
}

TEST_F(TownspeopleTest, TheHungryEatAndWorkersGetTheirOrdersFromTheCourier) {
  JumpTo(kMonday, 9, 0, {"li_yi", "gao_yong"});
  ClockManager::instance->SetRatioRareSecondsPreDay(1);  // orders don't wait
  for (const char* id : {"li_yi", "gao_yong", "ding_wu"}) Put(Who(id), "litang_door");
  AIController& doctor = Who("gao_yong");
  const TBeg& bag = *doctor.Player()->MainBeg();
  doctor.Player()->MainBeg()->RemoveAllItems();
  // Not hungry but without food in the bag: the order has to come from the empty bag.
  doctor.Player()->_val_full.SetThisVal(100);
  ASSERT_TRUE(Within(120, [&] { return doctor.ThisWaittingDeleveryOrder() != nullptr; }));
  EXPECT_EQ(doctor.ThisWaittingDeleveryOrder()->get_shop_id, "quickmart");
  EXPECT_EQ(doctor.ThisWaittingDeleveryOrder()->target_name, doctor.Scene()->SceneName());
  // The courier is released only after the order has been looked at, so it can't be on its way
  // already while the shop and the address are compared.
  AgentOf("ding_wu").ReInitStateGoal();
  Who("ding_wu").SetInterruptAI(false);
  EXPECT_TRUE(Within(600, [&] { return !bag.GetIsEmpty(); })) << Doing(Who("ding_wu"));

  doctor.Player()->MainBeg()->RemoveAllItems();
  doctor.Player()->MainBeg()->AddItem(std::make_shared<BegItem>("bao_zi"));
  // Eating starts below 50, not at it. The 50 has to come first, because somebody who has begun to
  // eat would still be eating when asked again.
  for (const float fullness : {50.f, 49.f}) {
    doctor.Player()->_val_full.SetThisVal(fullness);
    doctor.TickMinute();
    EXPECT_EQ(doctor.IsInEating(), fullness < 50);
  }
}

TEST_F(TownspeopleTest, ALoverSharesThePlayersBedOrElseSleepsInTheirOwnHome) {
  const Ref<HouseState> flat = BaseSceneManager::instance->GetScene("scene_como_room")->ReleventHouseState();
  // The flat must belong to the player before the entries are made, since the lover's evening
  // depends on it.
  CallOperation(*flat, "GiveToPlayer");
  JumpTo(kMonday, 19, 0, {"li_ni"});
  ASSERT_TRUE(Game().SocialMgr().SetLover(Player()->PlayerNameId(), "li_ni"));
  AgentOf("li_ni").ReInitStateGoal();
  AIController& lover = Who("li_ni");
  EXPECT_TRUE(Within(120, [&] { return lover.Scene()->SceneId() == "scene_como_room"; })) << Doing(lover);
  Clock().DirectSetTime(23, 50);
  ASSERT_TRUE(Within(60, [&] { return flat->GetBed()->HoldPawn() != nullptr; })) << Doing(lover);
  // The lover lying there mustn't keep the player out of the bed.
  EXPECT_TRUE(flat->GetBed()->CanInteracted(Player()->Controller()));

  Game().SocialMgr().SetBreakLover(Player()->PlayerNameId(), "li_ni");
  // Breaking up empties the bed at once, without a frame in between.
  EXPECT_FALSE(flat->GetBed()->HoldPawn());
  EXPECT_TRUE(Within(180, [&] { return Sight(lover) == "home in bed"; })) << Doing(lover);

  ASSERT_TRUE(Game().SocialMgr().SetLover(Player()->PlayerNameId(), "li_ni"));
  // Gone at once, so the entries made in the next line already find a flat without a bed.
  flat->GetBed()->Host().DestroyNow();
  AgentOf("li_ni").ReInitStateGoal();
  // The lover still comes to the flat, and goes home only to sleep.
  ASSERT_TRUE(Within(180, [&] { return lover.Scene()->SceneId() == "scene_como_room"; })) << Doing(lover);
  EXPECT_TRUE(Within(180, [&] { return Sight(lover) == "home in bed"; })) << Doing(lover);
  Game().SocialMgr().SetBreakLover(Player()->PlayerNameId(), "li_ni");
}

TEST_F(TownspeopleTest, ACustomerIsWelcomedAtTheCounter) {
  JumpTo(kMonday, 10, 0, {"li_yi"});
  AIController& keeper = Who("li_yi");
  ASSERT_TRUE(Within(180, [&] { return keeper.Host().Get<Worker>()->Running(); })) << Doing(keeper);
  BaseSceneManager& scenes = *BaseSceneManager::instance;
  scenes.DirectPawnChangeScene(&Hero(), scenes.GetSceneEntrance("scene_quickmart_to_scene_main"));
  const Ref<DialogCloud> cloud = keeper.Host().GetBelow<DialogCloud>();
  // Being in the same shop isn't enough for a welcome. The cloud appears when the player stands
  // two units from the keeper.
  EXPECT_FALSE(Within(5, [&] { return cloud->IsInShow(); }));
  Hero().Host().SetPosition(keeper.Host().Position() - Vec3(2, 0));
  EXPECT_TRUE(Within(5, [&] { return cloud->IsInShow(); }));
}

TEST_F(TownspeopleTest, TheBoatmanTakesThePlayerToTheIsland) {
  JumpTo(kMonday, 9, 0, {"yi_zhi_chen"});
  Yizhichen& boatman = *Who("yi_zhi_chen").Host().Get<Yizhichen>();
  const auto boat = Who("yi_zhi_chen").Player()->GetVehicle(0);
  ASSERT_TRUE(Within(90, [&] {  // he may come from the island
    return boatman.CanTransport() && boat->GetScenePosPair().scene_id == "scene_lihuawan";
  }));
  Put(*Player()->Controller(), "lihuawan_dock");
  // Takes the landmark to sail to. The player has to stand at the dock by now, and the boat has to
  // be in the bay, as the wait above ensures.
  boatman.BeginTransporting("xiao_yan_dao_xi");
  for (int frame = 0; frame < 60; ++frame) RunFrame();
  // Set only after the first sixty frames, when the trip is under way. While it lasts, the player
  // must stay aboard after the arrival too; only without it does the character step off.
  Hero().AddLockPlayerInput();  // as a reader does
  EXPECT_TRUE(Within(90, [&] { return !boatman.IsInTransporting(); })) << Doing(Who("yi_zhi_chen"));
  for (int frame = 0; frame < 150; ++frame) RunFrame();
  EXPECT_EQ(Player()->Controller()->TVehicle(), boat);
  Hero().RemoveLockPlayerInput();
  for (int frame = 0; frame < 150; ++frame) RunFrame();
  EXPECT_FALSE(Player()->Controller()->TVehicle());
  EXPECT_EQ(BaseSceneManager::instance->GetMainPlayerScene()->SceneId(), "small_bird_scene");
}

TEST_F(TownspeopleTest, TheGoalsOfGoalListsAreWantedInTheirHoursAndLeadWhereTheyShould) {
  struct Case {
    const char *who, *goal;
    int hour;
    float leastTrend;
    const char* sight;
  };
  // One entry serves every row: each goal takes the keys that it knows. Its hours and its Monday
  // match the clock set below.
  const Json entry =
      Json::Parse(R"({"time_section": {"start": {"hour": 8}, "end": {"hour": 18}}, "week_day_list": [0],
    "land_mark_id": "lihuawan_dock", "land_mark_list": ["feng_tan_qiao"], "choice_list": ["huang_men_ji"]})");
  JumpTo(kMonday, 9, 0);
  Game().FateMgr().AddMark("mainplot_tobeach_finished");
  Random::Expect({0.9f});  // she plays today
  Who("fu_yue").Host().Get<Fuyue>()->OnNewDay();
  // The decision about the show was made in OnNewDay, so the mark is no longer needed.
  Game().FateMgr().RemoveMark("mainplot_tobeach_finished");
  for (const Case& c : std::initializer_list<Case>{
           {"li_ni", "people_diao_yu", 9, 0.05f, "scene_fengtanlu hand_yu_gan"},
           {"li_ni", "read_book_in_atlas", 9, 0.08f, "scene_atlas sitting hand_fiction"},
           {"li_ni", "fitness_in_lemit", 9, 0.08f, "scene_lemit sitting"},
           {"li_ni", "people_launch", 12, 0.8f, "scene_huangmenji sitting"},
           {"li_ni", "people_drink_in_lihuawan", 20, 0.4f, "scene_lihuawan sitting"},
           {"li_ni", "shop_in_akea", 9, 0.08f, "scene_akea"},
           {"liu_bao_hai", "salesman_work", 9, 0.6f, "scene_lihuawan working"},
           {"ding_wu", "vehicle_stall_work", 9, 0.6f, "scene_lihuawan working"},
           {"yi_zhi_chen", "yizhichen_dock", 9, 0.5f, "scene_lihuawan riding"},
           {"hai_ge", "haige_go_work", 9, 0.7f, "scene_lihuawan working sitting"},
           {"sun_zhao_hai", "bus_driver_work", 9, 0.7f, "scene_pinshuijie working riding"},
           {"sun_zhao_hai", "end_bus_drive_work", 19, 0.9f, "scene_lihuawan riding"},
           {"fu_yue", "goto_static_work_place", 9, 0.7f, "scene_qinhang working"},
           {"fu_yue", "qin_hang_work", 9, 1, "scene_qinhang working sitting"},
           {"fu_yue", "simple_static_work", 9, 0.99f, "scene_qinhang working sitting"},
           {"fu_yue", "out_static_work_place", 19, 1, "scene_qinhang sitting"},
           {"fu_yue", "fuyue_play_guitar_in_lihuawan", 19, 0.9f, "scene_lihuawan hand_ji_ta playing"},
           {"ding_wu", "delevery_man_work", 9, 0.7f, "scene_lihuawan working"}}) {
    // Changes the hour within the same Monday, even backwards. The rows at 19 lie after the
    // working hours of 8 to 18, and are the ones where work has ended.
    Clock().DirectSetTime(c.hour, 0);
    AIController& person = Who(c.who);
    // The goal is driven by hand here, so the agent mustn't choose one of its own next to it.
    person.TGoalAgent()->SetIsInPause(true);
    person.TGoalAgent()->SetObejctBlackBoard("work_time", SimpleTimeSection(8, 18, false));
    // Below the 50 at which people begin to eat, so that lunch is wanted.
    person.Player()->_val_full.SetThisVal(40);
    const GoalBase::Ptr goal = (*GoalKind::Find(c.goal, false))(person.Host(), entry);
    // Asked before the goal begins, as the choice between goals depends on what they answer while
    // they aren't running.
    EXPECT_GE(goal->GetTrendVal(), c.leastTrend) << c.goal;
    goal->OnBegin(person.Host());
    const auto isThere = [&] {
      // The same step as the frames of Within, so the goal and the world advance together.
      if (goal->IsRunning()) goal->Tick(0.04f);
      return Sight(person).starts_with(c.sight);
    };
    EXPECT_TRUE(Within(240, isThere)) << c.goal << ": " << Sight(person);
    // Ended before the agent goes on, so that the same person can take up the next row's goal.
    goal->ForceCancel();
    person.TGoalAgent()->SetIsInPause(false);
  }
}

using SpareGoalsTest = TownspeopleTest;  // a game of its own, because the other tests use up random numbers

TEST_F(SpareGoalsTest, GoalsThatNobodysDayHasYetWorkAsWell) {
  JumpTo(kMonday, 10, 0);
  AIController& person = Who("tao_lin");
  TBeg& bag = *person.Player()->MainBeg();
  bag.RemoveAllItems();
  // A bag without an owner stands in for the shelf of a shop. Its single loaf lets the test see
  // that the item moved and wasn't copied.
  const auto shelf = std::make_shared<TBeg>(nullptr, "shelf", 2);
  shelf->AddItem(std::make_shared<BegItem>("mian_bao"));
  const auto fishing =
      schedules::ScheduleEntry::Make(&person, Json::Parse(R"({"goal": "DriveVehicleHomeAndFishing",
      "id": "fishing", "time": "08:00-20:00", "landmark": "feng_tan_qiao"})"));
  // Drives one goal by hand until its outcome shows, for four game hours at most. It is cancelled
  // whether it worked or not, so the next goal finds the person free.
  const auto holds = [&](const GoalBase::Ptr& goal, const std::function<bool()>& outcome) {
    goal->OnBegin(person.Host());
    const bool isSo = Within(240, [&] {
      if (goal->IsRunning()) goal->Tick(0.04f);
      return outcome();
    });
    goal->ForceCancel();
    return isSo;
  };
  EXPECT_TRUE(holds(std::make_shared<PeopleBuyItemInShop>(&person, shelf, "mian_bao"),
                    [&] { return shelf->GetIsEmpty() && bag.GetItemNumber("mian_bao") == 1; }));
  EXPECT_TRUE(holds((*GoalKind::Find("people_drink_in_coffee_bar", false))(person.Host(), Json()),
                    [&] { return person.IsInEating(); }));
  EXPECT_TRUE(holds(fishing, [&] { return Sight(person) == "scene_fengtanlu hand_yu_gan"; }))
      << Sight(person);
  EXPECT_TRUE(holds(std::make_shared<CampfireRound>(&person, CampfireRound::SIT),
                    [&] { return person.PState() == PawnState::SitDown_1; }));

  // Open until 22 because the goals before this one have used up part of the day.
  person.TGoalAgent()->SetObejctBlackBoard("work_time", SimpleTimeSection(8, 22, false));
  person.TGoalAgent()->SetObejctBlackBoard("salesman_talk_list", std::vector<std::string>{"新鲜的鱼"});
  const Json stand = Json::Parse(R"({"land_mark_id": "litang_door", "week_day_list": [0]})");
  EXPECT_TRUE(holds((*GoalKind::Find("salesman_work", false))(person.Host(), stand),
                    [&] { return person.Host().GetBelow<DialogCloud>()->SetTxt() == "新鲜的鱼"; }));

  Put(person, "litang_door");
  // Both are plain positions taken now, so the walk up to the roof doesn't shift the way back.
  const Vec3 street = person.Host().Position(), roof = street + Vec3(6, 3.7f);
  for (const Vec3& target : {roof, street})
    EXPECT_TRUE(
        holds(std::make_shared<PeopleGotoInSameSceneGoal>(&person, ScenePosPair("scene_main", target)),
              [&] { return std::abs(person.Host().Position().y - target.y) < 0.5f; }));
}

}  // namespace
}  // namespace seaside
