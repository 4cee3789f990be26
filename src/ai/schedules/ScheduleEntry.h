#pragma once
#include "ai/StateGoal.h"
#include "engine/base/Json.h"

namespace seaside::schedules {

// A state goal that is made from a row of a schedule:
//   {"goal": "HangoutGoal", "id": "xiaowan_morning", "time": "07:00-08:00", "landmark": "pin_shui_jie"}
// Any row may have `weekdays`, `free` (true, or "on_arrival") and `status_tag`, which its owner's role
// carries meanwhile. A broken row throws.
class ScheduleEntry : public StateGoal {
 public:
  ScheduleEntry(Ref<AIController> owner, const Json& row);

  static std::shared_ptr<StateGoal> Make(Ref<AIController> owner, const Json& row);
  static SimpleTimeSection ParseWindow(std::string_view text);  // past midnight when it ends before it begins

  void OnBegin(Ref<Object> gameObj) final;
  void OnExit() final;
  void Schedule() final;
  void Tick(float deltaTime) override;

 protected:
  virtual void PlanArrival() {}  // the way there; then come the rounds
  virtual void Leave() {}        // undoes what it did to its owner

  void GoToLandMark() { GoTo(PointOf(_landmarkId), _mayRide); }

  std::string _landmarkId;  // "landmark"
  bool _mayRide;            // not with "on_foot": true

 private:
  std::string _statusTag;
  bool _isFreeOnArrival;
};

// Lets rows name a class.
class EntryKind {
 public:
  using Maker = std::shared_ptr<StateGoal> (*)(Ref<AIController> owner, const Json& row);

  template <class Entry>
  static EntryKind Of(const char* name) {
    return EntryKind(name, [](Ref<AIController> owner, const Json& row) -> std::shared_ptr<StateGoal> {
      return std::make_shared<Entry>(owner, row);
    });
  }

 private:
  EntryKind(const char* name, Maker make);
};

}  // namespace seaside::schedules
