/*
 * Moves a salesman between places by the clock: while he works, a listener compares each minute
 * with his timetable and stores the matching entry as his current place.
 */
#include "economy/shops/SalesMan.h"

#include "core/Game.h"
#include "core/time/G_Time.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(SalesMan);
REGISTER_COMPONENT(DingWei);

void TimeLocationPair::Describe(Fields& fields) {
  fields("startHour", _section.start.Hour);
  fields("startMinute", _section.start.Minute);
  fields("endHour", _section.end.Hour);
  fields("endMinute", _section.end.Minute);
  fields("isSpanDay", _section.isSpanDay);
  FIELDS(_scenePosPair);
}

void SalesMan::SetRunning(bool running) {
  Worker::SetRunning(running);
  Event<>& minutes = Clock().minuteUpdate;
  // Removing the old listener first keeps a repeated start from leaving two of them. The exchange
  // also clears the stored id.
  minutes.Remove(std::exchange(_minuteListener, 0));
  if (!running) return;
  _minuteListener = minutes.Add(this, [this] { UpdateTimeLocation(); });
  // Sets the place at once instead of waiting for the next minute.
  UpdateTimeLocation();
}

void SalesMan::UpdateTimeLocation() {
  const SimpleTime now = Clock().ToSimpleTime();
  // If sections overlap, the first match in the list wins.
  for (const TimeLocationPair& pair : _timeLocationPairList)
    if (pair._section.CheckIsInSection(now)) return SetThisTimeLocationPair(pair);
}

void DingWei::Init(Ref<PawnController> pawn) {
  SalesMan::Init(pawn);
  _allSaleItemList = CommonBuyItem::ReadAll(_offers);
}

void DingWei::Describe(Fields& fields) {
  SalesMan::Describe(fields);
  fields("_allSaleItemList", _offers);
}

}  // namespace seaside
