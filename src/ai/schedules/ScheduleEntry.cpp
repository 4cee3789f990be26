/*
 * Builds schedule entries from rows and gives them their common course. EntryKind objects file a
 * maker under each name, and Make looks up the row's "goal" among them. From then on OnBegin,
 * Schedule, Tick and OnExit form the frame into which a subclass puts its PlanArrival, PlanRound
 * and Leave.
 */
#include "ai/schedules/ScheduleEntry.h"

#include "social/roles/Worker.h"

#include <cstdio>
#include <map>

namespace seaside::schedules {

namespace {

// The map is created at first use because EntryKind objects in other source files fill it during
// static initialization, whose order between files isn't fixed.
std::map<std::string, EntryKind::Maker, std::less<>>& Kinds() {
  static std::map<std::string, EntryKind::Maker, std::less<>> kinds;
  return kinds;
}

StateGoal::WeekDays WeekDaysOf(const Json& row) {
  if (!row.Has("weekdays")) return {};
  std::vector<int> days;
  for (const Json& day : row["weekdays"].Items()) days.push_back(day.AsInt());
  return days;
}

}  // namespace

EntryKind::EntryKind(const char* name, Maker make) { Kinds()[name] = make; }

std::shared_ptr<StateGoal> ScheduleEntry::Make(Ref<AIController> owner, const Json& row) {
  const std::string& name = row.At("goal").AsText();
  const auto kind = Kinds().find(name);
  if (kind == Kinds().end()) throw std::runtime_error("can't find goal : " + name);
  return kind->second(owner, row);
}

SimpleTimeSection ScheduleEntry::ParseWindow(std::string_view text) {
  int hour = 0, minute = 0, endHour = 0, endMinute = 0;
  const bool isRead =
      std::sscanf(std::string(text).c_str(), "%2d:%2d-%2d:%2d", &hour, &minute, &endHour, &endMinute) == 4;
  const auto isTime = [](int hours, int minutes) {
    return hours >= 0 && hours < 24 && minutes >= 0 && minutes < 60;
  };
  // 24:00 is refused, so midnight is written 00:00. Equal times are refused because they could
  // mean no time or a whole day.
  if (!isRead || !isTime(hour, minute) || !isTime(endHour, endMinute) ||
      (hour == endHour && minute == endMinute))
    throw std::runtime_error("\"" + std::string(text) + "\" is no time like 07:00-08:30");
  // The last value tells whether the window runs past midnight: for 22:00-06:30 it is true, as 390
  // < 1320, and for 07:00-08:30 false, as 510 > 420.
  return {hour, minute, endHour, endMinute, endHour * 60 + endMinute < hour * 60 + minute};
}

ScheduleEntry::ScheduleEntry(Ref<AIController> owner, const Json& row)
    : StateGoal(owner, ParseWindow(row.At("time").AsText()), WeekDaysOf(row)),
      _landmarkId(row.Get("landmark", "")),
      _mayRide(!row.Get("on_foot", false)),
      _statusTag(row.Get("status_tag", "")),
      _isFreeOnArrival(row.Get("free", "") == "on_arrival") {
  _goalID = row.At("id").AsText();
  _isInFree = row.Get("free", false);
}

void ScheduleEntry::OnBegin(Ref<Object> gameObj) {
  StateGoal::OnBegin(gameObj);
  if (const Ref<Worker> role = Role<Worker>(); role && !_statusTag.empty()) role->AddStatusTag(_statusTag);
}

void ScheduleEntry::Schedule() {
  StateGoal::Schedule();
  // Whoever sat when the game was saved rests a little longer.
  if (!IsWork() && _ownerPawn->HoldPeopleItem() && _ownerPawn->IsJustLoaded()) WaitGameSeconds(300, 900);
  // Planned after the wait above, so that the rest comes before the way.
  PlanArrival();
}

void ScheduleEntry::Tick(float deltaTime) {
  if (!NeedsNextRound(deltaTime)) return;
  // The first round is due only when the steps of PlanArrival are done, which is what counts as
  // arrival.
  if (_isFreeOnArrival) _isInFree = true;
  PlanRound();
}

void ScheduleEntry::OnExit() {
  Leave();
  if (const Ref<Worker> role = Role<Worker>(); role && !_statusTag.empty()) role->RemoveStatusTag(_statusTag);
}

}  // namespace seaside::schedules
