/*
 * Registers the work place and describes its id, shop name, closed-door text and open flag, but
 * not its workers.
 */
#include "economy/WorkPlace.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<WorkPlace>("WorkPlace");
}

void WorkPlace::Describe(Fields& fields) {
  fields("_work_place_id", _work_place_id);
  fields("_shopName", _shopName);
  fields("_dontOpenDesc", _dontOpenDesc);
  fields("_isOpen", _isOpen);
}

}  // namespace seaside
