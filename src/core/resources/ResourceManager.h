#pragma once
#include "core/resources/ResourceTag.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Object.h"

#include <deque>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

struct Picture;

// Turns ids into live objects and pictures. Objects with a PoolInterface are parked when they are handed
// back, and handed out again looking like new ones.
class ResourceManager {
 public:
  static constexpr size_t kPoolMaxNumber = 300;  // parked objects of one id

  // Parked objects lie below the root.
  void Init(Ref<Object> poolRoot) { _root = poolRoot; }
  void SetSustainedResIdList(std::vector<std::string> ids) { _sustainedResIdList = std::move(ids); }
  void PreLoadSustainedRes();

  // An object of that template, below the parent or at the top of the scene; none for an unknown id. A parked
  // one without a new parent stays below the pool's root.
  Ref<Object> InstanceObj(std::string_view id, Ref<Object> parent = nullptr, bool canUsePool = true);
  Ref<Object> InstaniteNewObj(std::string_view id, Ref<Object> parent = nullptr);
  // Parks it if possible, else destroys it. What carries no resource tag is left alone.
  void DestoryInstanceObj(Ref<Object> object, bool canPool = true);
  void DestoryInstanceObj(Ref<Component> component, bool canPool = true);

  // The one that was parked first; it stays there.
  Ref<ResourceTag> GetFromPool(std::string_view id);
  void OutPool(Ref<ResourceTag> tag, Ref<Object> parent = nullptr);
  bool InPool(Ref<ResourceTag> tag);

  // An unknown one shows as "texture_not_found".
  const Picture* GetSprite(std::string_view address);
  const Picture* GetGUISprite(std::string_view address) { return GetSprite(address); }
  const Picture* GetGUIItemSprite(std::string_view address) { return GetSprite(address); }

  void CheckAndReleaseHandles();  // lets go of templates of which nothing is left
  void ReleaseAll();              // at the end of a game
  void ClearPool();

 private:
  void Load(const std::string& id);
  static void Release(const std::string& id);
  bool IsInUse(const std::string& id);

  std::vector<std::string> _resHandleDict;                          // the loaded templates
  OrderedMap<std::string, std::vector<Ref<Object>>> _allItem_dict;  // made here, by id; parked ones too
  OrderedMap<std::string, std::deque<Ref<ResourceTag>>> _obj_pool;  // the oldest first
  std::vector<std::string> _sustainedResIdList;
  Ref<Object> _root;
};

}  // namespace seaside
