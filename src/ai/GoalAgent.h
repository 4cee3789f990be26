#pragma once
#include "ai/GoalBase.h"
#include "core/time/SimpleTimeSection.h"
#include "engine/scene/Component.h"

#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace seaside {

class Json;

// A kind of goal that goal lists can name. Defined beside the goal's class, in the .cpp:
//   const GoalKind eat("breed_animal_eat", GoalKind::AlsoSustained, [](Object& owner, const Json& entry) {
//     return std::make_shared<BreedAnimalEatGoal>(owner.Get<BreedAnimalPawn>());
//   });
class GoalKind {
 public:
  enum Lists { BigOnly, AlsoSustained };
  using Maker = std::function<GoalBase::Ptr(Object& owner, const Json& entry)>;

  GoalKind(std::string goalId, Lists lists, Maker make);
  static const Maker* Find(std::string_view goalId, bool isSustained);  // none for an unknown id
};

// Holds the goals of one character and runs the one with the highest priority. The blackboard stores named
// values for the goals. The character's controller calls Init and Tick.
class GoalAgent : public Component {
 public:
  using Value = std::variant<bool, float, Ref<Object>, SimpleTimeSection, std::vector<std::string>,
                             std::vector<int>, int, std::string>;

  std::string txt_json;  // the goal list in content/texts, for example "goals/hen"; can be empty

  // ---- The blackboard. A change makes the agent choose a goal again at once.
  void SetBlackBoard(const std::string& key, bool value) { SetObejctBlackBoard(key, value); }
  void SetBlackBoard(const std::string& key, float value) { SetObejctBlackBoard(key, value); }
  void SetBlackBoard(const std::string& key, Ref<Object> value) { SetObejctBlackBoard(key, value); }
  void SetBlackBoard(const std::string& key, int value) { SetObejctBlackBoard(key, value); }
  void SetBlackBoard(const std::string& key, std::string value) {
    SetObejctBlackBoard(key, std::move(value));
  }
  void SetBlackBoard(const std::string& key, const char* value) { SetBlackBoard(key, std::string(value)); }
  void SetObejctBlackBoard(const std::string& key, Value value);
  // Returns no value if the key is missing or has another type.
  template <class T>
  const T* GetBlackBoardVal(std::string_view key) const {
    const auto found = _blackBoard.find(key);
    return found == _blackBoard.end() ? nullptr : std::get_if<T>(&found->second);
  }
  virtual void OnBlackBoardChanged() { TickChangeBigGoal(); }

  // ---- The goals
  virtual void Init() { InitFromJson(); }
  virtual void InitFromJson();
  virtual void ReadGoalList(const Json& list);  // skips broken entries with a warning
  virtual void TickChangeBigGoal();
  virtual void ChangeToBigGoal(GoalBase::Ptr goal);
  virtual void ForceCancelThisBigGoal();
  virtual void Tick(float deltaTime);
  GoalBase::Ptr ThisBigGoal() const { return _thisBigGoal; }
  virtual GoalBase::Ptr RunningGoal() const { return _thisBigGoal; }  // works for all kinds of agents
  bool IsInPause() const { return _isInPause; }
  void SetIsInPause(bool isPaused) { _isInPause = isPaused; }

  void Describe(Fields& fields) override;

 protected:
  // An exit step may close an activity of the town, which makes all agents choose again. This agent ignores
  // that.
  void Cancel(const GoalBase::Ptr& goal);
  bool MayChoose() const { return !_isInPause && !_isCancelling; }
  // Calls `read` with each entry of a list. If it throws, the entry is skipped with a warning.
  void ReadEach(const Json& entries, const std::function<void(const Json& entry)>& read) const;

 private:
  void ReadBlackBoardEntry(const Json& entry);
  void ReadGoals(const Json& entries, bool areSustained);

  std::vector<GoalBase::Ptr> _allBigGoalList;        // one of these is chosen
  std::vector<GoalBase::Ptr> _allSustainedGoalList;  // these run all the time
  GoalBase::Ptr _thisBigGoal;
  std::map<std::string, Value, std::less<>> _blackBoard;
  bool _isInPause = false, _isCancelling = false;
};

// The agent of townspeople without a schedule.
class PeopleGoalAgent : public GoalAgent {};

}  // namespace seaside
