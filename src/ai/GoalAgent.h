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

// A goal that goal lists may name. Beside its class, in the .cpp:
//   const GoalKind eat("breed_animal_eat", GoalKind::AlsoSustained, [](Object& owner, const Json& entry) {
//     return std::make_shared<BreedAnimalEatGoal>(owner.Get<BreedAnimalPawn>());
//   });
class GoalKind {
 public:
  enum Lists { BigOnly, AlsoSustained };
  using Maker = std::function<GoalBase::Ptr(Object& owner, const Json& entry)>;

  GoalKind(std::string goalId, Lists lists, Maker make);
  static const Maker* Find(std::string_view goalId, bool isSustained);  // none for an unknown one
};

// Holds the goals of one character and runs the one that wants it most. Its blackboard has named values for
// them. Whoever drives the character calls Init and Tick.
class GoalAgent : public Component {
 public:
  using Value = std::variant<bool, float, Ref<Object>, SimpleTimeSection, std::vector<std::string>,
                             std::vector<int>, int, std::string>;

  std::string txt_json;  // its goal list in content/texts, such as "goals/hen"; may be empty

  // ---- The blackboard. A change makes it choose again at once.
  void SetBlackBoard(const std::string& key, bool value) { SetObejctBlackBoard(key, value); }
  void SetBlackBoard(const std::string& key, float value) { SetObejctBlackBoard(key, value); }
  void SetBlackBoard(const std::string& key, Ref<Object> value) { SetObejctBlackBoard(key, value); }
  void SetBlackBoard(const std::string& key, int value) { SetObejctBlackBoard(key, value); }
  void SetBlackBoard(const std::string& key, std::string value) {
    SetObejctBlackBoard(key, std::move(value));
  }
  void SetBlackBoard(const std::string& key, const char* value) { SetBlackBoard(key, std::string(value)); }
  void SetObejctBlackBoard(const std::string& key, Value value);
  // None when the key is missing or holds another type.
  template <class T>
  const T* GetBlackBoardVal(std::string_view key) const {
    const auto found = _blackBoard.find(key);
    return found == _blackBoard.end() ? nullptr : std::get_if<T>(&found->second);
  }
  virtual void OnBlackBoardChanged() { TickChangeBigGoal(); }

  // ---- Its goals
  virtual void Init() { InitFromJson(); }
  virtual void InitFromJson();
  virtual void ReadGoalList(const Json& list);  // what is broken in it is left out with a warning
  virtual void TickChangeBigGoal();
  virtual void ChangeToBigGoal(GoalBase::Ptr goal);
  virtual void ForceCancelThisBigGoal();
  virtual void Tick(float deltaTime);
  GoalBase::Ptr ThisBigGoal() const { return _thisBigGoal; }
  virtual GoalBase::Ptr RunningGoal() const { return _thisBigGoal; }  // whatever kind of agent it is
  bool IsInPause() const { return _isInPause; }
  void SetIsInPause(bool isPaused) { _isInPause = isPaused; }

  void Describe(Fields& fields) override;
  void OnReset() override;

 protected:
  // An exit step may close a town activity, which asks everybody to choose again: this agent doesn't listen.
  void Cancel(const GoalBase::Ptr& goal);
  bool MayChoose() const { return !_isInPause && !_isCancelling; }
  // Calls `read` with each entry of a list. One that throws is a warning.
  void ReadEach(const Json& entries, const std::function<void(const Json& entry)>& read) const;

 private:
  void ReadBlackBoardEntry(const Json& entry);
  void ReadGoals(const Json& entries, bool areSustained);

  std::vector<GoalBase::Ptr> _allBigGoalList;        // to choose from
  std::vector<GoalBase::Ptr> _allSustainedGoalList;  // run all the time beside the chosen one
  GoalBase::Ptr _thisBigGoal;
  std::map<std::string, Value, std::less<>> _blackBoard;
  bool _isInPause = false, _isCancelling = false;
};

// The same for townspeople without a schedule.
class PeopleGoalAgent : public GoalAgent {};

}  // namespace seaside
