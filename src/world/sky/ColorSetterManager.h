#pragma once
#include "core/Singleton.h"

namespace seaside {

// Passes the darkness on to the colour setters of the shown places.
class ColorSetterManager : public SingletonManager<ColorSetterManager> {
 public:
  void SetColorVal(float val);
};

}  // namespace seaside
