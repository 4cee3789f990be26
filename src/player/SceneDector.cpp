/*
 * Keeps two lists up to date from the trigger's events and answers questions about what is inside.
 * An object that enters goes into the main list and is reported through `OnDectoredObjChanged`;
 * then the scene items on it and on its parent are told. Leaving does the same in reverse. The
 * queries filter the main list at the moment of the call and skip references that have become
 * null.
 */
#include "player/SceneDector.h"

#include "characters/PawnController.h"
#include "economy/stalls/StallItem.h"
#include "engine/base/Lists.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "world/objects/CoinItem.h"
#include "world/objects/SceneInteractItem.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(SceneDector);

void SceneDector::OnTriggerEnter(Collider&, Collider& other) { OnEnterObj(other.Host()); }
void SceneDector::OnTriggerExit(Collider&, Collider& other) { OnExitObj(other.Host()); }

// `obj` may be a part of the item.
static void TellItems(const Ref<Object>& obj, void (SceneItem::*hook)()) {
  if (const Ref<SceneItem> item = obj->Get<SceneItem>()) (*item.*hook)();
  const Ref<Object> parent = obj->Parent();
  // If the object and its parent are both items, both are told.
  if (const Ref<SceneItem> item = parent ? parent->Get<SceneItem>() : nullptr) (*item.*hook)();
}

void SceneDector::OnEnterObj(Ref<Object> obj) {
  // An object that enters again while listed isn't reported twice, but its items are told each
  // time.
  if (!CheckIsInDectected(obj)) {
    _dectectedObjList.push_back(obj);
    OnDectoredObjChanged(obj, true);
  }
  // This list takes the object at every entry, and an exit removes one place: after two entries
  // and one exit it is still listed.
  if (obj->GetBelow<StallItem>()) _dectorStallItem.push_back(obj);
  TellItems(obj, &SceneItem::OnDectorEnter);
}

void SceneDector::OnExitObj(Ref<Object> obj) {
  if (std::erase(_dectectedObjList, obj) > 0) OnDectoredObjChanged(obj, false);
  const auto stall = std::find(_dectorStallItem.begin(), _dectorStallItem.end(), obj);
  if (stall != _dectorStallItem.end()) _dectorStallItem.erase(stall);
  if (obj) TellItems(obj, &SceneItem::OnDectorExit);
}

void SceneDector::TellAgain() {
  // Goes through a copy, since a listener may change the list.
  for (const Ref<Object>& obj : std::vector(_dectectedObjList))
    if (obj) OnDectoredObjChanged(obj, true);
}

std::vector<Ref<SceneInteractItem>> SceneDector::GetSceneInteractItems() const {
  const Ref<PawnController> pawn = Host().GetAbove<PawnController>();
  std::vector<Ref<SceneInteractItem>> items;
  for (const Ref<Object>& obj : _dectectedObjList)
    if (const Ref<SceneInteractItem> item = obj ? obj->Get<SceneInteractItem>() : nullptr)
      if (item->CanInteracted(pawn)) items.push_back(item);
  return items;
}

std::vector<Ref<PawnController>> SceneDector::GetPawnControllers() const {
  std::vector<Ref<PawnController>> pawns;
  for (const Ref<Object>& obj : _dectectedObjList) {
    if (!obj) continue;
    if (const Ref<PawnController> pawn = obj->Get<PawnController>()) pawns.push_back(pawn);
    if (const Ref<PawnController> pawn = obj->GetAbove<PawnController>()) pawns.push_back(pawn);
  }
  return pawns;
}

Ref<CoinItem> SceneDector::GetCoinItem(const TBeg* bag) const {
  Ref<CoinItem> first;
  for (const Ref<Object>& obj : _dectectedObjList) {  // a coin is found by a part of it
    const Ref<Object> parent = obj ? obj->Parent() : nullptr;
    const Ref<CoinItem> coin = parent ? parent->Get<CoinItem>() : nullptr;
    // A coin that was just destroyed is still listed.
    if (!coin || !coin->BegItem() || coin->IsInDestory()) continue;
    // Without a bag the first coin will do. If coin A doesn't fit and B does, B is returned; if
    // neither fits, A is, so null means that there is no coin to take.
    if (!bag || bag->CanAddItem(coin->BegItem())) return coin;
    if (!first) first = coin;
  }
  return first;
}

bool SceneDector::CheckIsInDectected(Ref<Object> obj) const { return Contains(_dectectedObjList, obj); }

bool SceneDector::CheckHasDectedObjWithTag(std::string_view tag) const {
  return std::any_of(_dectectedObjList.begin(), _dectectedObjList.end(),
                     [tag](const Ref<Object>& obj) { return obj && obj->Tag() == tag; });
}

void SceneDector::Describe(Fields& fields) { FIELDS(_dectectedObjList); }

}  // namespace seaside
