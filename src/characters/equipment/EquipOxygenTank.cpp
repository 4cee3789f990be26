/*
 * Loads the tank's content from its item when it is put on, and writes it back as a whole number
 * when it is taken off.
 */
#include "characters/equipment/EquipOxygenTank.h"

#include "engine/scene/Fields.h"
#include "items/bags/BegItem.h"

namespace seaside {

REGISTER_COMPONENT(EquipOxygenTank);

void EquipOxygenTank::OnEquip(Ref<Object> bone_root, std::shared_ptr<BegItem> begItem, bool rareEquip) {
  PeopleEquipment::OnEquip(bone_root, std::move(begItem), rareEquip);
  const std::shared_ptr<BegItem> item = OwnerBegItem();
  if (!item) return;
  // The maximum grows before the content is set: with the default 4800, an addition of 1200 makes
  // 6000.
  for (const std::shared_ptr<EquipAdd>& add : item->_allEquipAddList)
    if (add->_id == "equip_tank_add_oxgen") _val_oxgen.SetMaxVal(_val_oxgen.MaxVal() + add->_val);
  _val_oxgen.SetThisVal(static_cast<float>(item->_lastOxgenVal));
  NoteOxygen();
}

void EquipOxygenTank::OnUnEquip() {
  PeopleEquipment::OnUnEquip();
  // The base class lets go of the wearer but keeps the item, so it can still be written to.
  if (OwnerBegItem()) NoteOxygen();
}

void EquipOxygenTank::NoteOxygen() { OwnerBegItem()->_lastOxgenVal = _val_oxgen.ThisValInt(); }

void EquipOxygenTank::Describe(Fields& fields) {
  PeopleEquipment::Describe(fields);
  FIELDS(_val_oxgen);
}

}  // namespace seaside
