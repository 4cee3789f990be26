#include "world/BaseScene.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<BaseScene>("BaseScene");
}

void BaseScene::Describe(Fields& fields) { fields("scene_id", scene_id); }

}  // namespace seaside
