#pragma once
#include "player/tools/HandedItem.h"

#include <string>
#include <vector>

namespace seaside {

class PlayerController;

// A tool in a character's hand. It hits things only during the swing.
class HI_Tool : public HandedItem {
 public:
  std::string _tool_item_id;
  std::string _actionId;  // the action that the holder performs
  Ref<PawnController> _ownerPawn;
  Ref<Object> _dectorObj;       // the trigger of the part that hits
  bool _isFined = false;        // for hitting a tree of the town with this swing
  std::string_view _whyInVain;  // what the player is told if this swing hits nothing

  const std::string& ToolItemId() const { return _tool_item_id; }
  Ref<PawnController> OwnerPawn() const { return _ownerPawn; }
  Ref<Object> DectorObj() const { return _dectorObj; }
  bool IsInToolAction() const { return _isInToolAction; }
  void SetIsInToolAction(bool hits);

  int Power() const;
  float BaseDamage() const;
  float BlastRatio() const;  // the chance of a heavy hit

  void OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void SetIsShown(bool isShown) override;
  void InPool() override;
  virtual void OnHitItem();  // called after a hit; the next hit needs another swing
  virtual void OnHitItem(Ref<Object> beHitObj) { OnHitItem(); }

  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void Describe(Fields& fields) override;

 protected:
  Ref<PlayerController> OwnerPlayer() const;                 // none if a townsperson holds it
  virtual std::string_view WhyInVain() const { return {}; }  // unless something it touches knows better
  virtual void OnMiss();                                     // the swing has hit nothing
  static void Push(Ref<Object> thing, Vec2 way, float impulse);

 private:
  void StrikeAtFeet(Collider& edge);

  bool _isInToolAction = false;
  std::vector<Ref<Collider>> _touched;  // in this swing
};

}  // namespace seaside
