#pragma once
#include "world/objects/SceneInteractItem.h"

#include <functional>
#include <memory>
#include <vector>

namespace seaside {

class BaseScene;
class DelevaryOrderTask;
class FeatureSelection;
class PlayerFetter;
class PlayerState;
class SII_YaoYaoMa;

struct PeopleInteractOption {
  CommonOption _option;
  bool _isEnable = true;
};

// What the player can do with a townsperson: walk up, talk, give and sell. PeopleDialogGenerator has the
// contents of the talks.
class PeopleInteract : public SceneInteractItem {
 public:
  using OnInvokePeopleInteract = std::function<bool(const std::string& nameId)>;
  OnInvokePeopleInteract _onInvokePeopleInteractFunc;  // returns true if no menu should open

  void InitPeopleInteract();
  std::string GetTxtName() override;
  bool CanInteracted(Ref<PawnController> pawn) override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  // Returns all within the distance at which two people talk, which is more than an arm's length. `company`,
  // with whom the player has just talked, hears from farther away.
  static std::vector<Ref<PeopleInteract>> InEarshotOf(const PawnController& player,
                                                      const Ref<Object>& company);

  // The options that are available in every talk. The last one ends the talk.
  std::vector<std::shared_ptr<FeatureSelection>> GetInteractOptions();
  static std::shared_ptr<FeatureSelection> ToFeatureSelection(const PeopleInteractOption& option);
  static Ref<SII_YaoYaoMa> FindAvailableHomeYaoYaoMa(Ref<BaseScene> scene, Ref<PawnController> player,
                                                     Ref<PawnController> lover);

  // Called with items chosen from the player's bag
  void GiveGift(const std::shared_ptr<BegItem>& item, int number);
  void OfferSale(const std::shared_ptr<BegItem>& item, int number);

  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  bool Refuses();
  void WalkUp(PawnController& player) const;
  std::vector<std::shared_ptr<DelevaryOrderTask>> WaitingDeliveries() const;
  // The player's record about this person; it counts the gifts and sales.
  std::shared_ptr<PlayerFetter> Record() const;
  void PickFromBag(const char* question, const char* caption,
                   void (PeopleInteract::*then)(const std::shared_ptr<BegItem>&, int));
  void ConfirmGift(const std::shared_ptr<BegItem>& item, int number);

  Ref<PlayerState> _person;
  PeopleInteractOption _option_gift, _option_sell, _option_waimai, _option_mlrPickup, _option_taolinnature,
      _option_exit;
};

}  // namespace seaside
