#pragma once
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/scene/Object.h"
#include "tasks/quests/DivingTasks.h"

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

inline int CountKind(const Object& place, std::string_view id) {
  return static_cast<int>(
      std::ranges::count_if(place.Children(), [id](const Object* thing) { return thing->Name() == id; }));
}

// Draws which kind of plant or animal comes next by itself, or null. Each kind comes until it has its share
// of the room, so what nobody takes never crowds out the others. Whatever isn't in the table, such as a crop,
// leaves less room for all. There can be `mostWanted` of each kind that the diving club wants.
template <class Kind>
const Kind* DrawKind(const std::vector<Kind>& table, std::string Kind::*id, const Object& place, float room,
                     int mostWanted) {
  float allRatios = 0;
  room -= static_cast<float>(place.Children().size());
  for (const Kind& kind : table) {
    allRatios += kind._ratio;
    room += static_cast<float>(CountKind(place, kind.*id));
  }
  return Random::Weighted(table, [&](const Kind& kind) {
    const int share = room > 0 ? std::max(RoundHalfEven(room * kind._ratio / allRatios), 1) : 0;
    const bool comes = CountKind(place, kind.*id) < DivingTask::Most(kind.*id, share, mostWanted);
    return comes ? kind._ratio * DivingTask::Demand(kind.*id) : 0;
  });
}

}  // namespace seaside
