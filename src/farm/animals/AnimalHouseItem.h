#pragma once
#include "farm/animals/AnimalPawn.h"
#include "world/WorldRect.h"
#include "world/buildings/DynamicBuildingItem.h"

namespace seaside {

// A nest or a box. One animal of certain kinds uses it as its own.
class SII_AnimalHome : public SceneItem {
 public:
  bool CheckHasAnimalType(AnimalType type) const;
  Ref<AnimalPawn> OwningAnimal() const { return _owningAnimal; }
  void SetOwningAnimal(Ref<AnimalPawn> animal) { _owningAnimal = animal; }
  void Describe(Fields& fields) override;

 private:
  std::vector<AnimalType> _animalTypeList;
  Ref<AnimalPawn> _owningAnimal;
};

// A house for animals, seen from outside. Its hatch is opened and closed from inside.
class AnimalHouseItem : public DynamicBuildingItem {
 public:
  bool DoorIsOpen() const { return _doorIsOpen; }
  void SetDoorIsOpen(bool isOpen);
  WorldRect ActiveRangeRect() const { return _rect_active_range.MovedBy(Host().Position()); }
  void Describe(Fields& fields) override;

 private:
  virtual void DoorOpenUpdated() {}

  bool _doorIsOpen = false;
  WorldRect _rect_active_range;
};

// A shed.
class BuildItem_Chupeng : public AnimalHouseItem {
 private:
  void DoorOpenUpdated() override;
};

// A coop.
class BuildItem_Jishe : public AnimalHouseItem {
 public:
  void Describe(Fields& fields) override;

 private:
  void DoorOpenUpdated() override;

  Ref<Object> _obj_door_front, _obj_door_reverse;  // while closed, and while open
};

}  // namespace seaside
