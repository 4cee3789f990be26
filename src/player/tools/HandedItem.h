#pragma once
#include "characters/PawnState.h"
#include "core/CommonOption.h"
#include "core/resources/PoolInterface.h"
#include "engine/scene/Component.h"

#include <memory>
#include <vector>

namespace seaside {

class BegItem;
class PawnController;

// An object in a character's hand, created for a stack of the bag. It belongs into one of the four hand
// slots.
class HandedItem : public Component, public PoolInterface {
 public:
  enum HandItemLocation { RIGHT_HAND_, LEFT_HAND_, BODY_HAND_, FACE_HAND_ };

  HandItemLocation _handItemLocation = RIGHT_HAND_;
  Vec3 hand_local_pos;
  float hand_local_rot = 0;                       // in degrees
  SecondPawnState _pose = SecondPawnState::None;  // of the arms, while they do nothing else
  std::shared_ptr<BegItem> _begItem;  // none for objects that a scene or a goal puts into the hand

  HandItemLocation THandItemLocation() const { return _handItemLocation; }

  virtual void OnHand(Ref<Object> root, Ref<PawnController> ownerPawn);
  virtual void OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) {}
  // It is hidden, and can't be used, while its holder has no hand free, as on a swing.
  virtual void SetIsShown(bool isShown) { Host().SetActive(isShown); }
  // The options for the player while holding it.
  virtual std::vector<CommonOption> GetHandItemOptions() { return {}; }

  void InPool() override;
  void OutPool() override {}

  void Describe(Fields& fields) override;
};
std::vector<const char*> NamesOf(HandedItem::HandItemLocation);

}  // namespace seaside
