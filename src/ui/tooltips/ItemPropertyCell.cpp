/*
 * Shows the one sprite whose index is given, beside a number with its sign.
 */
#include "ui/tooltips/ItemPropertyCell.h"

#include "engine/base/Text.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"

namespace seaside {

REGISTER_COMPONENT(ItemPropertyCell);

// An index outside the list hides all sprites. 3 becomes "+3", while 0 stays "0".
void ItemPropertyCell::SetVal(int ptype, int addVal) {
  for (size_t i = 0; i < _property_sprite_list.size(); ++i)
    _property_sprite_list[i]->SetActive(static_cast<int>(i) == ptype);
  _txt_val->SetText(Format(addVal >= 1 ? "+{0}" : "{0}", {addVal}));
}

void ItemPropertyCell::Describe(Fields& fields) { FIELDS(_property_sprite_list, _txt_val); }

}  // namespace seaside
