#pragma once
#include "characters/equipment/PeopleEquipment.h"
#include "characters/state/ManProperty.h"

namespace seaside {

// An oxygen tank. Under water its wearer uses it up before the own breath. The item stores what is left.
class EquipOxygenTank : public PeopleEquipment {
 public:
  ManProperty _val_oxgen{0, 4800, 4800};

  void OnEquip(Ref<Object> bone_root, std::shared_ptr<BegItem> begItem, bool rareEquip) override;
  void OnUnEquip() override;
  void Describe(Fields& fields) override;

 private:
  void NoteOxygen();
};

}  // namespace seaside
