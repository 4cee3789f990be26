#include "engine/ui/Groups.h"

#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(AlphaGroup);
REGISTER_COMPONENT(Mask);

void AlphaGroup::Describe(Fields& fields) {
  fields("alpha", _alpha);
  fields("fadesChildren", _fadesChildren);
  fields("takesInput", _takesInput);
}

}  // namespace seaside
