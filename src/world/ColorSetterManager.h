#pragma once
#include "core/Singleton.h"

namespace seaside {

// Colours that change with the light.
class ColorSetterManager : public SingletonManager<ColorSetterManager> {
 public:
  void OnUpdateSetters() {}
};

}  // namespace seaside
