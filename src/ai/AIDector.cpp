#include "ai/AIDector.h"

#include "characters/PawnManager.h"
#include "core/Game.h"
#include "engine/base/Lists.h"
#include "engine/scene/Fields.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "player/PlayerController.h"
#include "world/BaseScene.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(AIDector);

// One of the two circles, during one check. An object exactly on its edge neither enters nor leaves.
struct Circle {
  Vec2 center;
  float radius;
  std::vector<Ref<Object>>& inside;
  const Event<Ref<Object>, bool>& changed;

  // Below 0 inside. This runs for each pair of people in a place, so there is no root in it.
  float Beyond(const Object& object) const {
    const Vec2 way = Vec2(object.Position()) - center;
    return way.x * way.x + way.y * way.y - radius * radius;
  }

  void CheckLeaving() const {
    for (size_t i = inside.size(); i-- > 0;) {
      const Ref<Object> object = inside[i];
      if (object && Beyond(*object) <= 0) continue;
      inside.erase(inside.begin() + static_cast<ptrdiff_t>(i));
      if (object) changed(object, false);
    }
  }

  bool Covers(const Object& object) const { return Beyond(object) < 0; }

  void CheckEntering(Object& object) const {
    if (!Covers(object) || Contains(inside, Ref<Object>(object))) return;
    inside.emplace_back(object);
    changed(object, true);
  }
};

}  // namespace

void AIDector::TickCheck(const BaseScene& scene) {
  const Vec2 center = Host().Position();
  const Circle near{center, _radius, _dectectedObjList, OnDectoredObjChanged};
  const Circle touch{center, _touchRadius, _touchDectoedObjList, OnTouchDectoredObjChanged};
  // Of two who stand still, none comes near the other.
  const std::vector<Ref<PawnController>>& pawns = scene.GetAllPawns();
  const uint64_t moves = PawnController::Moves();
  const bool isAnew = center != _center || scene.Arrivals() != _arrivals;
  const auto hasMoved = [&](const PawnController& pawn) { return isAnew || pawn.LastMove() > _moves; };
  near.CheckLeaving();
  touch.CheckLeaving();
  if (_checkPeople)
    for (const Ref<PawnController>& pawn : pawns)
      if (pawn && hasMoved(*pawn)) near.CheckEntering(pawn->Host());
  if (_onlyCheckPlayer && hasMoved(Hero())) {
    near.CheckEntering(Hero().Host());
    touch.CheckEntering(Hero().Host());
  }
  if (_checkChair)
    for (const Ref<SII_HoldPeople>& seat : scene.AllChairs())
      if (seat && near.Covers(seat->Host()) && seat->CanInteractedByAI()) near.CheckEntering(seat->Host());
  if (_checkStall)
    for (const Ref<VehicleBase>& stall : PawnManager::instance->StalledVehicleList())
      if (stall) near.CheckEntering(stall->Host());
  _center = center;
  _arrivals = scene.Arrivals();
  _moves = moves;
}

void AIDector::Describe(Fields& fields) {
  FIELDS(_radius, _touchRadius, _onlyCheckPlayer, _checkPeople, _checkChair, _checkStall);
  _arrivals = 0;  // with another radius, the next check looks at everybody again
}

}  // namespace seaside
