#include "world/BaseScene.h"

#include "characters/PawnManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"

#include <algorithm>

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<BaseScene>("BaseScene");
}

// An area is [x, y, width, height].
static Json Write(const Box& area) {
  return Json::Array{area.min.x, area.min.y, area.Size().x, area.Size().y};
}
static void Read(Box& to, const Json& from, Object*) {
  to.min = {from[0].AsFloat(), from[1].AsFloat()};
  to.max = to.min + Vec2{from[2].AsFloat(), from[3].AsFloat()};
}

bool BaseScene::CheckPointIsInScene(Vec2 point) const {
  return _sceneRect.Contains(point - Host().Position());
}

bool BaseScene::HasPawn(const Ref<PawnController>& pawn) const {
  return std::find(_allPawns.begin(), _allPawns.end(), pawn) != _allPawns.end();
}

void BaseScene::DirectEnterPawn(Ref<PawnController> pawn) {
  if (HasPawn(pawn)) return Log::Warning("pawn is already in this scene : " + _scene_id);
  _allPawns.push_back(pawn);
}

void BaseScene::ExitPawn(Ref<PawnController> pawn) {
  if (!HasPawn(pawn)) return Log::Warning("pawn is not in this scene : " + _scene_id);
  std::erase(_allPawns, pawn);
}

void BaseScene::ReInitGetPawnsInScene() {
  _allPawns.clear();
  for (const Ref<PlayerState>& pawn : PawnManager::instance->AllPawns())
    if (CheckPointIsInScene(pawn->Host().Position())) _allPawns.push_back(pawn->Controller());
}

void BaseScene::Describe(Fields& fields) {
  fields("_scene_id", _scene_id);
  fields("_sceneRect", _sceneRect);
  fields("_allPawns", _allPawns);
}

}  // namespace seaside
