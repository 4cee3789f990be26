/*
 * Registers the salesman role and describes a time window with its place. The window's hours,
 * minutes and day flag become flat keys beside `_scenePosPair`.
 */
#include "economy/SalesMan.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<SalesMan>("SalesMan");
}

void TimeLocationPair::Describe(Fields& fields) {
  fields("startHour", _section.start.Hour);
  fields("startMinute", _section.start.Minute);
  fields("endHour", _section.end.Hour);
  fields("endMinute", _section.end.Minute);
  fields("isSpanDay", _section.isSpanDay);
  fields("_scenePosPair", _scenePosPair);
}

}  // namespace seaside
