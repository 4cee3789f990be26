#pragma once
#include "engine/base/Ref.h"

#include <functional>
#include <memory>
#include <string>

namespace seaside {

class FeatureDialog;
class PawnController;

// Asks the player to accept a price, or to bargain for it in a card negotiation. A deal exists only in its
// dialogs. At most one of the callbacks is called, and none if the player cancels.
class DealManager {
 public:
  using DealMoneyFunc = std::function<void(int money)>;  // what the player gets; negative if the player pays
  using DealFunc = std::function<void()>;

  void OnGameStart() {}
  // Without a `saler`, the given name speaks and the player can't bargain.
  void CreateDealConfirmDialog(Ref<PawnController> saler, const std::string& saler_txtname,
                               DealMoneyFunc onDealFinished, int initalMoney, bool has_bargin);
  void CreateCustomDealDialog(Ref<PawnController> saler, std::shared_ptr<FeatureDialog> start_dialog,
                              int initalDefense, DealFunc OnDirectConfirm, DealFunc OnSuccess,
                              DealFunc OnFailed, bool canBargin);

  // Called after a negotiation. A few times a day the player can turn a defeat into a victory by watching an
  // advert.
  static void SettleNegotiation(bool isWon, std::function<void(bool isWon)> finish);

  static int ShieldFor(int money);  // the other side's shield; it grows with the amount of money
  static int Bargained(int money);  // the price after a won negotiation
};

}  // namespace seaside
