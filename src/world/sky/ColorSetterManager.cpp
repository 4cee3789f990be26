#include "world/sky/ColorSetterManager.h"

#include "core/ExceptionHandler.h"
#include "core/TotalGameManager.h"
#include "engine/base/Lists.h"
#include "engine/scene/World.h"
#include "world/sky/ColorSetter.h"

namespace seaside {

REGISTER_COMPONENT(ColorSetterManager);

void ColorSetterManager::OnUpdateSetters() { _colorSetters = World::instance().All<ColorSetter>(); }

void ColorSetterManager::Add(Ref<ColorSetter> setter) {
  if (!Contains(_colorSetters, setter)) _colorSetters.push_back(setter);
}

void ColorSetterManager::SetColorVal(float val) {
  try {
    for (const Ref<ColorSetter>& setter : _colorSetters)
      if (setter && setter->IsActive()) setter->UpdateColor(val);  // hidden places are lit when they are seen
  } catch (const std::exception&) {
    TotalGameManager::instance->TExceptionHandler()->UploadWarnning("ColorSetterManager . SetColorVal Crash");
  }
}

}  // namespace seaside
