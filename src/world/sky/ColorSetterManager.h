#pragma once
#include "core/Singleton.h"

#include <vector>

namespace seaside {

class ColorSetter;

// Passes the darkness on to the colour setters of the shown places.
class ColorSetterManager : public SingletonManager<ColorSetterManager> {
 public:
  void OnUpdateSetters();  // collects them all anew
  void Add(Ref<ColorSetter> setter);
  void SetColorVal(float val);

 private:
  std::vector<Ref<ColorSetter>> _colorSetters;
};

}  // namespace seaside
