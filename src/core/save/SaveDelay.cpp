#include "core/save/SaveDelay.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/DurationEffectManager.h"
#include "dialog/ShowSystem.h"
#include "homes/furniture/SII_YaoYaoMa.h"
#include "minigames/CardFightSystem.h"
#include "player/PlayerController.h"
#include "player/placing/PlaceItemManager.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseSceneManager.h"
#include "world/vehicles/Boat.h"

namespace seaside {

namespace {

// On the character sheet nothing is under way, so its own lock doesn't count.
bool IsBusy() {
  const bool readsSheet =
      UIManager::instance->GetPanelStatus(UIPanelIndex::MainPropertyPanel) == UIPanelStatus::OPEN;
  return Hero()._lockPlayerInputNum > (readsSheet ? 1 : 0);
}

bool IsOnRide() {
  const auto* ride = dynamic_cast<SII_YaoYaoMa*>(Hero().HoldPeopleItem().Get());
  return ride && (ride->IsPaidRide() || IsBusy());
}

// Its arrow isn't in the bag any more, and doesn't fly yet.
bool HoldsDrawnBow() { return Hero().SecondPState() == SecondPawnState::Shot_Arrow; }

// From the particular to the general: the first that holds is told. Whoever takes something from the player
// now and gives something back later locks the player's input in between, so the last line covers the rest.
const struct {
  const char* message;
  bool (*holds)();
} kDelays[] = {
    {"这一段演完就会存档", [] { return ShowSystem::instance->IsInShow(); }},
    {"谈判一结束就会存档", [] { return CardFightSystem::instance->IsInFight(); }},
    {"这段时间过完就会存档", [] { return InGameManager::instance->DurationEffectMgr().IsInWork(); }},
    {"上岸后就会存档", [] { return Hero().TVehicle() && Hero().TVehicle()->Host().Get<Boat>(); }},
    // The box stays open between two pages, while the input is free.
    {"对话一结束就会存档",
     [] {
       return UIManager::instance->GetPanelStatus(UIPanelIndex::DownDialogPanel) == UIPanelStatus::OPEN;
     }},
    {"关上窗口就会存档", [] { return IsBusy() && UIManager::instance->PanelWithKeys(); }},
    {"这一趟坐完就会存档", IsOnRide},
    {"东西放好就会存档", [] { return PlaceItemManager::instance->IsPlayerMovingItem(); }},
    {"马上就会存档", [] { return BaseSceneManager::instance->IsInMainPlayerChangeScene(); }},
    {"手头的事情一结束就会存档", [] { return IsBusy() || HoldsDrawnBow(); }}};

}  // namespace

const char* SaveDelay() {
  for (const auto& [message, holds] : kDelays)
    if (holds()) return message;
  return nullptr;
}

}  // namespace seaside
