#pragma once
#include "core/Singleton.h"

#include <vector>

namespace seaside {

class ColorSetter;

// Passes the darkness on to the colour setters of the shown places.
class ColorSetterManager : public SingletonManager<ColorSetterManager> {
 public:
  void OnUpdateSetters();  // call it when other setters became active, or new ones exist
  void SetColorVal(float val);

 private:
  std::vector<Ref<ColorSetter>> _colorSetters;
};

}  // namespace seaside
