/*
 * Names the component type of MainScreenPeopleInteractPanel for the engine.
 */
#include "ui/panels/MainScreenPeopleInteractPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<MainScreenPeopleInteractPanel>("MainScreenPeopleInteractPanel");
}

}  // namespace seaside
