#include "engine/ui/Groups.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType types[] = {ComponentType::Of<AlphaGroup>("AlphaGroup"), ComponentType::Of<Mask>("Mask")};
}

void AlphaGroup::Describe(Fields& fields) {
  fields("alpha", _alpha);
  fields("takesInput", _takesInput);
}

}  // namespace seaside
