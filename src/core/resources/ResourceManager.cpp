/*
 * Creates objects from templates and uses them again. InstanceObj takes the oldest parked object
 * of an id or else builds a new one, and DestoryInstanceObj parks the object or destroys it. The
 * loaded ids, the created objects and the pool are linked by the id in the object's ResourceTag,
 * so that id must not change while the object lives. When an id has no objects left, it leaves the
 * loaded list unless it is sustained.
 */
#include "core/resources/ResourceManager.h"

#include "core/resources/PoolInterface.h"
#include "engine/assets/Templates.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/draw/Picture.h"

#include <algorithm>

namespace seaside {

void ResourceManager::Load(const std::string& id) {
  if (Contains(_resHandleDict, id)) return;
  _resHandleDict.push_back(id);
  Log::Info("RESOUCE_MANAGER: LOAD : " + id);
}

void ResourceManager::Release(const std::string& id) {
  Log::Info("RESOUCE_MANAGER: BEGIN RELEASE : " + id);
  Log::Info("RESOUCE_MANAGER: RELEASE : " + id);
}

void ResourceManager::PreLoadSustainedRes() {
  for (const std::string& id : _sustainedResIdList) {
    if (Templates::instance().Has(id))
      Load(id);
    else
      Log::Warning("no template to keep ready: " + id);
  }
}

Ref<Object> ResourceManager::InstanceObj(std::string_view templateId, Ref<Object> parent, bool canUsePool) {
  if (const Ref<ResourceTag> parked = canUsePool ? GetFromPool(templateId) : nullptr) {
    OutPool(parked, parent);
    return parked->Host();
  }
  return InstaniteNewObj(templateId, parent);
}

Ref<Object> ResourceManager::InstaniteNewObj(std::string_view id, Ref<Object> parent) {
  const std::string key(id);
  if (Templates::instance().Has(id)) Load(key);
  const Ref<Object> object = Templates::instance().Create(id, parent, [&](Object& made) {
    const Ref<ResourceTag> tag = made.Get<ResourceTag>();
    if (tag && tag->RES_ID.empty()) tag->RES_ID = key;
  });
  if (object) _allItem_dict[key].push_back(object);
  return object;
}

void ResourceManager::DestoryInstanceObj(Ref<Component> component, bool canPool) {
  if (component) DestoryInstanceObj(component->Host(), canPool);
}

void ResourceManager::DestoryInstanceObj(Ref<Object> object, bool canPool) {
  const Ref<ResourceTag> tag = object ? object->Get<ResourceTag>() : nullptr;
  // If InPool refuses, because the pool is full or the object has no PoolInterface, the object is
  // destroyed below.
  if (!tag || (canPool && InPool(tag))) return;
  // Copied, because the tag goes with the object, and the id is needed after that.
  const std::string id = tag->RES_ID;
  if (auto* items = _allItem_dict.Find(id)) std::erase(*items, object);
  object->Destroy();
  if (!IsInUse(id)) CheckAndReleaseHandles();
}

Ref<ResourceTag> ResourceManager::GetFromPool(std::string_view id) {
  // Parked objects may have been destroyed elsewhere. Such entries are dropped from the front
  // until a live one is found.
  auto* parked = _obj_pool.Find(id);
  while (parked && !parked->empty() && !parked->front()) parked->pop_front();
  return parked && !parked->empty() ? parked->front() : nullptr;
}

void ResourceManager::OutPool(Ref<ResourceTag> tag, Ref<Object> parent) {
  const std::string id = tag->RES_ID;
  auto* parked = _obj_pool.Find(id);
  if (!parked) return Log::Error("GG Resource Error : not has pool : " + id);
  const auto place = std::find(parked->begin(), parked->end(), tag);
  if (place == parked->end())
    return Log::Error("GG Resource Error : pool dont has obj : " + id + " " + tag->Host().Path());
  // Taken out before the reset and the hook, so that code called from there can't be given the
  // same object.
  parked->erase(place);
  Object& object = tag->Host();
  if (parent) object.SetParent(parent, Keep::Local);
  Templates::instance().Reset(object, id);
  // Written back from the copy, so the id survives even if the reset changes the tag's fields.
  tag->RES_ID = id;
  // The interface is there, because InPool parks only objects that have one.
  object.Get<PoolInterface>()->OutPool();
}

bool ResourceManager::InPool(Ref<ResourceTag> tag) {
  const Ref<PoolInterface> hooks = tag ? tag->Host().Get<PoolInterface>() : nullptr;
  if (!hooks) return false;
  auto& parked = _obj_pool[tag->RES_ID];
  if (Contains(parked, tag)) return true;  // it is already in the pool
  // With 300 objects parked, the next one is refused, and DestoryInstanceObj destroys it.
  if (parked.size() >= kPoolMaxNumber) return false;
  // The hook runs first, while the object still has its old parent, position and active state.
  hooks->InPool();
  tag->Host().SetParent(_root);
  tag->Host().SetLocalPosition({});
  tag->Host().SetActive(false);
  _obj_pool[tag->RES_ID].push_back(tag);  // looked up again, because the hooks may have added others
  return true;
}

const Picture* ResourceManager::GetSprite(std::string_view address) {
  // Never null, because Get returns a reference.
  return &Pictures::instance().Get(address);
}

bool ResourceManager::IsInUse(const std::string& id) {
  if (GetFromPool(id)) return true;
  // One live object at the end proves the use, so empty references before it can stay.
  auto* items = _allItem_dict.Find(id);
  while (items && !items->empty() && !items->back()) items->pop_back();  // destroyed with their scene
  return items && !items->empty();
}

void ResourceManager::CheckAndReleaseHandles() {
  std::erase_if(_resHandleDict, [this](const std::string& id) {
    // IsInUse trims the pool and the object lists, but not _resHandleDict, which is being filtered
    // here.
    if (Contains(_sustainedResIdList, id) || IsInUse(id)) return false;
    Release(id);
    return true;
  });
}

void ResourceManager::ReleaseAll() {
  // Parked objects are in _allItem_dict, too, so the loop below must skip those that are already
  // destroyed.
  ClearPool();
  for (const auto& [id, items] : _allItem_dict)
    for (const Ref<Object>& object : items)
      if (object) object->Destroy();
  _allItem_dict.Clear();
  for (const std::string& id : _resHandleDict) Release(id);
  _resHandleDict.clear();
}

void ResourceManager::ClearPool() {
  for (const auto& [id, parked] : _obj_pool)
    for (const Ref<ResourceTag>& tag : parked)
      if (tag) tag->Host().Destroy();
  _obj_pool.Clear();
}

}  // namespace seaside
