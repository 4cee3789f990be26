/*
 * Builds a character's goals from a JSON list and decides which of them runs. GoalKind constants
 * fill a registry of makers, and reading the list looks up each goal's id there. Of the big goals,
 * the one with the highest trend runs until it ends or another is chosen; sustained goals are
 * ticked beside it. A changed blackboard value leads to a new choice at once, even in the middle
 * of a goal's own step, so running goals are held by a copied pointer while they are ticked or
 * cancelled.
 */
#include "ai/GoalAgent.h"

#include "core/GameDataAssetConfigFile.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(GoalAgent);
REGISTER_COMPONENT(PeopleGoalAgent);

struct Kind {
  GoalKind::Lists lists;
  GoalKind::Maker make;
};
// The map is created on first use, because GoalKind constants in other .cpp files can register
// before this file's own globals are set up.
std::map<std::string, Kind, std::less<>>& Kinds() {
  static std::map<std::string, Kind, std::less<>> kinds;
  return kinds;
}

// Types without == never count as equal.
bool IsSame(const GoalAgent::Value& a, const GoalAgent::Value& b) {
  const auto equals = [&b]<class T>(const T& value) {
    if constexpr (std::equality_comparable<T>) return std::get<T>(b) == value;
    return false;
  };
  // The index is compared first, since std::get throws for another type. An int 1 after a float 1
  // therefore counts as a change.
  return a.index() == b.index() && std::visit(equals, a);
}

template <class T>
std::vector<T> ListOf(const Json& json) {
  std::vector<T> list;
  detail::Read(list, json, nullptr);
  return list;
}

}  // namespace

GoalKind::GoalKind(std::string goalId, Lists lists, Maker make) {
  Kinds()[std::move(goalId)] = {lists, std::move(make)};
}

// Also returns null for a BigOnly kind in a sustained list. The pointer stays valid, as map
// entries don't move when others are added.
const GoalKind::Maker* GoalKind::Find(std::string_view goalId, bool isSustained) {
  const auto found = Kinds().find(goalId);
  if (found == Kinds().end() || (isSustained && found->second.lists != AlsoSustained)) return nullptr;
  return &found->second.make;
}

void GoalAgent::SetObejctBlackBoard(const std::string& key, Value value) {
  const auto before = _blackBoard.find(key);
  // Writing an equal value again must not trigger a new choice, or a goal that sets it in each
  // frame could keep being replaced.
  if (before != _blackBoard.end() && IsSame(before->second, value)) return;
  _blackBoard[key] = std::move(value);
  OnBlackBoardChanged();
}

// Reading its goal list

void GoalAgent::InitFromJson() {
  if (txt_json.empty()) return;
  try {
    ReadGoalList(GameDataAssetConfigFile::LoadTextAsset(txt_json));
  } catch (const std::exception& error) {
    Log::Warning(txt_json + ": " + error.what());
  }
}

void GoalAgent::ReadGoalList(const Json& list) {
  // The blackboard comes first, so makers and priorities can already use its values. On a first
  // load there are no goals yet, so these changes choose nothing.
  ReadEach(list["blackboard"], [this](const Json& entry) { ReadBlackBoardEntry(entry); });
  ReadGoals(list["goal_list"], /*areSustained=*/false);
  ReadGoals(list["sustained_goal_list"], /*areSustained=*/true);
}

void GoalAgent::ReadEach(const Json& entries, const std::function<void(const Json&)>& read) const {
  if (!entries.IsArray()) return;
  for (const Json& entry : entries.Items()) {
    try {
      read(entry);
    } catch (const std::exception& error) {
      Log::Warning(txt_json + ": " + error.what() + " in " + entry.Write());
    }
  }
}

// An entry with an unknown type is ignored without a warning.
void GoalAgent::ReadBlackBoardEntry(const Json& entry) {
  const std::string &kind = entry.At("type").AsText(), &key = entry.At("key").AsText();
  const Json& value = entry["val"];
  if (kind == "time_section") {
    SimpleTimeSection window;
    window.ArchiveLoad(value);
    SetObejctBlackBoard(key, window);
  } else if (kind == "float") {
    SetBlackBoard(key, value.AsFloat());
  } else if (kind == "bool") {
    SetBlackBoard(key, value.AsBool());
  } else if (kind == "string") {
    SetBlackBoard(key, value.AsText());
  } else if (kind == "string_array") {
    SetObejctBlackBoard(key, ListOf<std::string>(value));
  } else if (kind == "int_array") {
    SetObejctBlackBoard(key, ListOf<int>(value));
  }
}

