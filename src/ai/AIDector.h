#pragma once
#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

class BaseScene;

// Notices characters, seats and stalls near a townsperson. It compares distances and doesn't use physics.
class AIDector : public Component {
 public:
  Event<Ref<Object>, bool> OnDectoredObjChanged;       // true: it came within the radius
  Event<Ref<Object>, bool> OnTouchDectoredObjChanged;  // only for the player, within arm's reach

  void TickCheck(const BaseScene& scene);  // the place in which the townsperson is
  const std::vector<Ref<Object>>& DectectedObjList() const { return _dectectedObjList; }

  void Describe(Fields& fields) override;

 private:
  // The last check: where it was, who had come to the place by then, and how many moves there had been
  Vec2 _center;
  uint64_t _arrivals = 0, _moves = 0;

  float _radius = 2, _touchRadius = 0.5f;
  bool _onlyCheckPlayer = true, _checkPeople = true, _checkChair = true, _checkStall = true;
  std::vector<Ref<Object>> _dectectedObjList, _touchDectoedObjList;
};

}  // namespace seaside
