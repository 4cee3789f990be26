/*
 * Registers the component and lists its count label as a field.
 */
#include "ui/notices/RedDotCell.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"

namespace seaside {

REGISTER_COMPONENT(RedDotCell);

void RedDotCell::Describe(Fields& fields) { FIELDS(txt_count); }

}  // namespace seaside
