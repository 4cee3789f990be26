/*
 * Hands out objects by template id and takes them back, with a stack of parked ones for each id
 * below an inactive root. Take reuses the object parked last, or creates one when the stack is
 * empty.
 */
#include "engine/assets/Pool.h"

#include "engine/assets/Templates.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"

namespace seaside {

Pool::Pool(std::string name) : _root(World::instance().CreateInactive(std::move(name))) {
  World::instance().KeepAcrossScenes(*_root);
}

Pool::~Pool() {
  if (_root) _root->DestroyNow();
}

Ref<Object> Pool::Take(std::string_view id, Ref<Object> parent, const std::function<void(Object&)>& prepare) {
  std::vector<Ref<Object>>& parked = _parked[std::string(id)];
  while (!parked.empty()) {
    const Ref<Object> object = parked.back();
    parked.pop_back();
    // Skips parked objects that something else has destroyed in the meantime.
    if (!object) continue;
    Templates::instance().Reset(*object, id);
    if (prepare) Guarded([&] { prepare(*object); }, [&] { return object->Path(); });
    // Leaves the inactive root as the last step, so that the object is reset and prepared before
    // it can wake.
    object->SetParent(parent, Keep::Local);
    return object;
  }
  return Templates::instance().Create(id, parent, prepare);
}

void Pool::Give(Object& object) {
  std::vector<Ref<Object>>& parked = _parked[object.TemplateId()];
  if (object.Parent() == _root) return;  // given twice
  if (object.TemplateId().empty() || parked.size() >= kMostParked || !_root) return object.Destroy();
  object.SetParent(_root, Keep::Local);
  parked.push_back(object);
}

void Pool::Clear() {
  for (auto& [id, parked] : _parked)
    for (const Ref<Object>& object : parked)
      if (object) object->Destroy();
  _parked.clear();
}

}  // namespace seaside
