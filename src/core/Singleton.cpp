/*
 * Throws a runtime_error that names the object and the component type already holding the single
 * instance.
 */
#include "core/Singleton.h"

#include "engine/base/Text.h"

namespace seaside {

void ThrowSecondInstance(const Component& first) {
  throw std::runtime_error(Format("An instance already exists : {0}",
                                  {first.Host().Name() + " (" + ComponentType::NameOf(first) + ")"}));
}

}  // namespace seaside
