/*
 * Turns a box in a scene into positions for walking and a test of who is inside. SPP supplies the
 * scene id and the middle, and the other positions and the test build on it. Without a
 * BoxCollider, the area shrinks to the object's own position.
 */
#include "world/AILandMark.h"

#include "characters/PawnController.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "world/BaseSceneManager.h"

namespace seaside {

REGISTER_COMPONENT(AILandMark);

void AILandMark::Init() {
  // The scene id is looked up here only. If there is no scene above yet, it stays empty until Init
  // is called again.
  const Ref<BaseScene> scene = Host().GetAbove<BaseScene>();
  _scenePosPair = {scene ? scene->SceneId() : "", Center()};
  _hasInit = true;
}

Vec3 AILandMark::Center() const {
  const Ref<BoxCollider> box = Host().Get<BoxCollider>();
  return Host().Position() + Vec3(box ? box->Offset() : Vec2());
}

WorldRect AILandMark::GetRect() const {
  const Ref<BoxCollider> box = Host().Get<BoxCollider>();
  const Vec2 size = box ? box->Size() : Vec2(), corner = Vec2(Center()) - size * 0.5f;
  return {corner.x, corner.y, size.x, size.y};
}

ScenePosPair AILandMark::SPP() {
  if (!_hasInit) Init();
  // Worked out at each call, so the position stays right when the object moves after Init.
  _scenePosPair.pos = Center();
  return _scenePosPair;
}

ScenePosPair AILandMark::AtX(float share) {
  ScenePosPair spp = SPP();
  // With the middle at x = 30 and a width of 10, -0.5 gives 25 and 0.5 gives 35.
  spp.pos.x += GetRect().width * share;
  return spp;
}

ScenePosPair AILandMark::Random_SPP() { return AtX(Random::Real(-0.5f, 0.5f)); }
ScenePosPair AILandMark::SPP_Left() { return AtX(-0.5f); }
ScenePosPair AILandMark::SPP_Right() { return AtX(0.5f); }

bool AILandMark::CheckIsIn(const ScenePosPair& spp, float offset) {
  const ScenePosPair mine = SPP();
  // The edges count as inside: a middle of 30, a width of 10 and an offset of 1 accept 24 to 36.
  return spp.scene_id == mine.scene_id && std::abs(spp.pos.x - mine.pos.x) <= GetRect().width / 2 + offset;
}

bool AILandMark::CheckIsIn(Ref<PawnController> pawn) {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetPawnScene(pawn);
  // A pawn that is in no scene is in no landmark.
  return scene && CheckIsIn({scene->SceneId(), pawn->Host().Position()});
}

void AILandMark::Describe(Fields& fields) { FIELDS(_aiLandMarkId); }

}  // namespace seaside
