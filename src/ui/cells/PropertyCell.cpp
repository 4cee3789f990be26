/*
 * Draws a character value as a filled bar and as "present/maximum".
 */
#include "ui/cells/PropertyCell.h"

#include "characters/state/ManProperty.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"
#include "ui/cells/CellParts.h"

namespace seaside {

REGISTER_COMPONENT(PropertyCell);

void PropertyCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(img_val, txt_val);
}

void PropertyCell::SetTProperty(const ManProperty* property) {
  const float max = property ? property->MaxVal() : 0;
  // A null property leaves max at 0, so this test guards both the pointer and the division. 30 of
  // 120 fills 0.25.
  if (img_val) img_val->SetFillAmount(max > 0 ? property->ThisVal() / max : 0);
  SetText(txt_val,
          Format("{0}/{1}", {property ? property->ThisValInt() : 0, property ? property->MaxValInt() : 0}));
}

}  // namespace seaside
