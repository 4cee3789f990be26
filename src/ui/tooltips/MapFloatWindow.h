#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>

namespace seaside {

// Shows one region of the map.
class MapFloatWindow : public Component {
 public:
  void UpdateRegion(std::string_view regionId);

  void Describe(Fields& fields) override;

 private:
  OrderedMap<std::string, Ref<Object>> _regionDict;
};

}  // namespace seaside
