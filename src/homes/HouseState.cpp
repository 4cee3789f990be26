#include "homes/HouseState.h"

#include "characters/PawnManager.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "engine/scene/Fields.h"
#include "items/BegItem.h"
#include "world/AILandMark.h"
#include "world/BaseScene.h"
#include "world/SceneEntrance.h"

namespace seaside {

namespace {
const ComponentType types[] = {ComponentType::Of<HouseState>("HouseState"),
                               ComponentType::Of<HouseState_Building>("HouseState_Building")};
}

std::vector<const char*> NamesOf(HouseOwnerState) { return {"NONE", "HIRED", "BUYED"}; }

std::string HouseState::GetUniqueId() const {
  return _isRealHouse && _rootScene ? "house_" + _rootScene->SceneId() : "empty_house";
}

void HouseState::InitHouse() {
  if (_hasInit) return;
  _hasInit = true;
  if (!_rootScene) _rootScene = Host().Get<BaseScene>();
  if (!_rootScene) return;
  // Rooms are laid out from a corner, where a wall is; one comes home to where one can stand.
  const Ref<AILandMark> inside = Host().GetBelow<AILandMark>();
  housePos = {_rootScene->SceneId(), (inside ? inside->Host() : Host()).Position()};
}

void HouseState::ReInitHouseItemsOwning() {
  for (const Ref<SceneItem>& item : Host().AllBelow<SceneItem>())
    if (!item->CheckOwnBegItemIsNull()) item->OwnerBegItem()->SetOwningPlayer(owningPlayer);
}

void HouseState::OnEnterPawn(Ref<PawnController> pawn) {
  if (!_isNpcHouse && PawnManager::instance->CheckIsPlayer(pawn))
    InGameManager::instance->MsgDispatcher().SendMessage({MESSAGE_TYPE::ON_PLAYER_ENTER_HOME});
}

void HouseState::OnExitPawn(Ref<PawnController> pawn) {
  if (!_isNpcHouse && PawnManager::instance->CheckIsPlayer(pawn))
    InGameManager::instance->MsgDispatcher().SendMessage({MESSAGE_TYPE::ON_PLAYER_EXIT_HOME});
}

void HouseState::Describe(Fields& fields) {
  fields("_house_id", _house_id);
  fields("_isRealHouse", _isRealHouse);
  fields("_isNpcHouse", _isNpcHouse);
  fields("_rootScene", _rootScene);
  fields("_houseOwnerState", _houseOwnerState);
}

void HouseState_Building::Describe(Fields& fields) {
  HouseState::Describe(fields);
  fields("_main_entrance", _main_entrance);
}

}  // namespace seaside
