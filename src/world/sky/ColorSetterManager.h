#pragma once
#include "core/Singleton.h"

#include <vector>

namespace seaside {

class ColorSetter;

// Passes the darkness on to the colour setters of the places that are seen.
class ColorSetterManager : public SingletonManager<ColorSetterManager> {
 public:
  void OnUpdateSetters();  // others are seen, or there are new ones
  void SetColorVal(float val);

 private:
  std::vector<Ref<ColorSetter>> _colorSetters;
};

}  // namespace seaside
