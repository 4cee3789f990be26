/*
 * Sets up a generated home behind an existing front door. Init gives the scene, its door and its
 * house state ids made from one running number, and links both doors to each other.
 */
#include "world/buildings/VritualHouse.h"

#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "homes/HouseState.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"

namespace seaside {

REGISTER_COMPONENT(VritualHouse);

void VritualHouse::Init(std::string_view toEntranceId) {
  // The first home after RunOnStart becomes virtual_house_1 with the door
  // entrance_virtual_house_1.
  _house_id = "virtual_house_" + std::to_string(++UUID);
  _this_entrance_id = "entrance_" + _house_id;
  _to_entrance_id = toEntranceId;
  const Ref<BaseScene> scene = Host().Get<BaseScene>();
  const Ref<SceneEntrance> door = Host().GetBelow<SceneEntrance>();
  const Ref<SceneEntrance> frontDoor = BaseSceneManager::instance->GetSceneEntrance(toEntranceId);
  door->SetEntranceId(_this_entrance_id);
  door->SetToEntranceId(_to_entrance_id);
  door->_scene = scene;
  // Without a front door the home is still set up, but nothing is made to lead into it.
  if (frontDoor)
    frontDoor->SetToEntranceId(_this_entrance_id);
  else
    Log::Warning("no front door is called " + _to_entrance_id);
  scene->SetSceneId(_house_id);
  scene->SetSceneName(_house_id);
  if (const Ref<HouseState> house = Host().Get<HouseState>()) house->_house_id = _house_id;
  // Runs last, when the scene and its door already have their ids.
  scene->Init();
}

void VritualHouse::Describe(Fields& fields) {
  fields.Read("_to_entrance_id", [this] { return _to_entrance_id; });
}

}  // namespace seaside
