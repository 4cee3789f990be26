/*
 * Checks how a goal runs its children, how a GoalAgent chooses by trend, and how a
 * PeopleStateGoalAgent chooses entries by the hour and interrupts by chance. The goals here append
 * "+name" and "-name" to one string of the fixture, so a test compares a whole course of events
 * with one text. Blackboard values, the clock and expected random numbers steer the choices.
 */
#include "ai/GoalAgent.h"
#include "ai/PeopleStateGoalAgent.h"
#include "ai/StateGoal.h"
#include "engine/base/Random.h"
#include "support/TownTest.h"

namespace seaside {
namespace {

using enum GoalStatus;

// Writes down its begins and exits.
template <class Base>
struct Noted : Base {
  template <class... Args>
  Noted(std::string& story, std::string name, Args... args)
      : Base(args...), story(story), name(std::move(name)) {}
  // The begin is noted here and not in the constructor, so a goal that is planned but not reached,
  // like "never" below, leaves no trace.
  void Schedule() override {
    Base::Schedule();
    story += "+" + name;
    for (const GoalBase::Ptr& child : plan) this->AddChildGoal(child);
  }
  void OnExit() override { story += "-" + name; }

  // Shared by the goals of a test and held by reference, so it must outlive them.
  std::string& story;
  std::string name;
  std::vector<GoalBase::Ptr> plan;
};

GoalBase::Ptr Step(bool succeeds) {
  return std::make_shared<DelegateGoal>([succeeds](Ref<GoalAgent>, GoalBase&) { return succeeds; });
}

// Wants to run as much as the blackboard says under its name.
struct Wish : GoalBase {
  Wish(Object& owner, std::string name) : GoalBase(std::move(name)), agent(owner.Get<GoalAgent>()) {}
  // A missing key counts as -1, and a wish with -1 isn't taken up, while 0 is enough to run.
  float GetTrendVal() override {
    const float* trend = agent->GetBlackBoardVal<float>(_goalID);
    return trend ? *trend : -1;
  }
  // Leaves a trace that the test can read, because a sustained goal doesn't show up as
  // ThisBigGoal().
  void Tick(float) override { agent->SetBlackBoard("ticked", _goalID); }
  Ref<GoalAgent> agent;
};
const GoalKind wish("test_wish", GoalKind::AlsoSustained, [](Object& owner, const Json& entry) {
  return std::make_shared<Wish>(owner, entry.At("name").AsText());
});

struct Entry : Noted<StateGoal> {
  using Noted::Noted;
  using StateGoal::_canChangeToOtherGoal;
  using StateGoal::_isInFree;
  // Counts the calls instead of planning, so an entry has no children but those in `plan`.
  void PlanRound() override { ++rounds; }
  int rounds = 0;
};

struct Interrupt : Noted<InterruptStateGoal> {
  using Noted::Noted;
  float GetProperty() override { return chance; }
  float chance = 0;
};

class GoalAgentTest : public TownTest {
 protected:
  void TearDown() override {
    // The agent sits on a townsperson and its goals write to `story`, so it is removed before the
    // fixture goes.
    if (added) added->Destroy();
    RunFrame();
  }
  template <class Agent>
  Agent& NewAgent() {
    const Ref<Agent> agent = PawnManager::instance->GetPlayerByPeopleNameId("liu_gong")->Host().Add<Agent>();
    added = agent;
    return *agent;
  }
  std::shared_ptr<Noted<GoalBase>> Goal(const char* name, std::vector<GoalBase::Ptr> plan = {}) {
    const auto goal = std::make_shared<Noted<GoalBase>>(story, name);
    goal->plan = std::move(plan);
    return goal;
  }
  // The order of the calls is the order of precedence. A section whose end is before its start
  // runs past midnight: 12 to 6 passes true, 9 to 17 false. Without days the entry holds on
  // whichever day it is.
  std::shared_ptr<Entry> AddEntry(PeopleStateGoalAgent& agent, const char* name, int from, int to,
                                  StateGoal::WeekDays days = {}) {
    const auto entry =
        std::make_shared<Entry>(story, name, nullptr, SimpleTimeSection(from, to, to < from), days);
    agent._allStateGoalList.push_back(entry);
    return entry;
  }
  static void Choose(GoalAgent& agent, int hour, int minute = 30) {
    Clock().SetHour(hour);
    Clock().SetMinute(minute);
    agent.TickChangeBigGoal();
  }
  // Ticks in steps of half a second and gives up at 100, which is then the result for a goal that
  // doesn't end.
  static int TicksUntilOver(GoalBase& goal) {
    goal.OnBegin(nullptr);
    int ticks = 0;
    for (; goal.IsRunning() && ticks < 100; ++ticks) goal.Tick(0.5f);
    return ticks;
  }

