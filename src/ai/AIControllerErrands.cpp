// What a townsperson does with food, deliveries and the bus.
#include "ai/AIController.h"
#include "characters/PlayerState.h"
#include "items/TBeg.h"

namespace seaside {

bool AIController::GetIsHungry() const { return _player->_val_full.ThisVal() < 50; }

bool AIController::CheckEatFood() {
  const TBeg::Place food =
      _player->MainBeg()->GetFirstHasAnyTagItem({"guo_shu", "shi_wu", "yin_pin", "lin_shi"});
  if (!food || IsInEating() || TVehicle()) return false;
  _player->MainBeg()->UseItem(food->item);
  return true;
}

std::shared_ptr<DeleveryOrder> AIController::ThisWaittingDeleveryOrder() const { return nullptr; }
std::shared_ptr<DeleveryOrder> AIController::ThisRunningDeleveryOrder() const { return nullptr; }
bool AIController::CreateDeleveryOrder() { return false; }

}  // namespace seaside
