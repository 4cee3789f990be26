/*
 * Registers the cell under the name "RedDotCell" and exposes its txt_count as a field.
 */
#include "ui/RedDotCell.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<RedDotCell>("RedDotCell");
}

void RedDotCell::Describe(Fields& fields) { fields("txt_count", txt_count); }

}  // namespace seaside
