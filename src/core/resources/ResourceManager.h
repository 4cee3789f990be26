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

// Creates objects and pictures from ids. Objects with a PoolInterface go into a pool when they are returned,
// and are used again.
class ResourceManager {
 public:
  static constexpr size_t kPoolMaxNumber = 300;  // for each id

  // Objects in the pool lie below `poolRoot`.
  void Init(Ref<Object> poolRoot) { _root = poolRoot; }
  void SetSustainedResIdList(std::vector<std::string> ids) { _sustainedResIdList = std::move(ids); }
  void PreLoadSustainedRes();

  // Returns an object of the template `id`, below the parent or at the top of the scene, or none if the id is
  // unknown. An object from the pool stays below the pool's root if `parent` is none.
  Ref<Object> InstanceObj(std::string_view templateId, Ref<Object> parent = nullptr, bool canUsePool = true);
  Ref<Object> InstaniteNewObj(std::string_view id, Ref<Object> parent = nullptr);
  // Puts the object into the pool if possible, else destroys it. Ignores objects without a ResourceTag.
  void DestoryInstanceObj(Ref<Object> object, bool canPool = true);
  void DestoryInstanceObj(Ref<Component> component, bool canPool = true);

  // Returns the object that was put into the pool first. It stays in the pool.
  Ref<ResourceTag> GetFromPool(std::string_view id);
  void OutPool(Ref<ResourceTag> tag, Ref<Object> parent = nullptr);
  bool InPool(Ref<ResourceTag> tag);

  // An unknown id gives "texture_not_found".
  const Picture* GetSprite(std::string_view address);
  const Picture* GetGUISprite(std::string_view address) { return GetSprite(address); }
  const Picture* GetGUIItemSprite(std::string_view address) { return GetSprite(address); }

  void CheckAndReleaseHandles();  // unloads templates of which no object is left
  void ReleaseAll();              // call it at the end of a game
  void ClearPool();

 private:
  void Load(const std::string& id);
  static void Release(const std::string& id);
  bool IsInUse(const std::string& id);

  std::vector<std::string> _resHandleDict;  // the loaded templates
  // Every object created here, by id, including those in the pool.
  OrderedMap<std::string, std::vector<Ref<Object>>> _allItem_dict;
  OrderedMap<std::string, std::deque<Ref<ResourceTag>>> _obj_pool;  // oldest first
  std::vector<std::string> _sustainedResIdList;
  Ref<Object> _root;
};

}  // namespace seaside
