#pragma once
#include "core/CommonOption.h"
#include "core/resources/PoolInterface.h"
#include "engine/scene/Component.h"

#include <memory>
#include <vector>

namespace seaside {

class BegItem;
class PawnController;

// What a character holds: an object made for a stack of its bag, at home in one of its four hand slots.
class HandedItem : public Component, public PoolInterface {
 public:
  enum HandItemLocation { RIGHT_HAND_, LEFT_HAND_, BODY_HAND_, FACE_HAND_ };

  HandItemLocation _handItemLocation = RIGHT_HAND_;
  Vec3 hand_local_pos;
  float hand_local_rot = 0;           // degrees
  std::shared_ptr<BegItem> _begItem;  // none for what a scene or a goal puts into a hand

  HandItemLocation THandItemLocation() const { return _handItemLocation; }

  virtual void OnHand(Ref<Object> root, Ref<PawnController> ownerPawn);
  virtual void OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) {}
  // What the player may do with it while holding it.
  virtual std::vector<CommonOption> GetHandItemOptions() { return {}; }

  void InPool() override;
  void OutPool() override {}

  void Describe(Fields& fields) override;
};
std::vector<const char*> NamesOf(HandedItem::HandItemLocation);

}  // namespace seaside
