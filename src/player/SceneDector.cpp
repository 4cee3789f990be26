#include "player/SceneDector.h"

#include "characters/PawnController.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "world/SceneInteractItem.h"

#include <algorithm>

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<SceneDector>("SceneDector");
}

void SceneDector::OnTriggerEnter(Collider&, Collider& other) { OnEnterObj(other.Host()); }
void SceneDector::OnTriggerExit(Collider&, Collider& other) { OnExitObj(other.Host()); }

// What is noticed may be a part of the thing.
static void TellItems(const Ref<Object>& obj, void (SceneItem::*hook)()) {
  if (const Ref<SceneItem> item = obj->Get<SceneItem>()) (*item.*hook)();
  const Ref<Object> parent = obj->Parent();
  if (const Ref<SceneItem> item = parent ? parent->Get<SceneItem>() : nullptr) (*item.*hook)();
}

void SceneDector::OnEnterObj(Ref<Object> obj) {
  if (!CheckIsInDectected(obj)) {
    _dectectedObjList.push_back(obj);
    OnDectoredObjChanged(obj, true);
  }
  TellItems(obj, &SceneItem::OnDectorEnter);
}

void SceneDector::OnExitObj(Ref<Object> obj) {
  if (std::erase(_dectectedObjList, obj) > 0) OnDectoredObjChanged(obj, false);
  TellItems(obj, &SceneItem::OnDectorExit);
}

std::vector<Ref<SceneInteractItem>> SceneDector::GetSceneInteractItems() const {
  const Ref<PawnController> pawn = Host().GetAbove<PawnController>();
  std::vector<Ref<SceneInteractItem>> items;
  for (const Ref<Object>& obj : _dectectedObjList)
    if (const Ref<SceneInteractItem> item = obj ? obj->Get<SceneInteractItem>() : nullptr)
      if (item->CanInteracted(pawn)) items.push_back(item);
  return items;
}

bool SceneDector::CheckIsInDectected(Ref<Object> obj) const {
  return std::find(_dectectedObjList.begin(), _dectectedObjList.end(), obj) != _dectectedObjList.end();
}

bool SceneDector::CheckHasDectedObjWithTag(std::string_view tag) const {
  return std::any_of(_dectectedObjList.begin(), _dectectedObjList.end(),
                     [tag](const Ref<Object>& obj) { return obj && obj->Tag() == tag; });
}

void SceneDector::Describe(Fields& fields) { fields("_dectectedObjList", _dectectedObjList); }

}  // namespace seaside
