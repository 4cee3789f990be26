#pragma once
#include "player/tools/HandedItem.h"

#include <string>

namespace seaside {

class PlayerController;

// A tool: whoever holds it can use it, and it hits only during the swing.
class HI_Tool : public HandedItem {
 public:
  std::string _tool_item_id;
  std::string _actionId;  // how its holder uses it
  Ref<PawnController> _ownerPawn;
  Ref<Object> _dectorObj;  // where it hits
  bool _isFined = false;   // its holder has paid for this use of it

  const std::string& ToolItemId() const { return _tool_item_id; }
  Ref<PawnController> OwnerPawn() const { return _ownerPawn; }
  Ref<Object> DectorObj() const { return _dectorObj; }
  bool IsInToolAction() const { return _isInToolAction; }
  void SetIsInToolAction(bool hits);

  int Power() const;
  float BaseDamage() const;
  float BlastRatio() const;  // how often a hit is a heavy one

  void OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  virtual void OnHitItem();  // a hit has landed; the next one takes another swing
  virtual void OnHitItem(Ref<Object> beHitObj) { OnHitItem(); }

  void Describe(Fields& fields) override;

 protected:
  Ref<PlayerController> OwnerPlayer() const;  // none when somebody else holds it
  static void Push(Ref<Object> thing, Vec2 way, float impulse);

 private:
  bool _isInToolAction = false;
};

}  // namespace seaside
