/*
 * Lets characters pass from one place to another, or between two spots of one place. A
 * SceneEntrance checks the story lock, then who is asking, then whether a shop behind it is open,
 * and only then hands the pawn to BaseSceneManager. Its partner is looked up by id at each use.
 * The rect methods turn positions in the trigger into shares of its size and back.
 * SameSceneEntrance skips all this and just moves the pawn.
 */
#include "world/SceneEntrance.h"

#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "dialog/FateManager.h"
#include "dialog/Talk.h"
#include "economy/shops/WorkPlace.h"
#include "engine/base/Numbers.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"

namespace seaside {

REGISTER_COMPONENT(SceneEntrance);
REGISTER_COMPONENT(SameSceneEntrance);

bool SceneEntrance::IsUnlocked() const {
  // A required mark keeps the entrance locked as long as there is no InGameManager.
  return _requiredFateMark.empty() || (InGameManager::instance && Story().HasMark(_requiredFateMark));
}

std::string SceneEntrance::Way() const {
  if (!_way.empty()) return _way;
  const Ref<SceneEntrance> other = BaseSceneManager::instance->GetSceneEntrance(to_entrance_id);
  // Needs both places: if the partner or either scene is unknown, the answer is "进入".
  const bool leadsOut = _scene && _scene->IsClose() && other && other->_scene && !other->_scene->IsClose();
  return leadsOut ? "出去" : "进入";
}

WorldRect SceneEntrance::GetRect() const {
  const Vec2 pos = Host().Position();
  const Ref<BoxCollider> box = Host().Get<BoxCollider>();
  if (!box) return {pos.x, pos.y};
  // The collider's offset points to its middle. At (10, 2) with offset (0, 1) and size (4, 2), the
  // corner is (8, 2).
  const Vec2 corner = pos + box->Offset() - box->Size() * 0.5f;
  return {corner.x, corner.y, box->Size().x, box->Size().y};
}

Vec3 SceneEntrance::GetRatioPos(float ratioX, float ratioY) const {
  const WorldRect rect = GetRect();
  return {rect.x + rect.width * Clamp01(ratioX), rect.y + rect.height * Clamp01(ratioY)};
}

Vec2 SceneEntrance::GetPosRatio(Vec2 pos) const {
  // Undoes GetRatioPos: in a rect from x = 8 that is 4 wide, 9 gives 0.25. A side without length
  // gives 0, and points outside are clamped to the edge.
  const WorldRect rect = GetRect();
  return {rect.width > 0 ? Clamp01((pos.x - rect.x) / rect.width) : 0,
          rect.height > 0 ? Clamp01((pos.y - rect.y) / rect.height) : 0};
}

// Some entrances are closed to the player, others to vehicles.
bool SceneEntrance::IsRefused(Ref<PawnController> pawn) const {
  // A door closed to the player but with a dialog isn't refused here, so that selecting it can
  // still say why. The vehicle rule holds for every pawn.
  return (!AnswersPlayer() && PawnManager::instance->CheckIsPlayer(pawn)) ||
         (!_canEnterVehicle && pawn->TVehicle());
}

bool SceneEntrance::CanInteracted(Ref<PawnController> pawn) {
  return pawn && IsUnlocked() && !IsRefused(pawn);
}

void SceneEntrance::OnSceneInteractItemSelected(Ref<PawnController> pawn, bool) {
  if (!IsUnlocked()) return CommonUIUtils::AddQuickMsg("请先修复别墅，再进入房间", 3);
  if (!pawn || IsRefused(pawn)) return;
  // Other characters go on through a door that is closed only to the player.
  if ((_cant_enter_byplayer || !_canBeUseByPlayer) && PawnManager::instance->CheckIsPlayer(pawn))
    return talk::Say("自己", _cant_enter_byplayer_dialog);

  BaseSceneManager& scenes = *BaseSceneManager::instance;
  const Ref<SceneEntrance> other = scenes.GetSceneEntrance(to_entrance_id);
  const Ref<BaseScene> target = other ? other->_scene : nullptr;
  const Ref<WorkPlace> shop = target ? target->Host().Get<WorkPlace>() : nullptr;
  // A closed shop bars the way unless its place is the main scene.
  if (shop && !shop->_isOpen && target != scenes.MainScene())
    return CommonUIUtils::AddDownDialog(shop->_shopName, shop->ClosedNotice(), "", {},
                                        target->SceneId() + "_cant_enter");
  scenes.PawnChangeScene(pawn, this);
}

void SceneEntrance::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(entrance_id, to_entrance_id, in_offset, entrance_count, is_auto, _useSceneYOffset, _canBeUseByPlayer,
         _canEnterVehicle, _cant_enter_byplayer, _cant_enter_byplayer_dialog, _way, _requiredFateMark);
}

void SameSceneEntrance::OnSceneInteractItemSelected(Ref<PawnController> pawn, bool) {
  if (!_toEntrance) return;
  CommonUIUtils::PlayBlack(0.3f, 0.2f, 0.2f);
  // The move comes 0.4 seconds after the blackout starts, not at once. The lambda keeps its own
  // Ref to the target and tests it again when it runs.
  Sequence().Wait(0.4f).Call(pawn, [pawn, to = _toEntrance] {
    if (to) pawn->Host().SetPosition(to->Host().Position());
  });
}

void SameSceneEntrance::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_toEntrance);
}

}  // namespace seaside
