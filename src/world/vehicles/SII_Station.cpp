#include "world/vehicles/SII_Station.h"

namespace seaside {

REGISTER_COMPONENT(SII_Station);

}  // namespace seaside