void GoalAgent::ReadGoals(const Json& entries, bool areSustained) {
  ReadEach(entries, [&](const Json& entry) {
    const std::string& id = entry.At("goal_id").AsText();
    const GoalKind::Maker* make = GoalKind::Find(id, areSustained);
    if (!make) return Log::Warning("can't find goal : " + id);
    // A maker can return null to leave its goal out.
    if (GoalBase::Ptr goal = (*make)(Host(), entry))
      (areSustained ? _allSustainedGoalList : _allBigGoalList).push_back(std::move(goal));
  });
}

// Choosing and running

void GoalAgent::TickChangeBigGoal() {
  if (!MayChoose()) return;
  // Starting at 0 shuts out negative trends but lets 0 through. With 0.5, 0.8, 0.8 and 0.2, the
  // first is dropped at 0.8, the last is skipped, and chance decides between the two equal ones.
  float best = 0;
  std::vector<GoalBase::Ptr> candidates;
  for (const GoalBase::Ptr& goal : _allBigGoalList) {
    const float trend = goal->GetTrendVal();
    if (trend < best) continue;
    if (trend > best) candidates.clear();
    best = trend;
    candidates.push_back(goal);
  }
  if (candidates.empty()) return;
  ChangeToBigGoal(Random::OneOf(candidates));
}

void GoalAgent::ChangeToBigGoal(GoalBase::Ptr goal) {
  // Choosing the running goal again doesn't restart it. Null just cancels, and a goal from outside
  // the list is ignored.
  if (goal == _thisBigGoal || (goal && !Contains(_allBigGoalList, goal))) return;
  ForceCancelThisBigGoal();
  _thisBigGoal = goal;
  if (goal) goal->OnBegin(Host());
}

void GoalAgent::ForceCancelThisBigGoal() { Cancel(std::exchange(_thisBigGoal, nullptr)); }

void GoalAgent::Cancel(const GoalBase::Ptr& goal) {
  if (!goal) return;
  // The former value is put back afterwards, so a cancel inside another one doesn't let the agent
  // choose too early.
  const bool wasCancelling = std::exchange(_isCancelling, true);
  Guarded([&] { goal->ForceCancel(); }, [this] { return Path(); });
  _isCancelling = wasCancelling;
}

void GoalAgent::Tick(float deltaTime) {
  if (_isInPause) return;
  // An ended goal is only cleared in this frame; the next frame chooses a new one.
  if (const GoalBase::Ptr goal = _thisBigGoal; !goal)
    TickChangeBigGoal();
  else if (goal->IsRunning())
    goal->Tick(deltaTime);
  else if (goal->TGoalStatus() != GoalStatus::NOT_RUNNIN)
    _thisBigGoal = nullptr;
  for (size_t i = 0; i < _allSustainedGoalList.size(); ++i) {
    const GoalBase::Ptr goal = _allSustainedGoalList[i];
    // A sustained goal begins on its first tick here. Once finished or failed, it isn't begun
    // again.
    if (goal->TGoalStatus() == GoalStatus::NOT_RUNNIN) goal->OnBegin(Host());
    goal->Tick(deltaTime);
  }
}

void GoalAgent::Describe(Fields& fields) {
  FIELDS(txt_json);
  fields.Read("_isInPause", [this] { return _isInPause; });
  fields.Read("GoalId", [this] { return RunningGoal() ? RunningGoal()->GoalId() : ""; });
  fields.Read("GoalPath", [this] {  // "fumeng_working/people_go_to/people_use_entrance"
    std::string path;
    for (GoalBase::Ptr goal = RunningGoal(); goal; goal = goal->TChildGoal())
      path += (path.empty() ? "" : "/") + goal->GoalId();
    return path;
  });
}

}  // namespace seaside
