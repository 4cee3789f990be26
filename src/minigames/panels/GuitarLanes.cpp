/*
 * Carries beats along the lanes as objects whose place follows from a share of the way, from 0 at
 * the right end to 1 at the line. createPoint appends a point, Move advances the points, and both
 * Move and Hit take them out through RemovePoint, which leaves a symbol at the line. Points start
 * at 0 and share one speed, so the list stays ordered by progress, and both ways of removal rely
 * on this order.
 */
#include "minigames/panels/GuitarLanes.h"

#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "engine/time/Time.h"
#include "engine/ui/Rect.h"

#include <utility>

namespace seaside {

namespace {

REGISTER_COMPONENT(GuitarLanes);

void RemoveSoon(const Ref<Object>& object) {
  Sequence().Wait(2).Call(object, [object] { Resources().DestoryInstanceObj(object); });
}

}  // namespace

void GuitarLanes::createPoint(int lane) {
  _allPointInfoList.push_back({Make("GuitarPlayPoint_" + std::to_string(lane), _line_right_x, lane), lane});
}

bool GuitarLanes::Move(bool areHits) {
  for (PointInfo& point : _allPointInfoList) {
    // At a speed of 0.5 and a frame of 0.02 s, a point gains 0.01, so it arrives after 100 frames
    // or 2 s, as TravelSeconds says.
    point._process += _pointSpeed * Time::instance().Frame();
    const float x = Lerp(_line_right_x, _line_left_x, Clamp01(point._process));
    Rect::Of(*point._pointObj)->SetAnchoredPosition({x, _line_y_list[point._idx]});
  }
  const size_t before = _allPointInfoList.size();
  // Erasing inside the loop above would invalidate its iterators, so arrivals are removed
  // afterwards. Several points can arrive in one frame, and the caller still gets a single true.
  while (!_allPointInfoList.empty() && _allPointInfoList.front()._process >= 1)
    RemovePoint(_allPointInfoList.begin(), areHits);
  return _allPointInfoList.size() < before;
}

bool GuitarLanes::Hit(int lane, float window) {
  const auto point = std::ranges::find_if(
      _allPointInfoList, [&](const PointInfo& one) { return one._idx == lane && 1 - one._process < window; });
  if (point == _allPointInfoList.end()) return false;
  RemovePoint(point, /*isHit=*/true);
  return true;
}

void GuitarLanes::ClearAll() {
  for (const PointInfo& point : std::exchange(_allPointInfoList, {}))
    Resources().DestoryInstanceObj(point._pointObj);
}

// The object outlives its entry by two seconds so that its animation can play. The iterator is
// read until the end, so the entry must be erased last.
void GuitarLanes::RemovePoint(std::vector<PointInfo>::iterator point, bool isHit) {
  point->_pointObj->Get<Animator>()->SetBool("IsPlay", true);
  RemoveSoon(point->_pointObj);
  if (isHit)
    createMusicalSymbol("MusicialSymbol" + std::to_string(Random::Int(0, 4)), point->_idx);
  else
    ShowMiss(point->_idx);
  _allPointInfoList.erase(point);
}

void GuitarLanes::createMusicalSymbol(const std::string& id, int lane) {
  RemoveSoon(Make(id, _line_left_x, lane));
}

Ref<Object> GuitarLanes::Make(const std::string& id, float x, int lane) const {
  // at() throws for a lane without a height before an object is made, so such a call leaves
  // nothing in the scene.
  const Vec2 place{x, _line_y_list.at(lane)};
  const Ref<Object> made = Resources().InstanceObj(id, Host());
  Rect::Of(*made)->SetAnchoredPosition(place);
  return made;
}

void GuitarLanes::Describe(Fields& fields) { FIELDS(_line_left_x, _line_right_x, _line_y_list, _pointSpeed); }

}  // namespace seaside
