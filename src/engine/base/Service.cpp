/*
 * Reports the use of a service without a live instance as an exception naming its type.
 */
#include "engine/base/Service.h"

#include <stdexcept>
#include <string>

namespace seaside {

void ThrowNotRunning(const std::type_info& service) {
  throw std::logic_error(std::string("the engine is not running: ") + service.name());
}

}  // namespace seaside
