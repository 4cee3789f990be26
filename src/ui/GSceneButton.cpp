#include "ui/GSceneButton.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType types[] = {ComponentType::Of<GSceneButton>("GSceneButton"),
                               ComponentType::Of<GSceneLocalInfoButton>("GSceneLocalInfoButton")};
}  // namespace

void GSceneButton::Init() {
  onClick.Clear();
  onEnter.Clear();
  onExit.Clear();
}

void GSceneLocalInfoButton::Init() { GSceneButton::Init(); }

void GSceneLocalInfoButton::Describe(Fields& fields) { fields("_mapTagId", _mapTagId); }

}  // namespace seaside
