#pragma once
#include "core/ResourceTag.h"
#include "engine/base/OrderedMap.h"

#include <deque>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

struct Picture;

// Turns ids into live objects and pictures, and keeps what is used again and again.
class ResourceManager {
 public:
  static constexpr size_t kPoolMaxNumber = 300;  // parked objects of one id

  void Init(Ref<Object> poolRoot) { _root = poolRoot; }
  void SetSustainedResIdList(std::vector<std::string> ids) { _sustainedResIdList = std::move(ids); }
  void PreLoadSustainedRes();

  // An object of that template below the parent, or at the top of the scene: a parked one if there is one and
  // that is allowed. None for an unknown id.
  Ref<Object> InstanceObj(std::string_view id, Ref<Object> parent = nullptr, bool canUsePool = true);
  Ref<Object> InstaniteNewObj(std::string_view id, Ref<Object> parent = nullptr);
  // Parks it if possible, else destroys it. What carries no resource tag is left alone.
  void DestoryInstanceObj(Ref<Object> object, bool canPool = true);
  void DestoryInstanceObj(Ref<Component> component, bool canPool = true);
  void DestoryInstanceObj(Ref<ResourceTag> tag, bool canPool = true);

  Ref<ResourceTag> GetFromPool(std::string_view id) const;  // the one parked first; it stays there
  void OutPool(Ref<ResourceTag> tag, Ref<Object> parent = nullptr);
  bool InPool(Ref<ResourceTag> tag);

  // An unknown one shows as "texture_not_found".
  const Picture* GetSprite(std::string_view address);
  const Picture* GetGUISprite(std::string_view address) { return GetSprite(address); }
  const Picture* GetGUIItemSprite(std::string_view address) { return GetSprite(address); }

  void CheckAndReleaseHandles();  // lets go of templates that nothing is left of
  void ReleaseAll();              // at the end of a game
  void ClearPool();

 private:
  size_t CountOf(const std::string& id) const;
  void Release(const std::string& id);

  OrderedMap<std::string, std::deque<Ref<ResourceTag>>> _obj_pool;
  OrderedMap<std::string, std::vector<Ref<Object>>> _allItem_dict;
  std::vector<std::string> _resHandles;  // templates in use, by id
  std::vector<std::string> _sustainedResIdList;
  OrderedMap<std::string, const Picture*> _spriteDict;
  Ref<Object> _root;
};

}  // namespace seaside
