/*
 * Stores which animals a home suits and shows whether the hatch of an animal house is open.
 * SetDoorIsOpen records the new state before it calls the virtual DoorOpenUpdated, because the
 * overrides read it back through DoorIsOpen. The shed plays an animation for it, while the coop
 * swaps two objects.
 */
#include "farm/animals/AnimalHouseItem.h"

#include "engine/animation/Animator.h"
#include "engine/base/Lists.h"
#include "engine/scene/Fields.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(SII_AnimalHome);
REGISTER_COMPONENT(BuildItem_Chupeng);
REGISTER_COMPONENT(BuildItem_Jishe);

bool SII_AnimalHome::CheckHasAnimalType(AnimalType type) const { return Contains(_animalTypeList, type); }

void SII_AnimalHome::Describe(Fields& fields) {
  SceneItem::Describe(fields);
  FIELDS(_animalTypeList);
}

void AnimalHouseItem::SetDoorIsOpen(bool isOpen) {
  _doorIsOpen = isOpen;
  DoorOpenUpdated();
}

void AnimalHouseItem::Describe(Fields& fields) {
  DynamicBuildingItem::Describe(fields);
  FIELDS(_rect_active_range);
}

void BuildItem_Chupeng::DoorOpenUpdated() {
  // A shed without an Animator still keeps its door state; it just shows no movement.
  if (const Ref<Animator> animator = Host().Get<Animator>())
    animator->SetTrigger(DoorIsOpen() ? "IsDoorOpen" : "IsDoorClosed");
}

void BuildItem_Jishe::DoorOpenUpdated() {
  SetShown(_obj_door_front, !DoorIsOpen());
  SetShown(_obj_door_reverse, DoorIsOpen());
}

void BuildItem_Jishe::Describe(Fields& fields) {
  AnimalHouseItem::Describe(fields);
  FIELDS(_obj_door_front, _obj_door_reverse);
}

}  // namespace seaside
