#pragma once
#include "engine/base/Ref.h"

#include <functional>
#include <memory>
#include <string>

namespace seaside {

class FeatureDialog;
class PawnController;

// Asks the player to agree to a price, or to bargain for it in a card negotiation. A deal lives only in its
// dialogs; at most one of its callbacks is called, none when the player backs out.
class DealManager {
 public:
  using DealMoneyFunc = std::function<void(int money)>;  // what the player gets; below 0 the player pays
  using DealFunc = std::function<void()>;

  void OnGameStart() {}
  // Without a `saler` the name speaks, and there is no bargaining.
  void CreateDealConfirmDialog(Ref<PawnController> saler, const std::string& saler_txtname,
                               DealMoneyFunc onDealFinished, int initalMoney, bool has_bargin);
  void CreateCustomDealDialog(Ref<PawnController> saler, std::shared_ptr<FeatureDialog> start_dialog,
                              int initalDefense, DealFunc OnDirectConfirm, DealFunc OnSuccess,
                              DealFunc OnFailed, bool canBargin);

  // After a negotiation: a lost one may still be turned by an advert, a few times a day.
  static void SettleNegotiation(bool isWon, std::function<void(bool isWon)> finish);

  static int ShieldFor(int money);  // the more is at stake, the harder the other side is
  static int Bargained(int money);  // after a negotiation that was won
};

}  // namespace seaside
