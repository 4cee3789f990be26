/*
 * Hands one darkness value to each active ColorSetter, in the order in which they became active.
 */
#include "world/sky/ColorSetterManager.h"

#include "core/ExceptionHandler.h"
#include "core/TotalGameManager.h"
#include "world/sky/ColorSetter.h"

namespace seaside {

REGISTER_COMPONENT(ColorSetterManager);

void ColorSetterManager::SetColorVal(float val) {
  // An exception ends the loop for this value, is reported and goes no further up.
  try {
    for (const Ref<ColorSetter>& setter : ColorSetter::Active())  // hidden places are lit when they are seen
      if (setter) setter->UpdateColor(val);
  } catch (const std::exception&) {
    TotalGameManager::instance->TExceptionHandler()->UploadWarnning("ColorSetterManager . SetColorVal Crash");
  }
}

}  // namespace seaside
