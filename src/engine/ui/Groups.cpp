/*
 * Registers the fading and masking components, and lets callers such as Button fade an object
 * without checking first whether it has an AlphaGroup.
 */
#include "engine/ui/Groups.h"

#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(AlphaGroup);
REGISTER_COMPONENT(Mask);

Ref<AlphaGroup> AlphaGroup::Of(Object& object) {
  const Ref<AlphaGroup> group = object.Get<AlphaGroup>();
  return group ? group : object.Add<AlphaGroup>();
}

void AlphaGroup::Describe(Fields& fields) {
  fields("alpha", _alpha);
  fields("fadesChildren", _fadesChildren);
  fields("takesInput", _takesInput);
}

}  // namespace seaside