  std::string story;
  Ref<GoalAgent> added;
};

TEST_F(GoalAgentTest, AGoalTakesOneStepATickAndExitsOnlyWhenItDidNotFail) {
  const auto done = Goal("a", {Step(true), std::make_shared<WaitTimeGoal>(1)});
  EXPECT_EQ(TicksUntilOver(*done), 7);  // begin, pass, begin, two ticks, pass, finish
  EXPECT_EQ(done->TGoalStatus(), FINISHED);

  const auto failed = Goal("b", {Goal("c", {Step(false)}), Goal("never")});
  TicksUntilOver(*failed);
  EXPECT_EQ(failed->TGoalStatus(), FAILED);
  // Cancelling what has already failed adds no exit: the text stops at "+c".
  failed->ForceCancel();
  EXPECT_EQ(story, "+a-a+b+c");
}

TEST_F(GoalAgentTest, CancellingRunsTheExitsFromTheTopDown) {
  const auto goal = Goal("a", {Goal("b", {Goal("c")})});
  EXPECT_EQ(TicksUntilOver(*goal), 100);  // without children "c" never ends
  goal->ForceCancel();
  // A parent exits before its children, so its OnExit can't count on them having ended.
  EXPECT_EQ(story, "+a+b+c-a-b-c");
  EXPECT_EQ(goal->TGoalStatus(), NOT_RUNNIN);
  EXPECT_FALSE(goal->TChildGoal());
}

TEST_F(GoalAgentTest, GameSecondsCountFromTheMakingOfTheWait) {
  WaitGameSecondsGoal wait(10);
  Clock().addSeconds(10);
  wait.OnBegin(nullptr);
  // The 100 seconds of this tick don't count, just those of the clock. Exactly 10 of them are too
  // few; the eleventh ends the wait.
  wait.Tick(100);
  EXPECT_TRUE(wait.IsRunning());
  Clock().addSeconds(1);
  wait.Tick(0);
  EXPECT_EQ(wait.TGoalStatus(), FINISHED);
}

TEST_F(GoalAgentTest, TheStrongestWishRunsAndABlackboardChangeChoosesAgain) {
  const Ref<Object> animal = World::instance().Create("animal");
  GoalAgent& agent = *animal->Add<GoalAgent>();
  const Heard heard;
  agent.ReadGoalList(Json::Parse(R"({
    "blackboard": [{"type": "float", "key": "eat", "val": -1}, {"type": "colour", "key": "x"},
                   {"type": "int_array", "key": "days", "val": [1, 3]}, {"type": "bool", "key": "broken", "val": 3}],
    "goal_list": [{"goal_id": "test_wish", "name": "eat"}, {"goal_id": "fly"}, {"goal_id": "test_wish", "name": "nap"}],
    "sustained_goal_list": [{"goal_id": "test_wish", "name": "purr"}, {"goal_id": "people_hang_out"}]})"));
  // The two odd blackboard entries give one line between them, and each unknown goal gives one
  // more.
  ASSERT_EQ(heard.lines.size(), 3u);
  EXPECT_EQ(heard.lines[1], "can't find goal : fly");
  EXPECT_EQ(heard.lines[2], "can't find goal : people_hang_out");
  EXPECT_EQ(*agent.GetBlackBoardVal<std::vector<int>>("days"), (std::vector{1, 3}));

  agent.Tick(0);
  EXPECT_FALSE(agent.ThisBigGoal());
  EXPECT_EQ(*agent.GetBlackBoardVal<std::string>("ticked"), "purr");
  // Writing to the blackboard is enough to choose again; no tick is needed in between.
  agent.SetBlackBoard("nap", 0.f);
  EXPECT_EQ(agent.ThisBigGoal()->GoalId(), "nap");
  agent.SetBlackBoard("eat", 0.7f);
  EXPECT_EQ(agent.ThisBigGoal()->GoalId(), "eat");

  Random::Expect({0.9f});  // among equals
  agent.SetBlackBoard("nap", 0.7f);
  EXPECT_EQ(agent.ThisBigGoal()->GoalId(), "nap");
  agent.SetIsInPause(true);
  // "eat" now leads by 1 to 0.7, but a paused agent keeps the goal it has.
  agent.SetBlackBoard("eat", 1.f);
  EXPECT_EQ(agent.ThisBigGoal()->GoalId(), "nap");
  animal->Destroy();
}

TEST_F(GoalAgentTest, TheFirstEntryOfItsTimeRunsUnlessTheOneBeforeHoldsOn) {
  auto& agent = NewAgent<PeopleStateGoalAgent>();
  // First in the list and open at nearly every hour, so it would win each choice if the weekday
  // weren't checked.
  AddEntry(agent, "tomorrow", 0, 23, std::vector{(Clock().WeekDay() + 1) % 7});
  const auto work = AddEntry(agent, "work", 9, 17);
  AddEntry(agent, "home", 12, 6);
  // At 7 nothing is due, at 9 "work" begins, and at 13 it stays although "home" is due too,
  // because it comes first.
  for (const int hour : {7, 9, 13}) Choose(agent, hour);
  EXPECT_EQ(story, "+work");
  work->_canChangeToOtherGoal = false;
  Choose(agent, 18);
  EXPECT_EQ(story, "+work");
  work->_canChangeToOtherGoal = true;
  // At 18 "home" takes over, at 2 it still runs past midnight, and at 7 it ends with nothing to
  // follow.
  for (const int hour : {18, 2, 7}) Choose(agent, hour);
  EXPECT_EQ(story, "+work-work+home-home");
}

TEST_F(GoalAgentTest, AnEntryWhoseChildFailedPlansOnAndStillExits) {
  auto& agent = NewAgent<PeopleStateGoalAgent>();
  const auto work = AddEntry(agent, "work", 9, 17);
  work->plan = {Step(false), Goal("never")};
  Choose(agent, 10);
  agent.Tick(0);
  // A plain goal would have failed along with its child. The entry drops the rest of its plan,
  // asks for a new round and exits when its time is over.
  EXPECT_EQ(work->rounds, 1);
  Choose(agent, 20);
  EXPECT_EQ(story, "+work-work");
}

TEST_F(GoalAgentTest, OneRollServesAllInterruptsAndOnlyAFreeEntryGivesWay) {
  auto& agent = NewAgent<PeopleStateGoalAgent>();
  const auto stroll = AddEntry(agent, "stroll", 9, 17);
  for (const auto& [name, chance] : {std::pair("show", 0.6f), std::pair("wedding", 1.f)}) {
    const auto interrupt = std::make_shared<Interrupt>(story, name, nullptr);
    interrupt->chance = chance;
    agent._allInterruptGoalList.push_back(interrupt);
  }
  Choose(agent, 10);
  agent.minuteUpdate();
  EXPECT_EQ(story, "+stroll");

  stroll->_isInFree = true;
  // With 0.7 the show (0.6) misses and the wedding (1) is taken; with 0.3 the show is taken, as it
  // comes first. One expected number has to do for both.
  for (const float roll : {0.7f, 0.3f}) {
    Random::Expect({roll});
    agent.minuteUpdate();
    agent.TickChangeBigGoal();
    agent.ThisInterruptGoal()->SetTGoalStatus(FAILED);
    agent.Tick(0);
  }
  EXPECT_EQ(story, "+stroll-stroll+wedding+stroll-stroll+show+stroll");
}

}  // namespace
}  // namespace seaside
