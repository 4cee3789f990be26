#pragma once
#include "ai/StateGoal.h"
#include "engine/base/Json.h"

namespace seaside::schedules {

// A schedule entry that is created from a row:
//   {"goal": "HangoutGoal", "id": "xiaowan_morning", "time": "07:00-08:00", "landmark": "pin_shui_jie"}
// Any row can have `weekdays` (0 is Monday), `free` (true, or "on_arrival") and `status_tag`, a tag that the
// townsperson's role has meanwhile. `built_on`, also weekdays, leaves the row out when the day is planned. A
// broken row throws.
class ScheduleEntry : public StateGoal {
 public:
  ScheduleEntry(Ref<AIController> owner, const Json& row);

  static std::shared_ptr<StateGoal> Make(Ref<AIController> owner, const Json& row);
  // Includes midnight if the end is before the beginning.
  static SimpleTimeSection ParseWindow(std::string_view text);

  void OnBegin(Ref<Object> gameObj) final;
  void OnExit() final;
  void Schedule() final;
  void Tick(float deltaTime) override;
  virtual bool IsWork() const { return false; }
  const SimpleTimeSection& Hours() const { return _time_section; }

 protected:
  virtual void PlanArrival() {}  // adds the way to the place of the entry; the rounds follow
  virtual void Leave() {}        // undoes the entry's changes to the townsperson

  // Whoever is there already stays where they are, as after a load.
  void GoToLandMark() {
    if (!IsAt(_landmarkId)) GoTo(PointOf(_landmarkId), _mayRide);
  }

  std::string _landmarkId;  // from "landmark"
  bool _mayRide;            // false if the row has "on_foot": true

 private:
  std::string _statusTag;
  bool _isFreeOnArrival;
};

// Makes a class available to the rows.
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
