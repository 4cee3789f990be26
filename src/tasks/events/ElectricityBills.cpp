// The part of IngameTownActivityManager that charges for the power used in the player's houses.
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/KeptText.h"
#include "engine/base/Numbers.h"
#include "homes/HouseState.h"
#include "social/mail/MailManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "world/BaseSceneManager.h"

namespace seaside {

// Adds up the fees of all houses that the player owns and sends one mail for the sum. Houses of
// other owners keep their records.
void IngameTownActivityManager::onNewMonth() {
  float fees = 0;
  for (const Ref<HouseState>& house : BaseSceneManager::instance->AllHouseList()) {
    if (!house || house->owningPlayer != Player()) continue;
    fees += house->MonthElectricFee();
    // Cleared as soon as the fee is counted, so that the next month doesn't charge for the same
    // power again.
    house->_electricFeeDict.Clear();
  }
  // The fraction is cut once, after the sum: fees of 0.6 and 0.7 make a bill of 1. A sum below 1
  // brings neither mail nor charge, though the records are already cleared.
  const int bill = Truncate(fees);
  if (bill == 0) return;
  const int paid = std::clamp(Player()->_val_money.ThisValInt(), 0, bill);
  MailManager::instance->AddRegularMailToPlayer(MailManager::CreateMailFromNoPeople(
      "后海供电",
      paid == bill ? KeptText("您名下房屋上月的电费共<color=red>{0}</color>元，已从您的账户扣除。", {bill})
      : paid == 0
          ? KeptText("您名下房屋上月的电费共<color=red>{0}</color>元。您的账户里没有钱，这次就免了。", {bill})
          : KeptText("您名下房屋上月的电费共<color=red>{0}</"
                     "color>元。您的账户里只有{1}元，已经扣除，其余的就免了。",
                     {bill, paid})));
  Player()->ChangeMoney(-static_cast<float>(bill));
}

}  // namespace seaside
