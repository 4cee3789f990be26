#include "engine/scene/World.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace seaside {

namespace {
constexpr std::string_view kKeptScene = "kept";
}

World::World() {
  _kept = AddScene(std::string(kKeptScene));
  _kept->SetActive(true);
  OpenScene(AddScene("world"));
}

World::~World() {
  while (!_scenes.empty()) {
    Object* scene = _scenes.back();
    _scenes.pop_back();
    scene->DestroyNow();
  }
  EndFrame();
}

// Objects

Ref<Object> World::CreateInactive(std::string name, Ref<Object> parent) {
  Object* object = new Object(std::move(name));
  object->_isActiveSelf = false;
  Object* above = parent ? parent.Get() : &*_active;
  above->Insert(object, above->_children.size());
  return object;
}

Ref<Object> World::Create(std::string name, Ref<Object> parent) {
  const Ref<Object> object = CreateInactive(std::move(name), parent);
  object->SetActive(true);
  return object;
}

Ref<Object> World::Find(std::string_view path, Inactive inactive) const {
  const std::string_view first = path.substr(0, path.find('/'));
  const std::string_view rest = first.size() == path.size() ? "" : path.substr(first.size() + 1);
  Ref<Object> fallback;
  const auto search = [&](auto& self, Object& object) -> Ref<Object> {
    if (inactive == Inactive::Skip && !object._isActive) return nullptr;
    if (object._name == first) {
      const Ref<Object> found = rest.empty() ? Ref<Object>(object) : object.Child(rest);
      if (found && found->IsActive()) return found;
      if (found && !fallback) fallback = found;
    }
    for (Object* child : object._children)
      if (Ref<Object> found = self(self, *child)) return found;
    return nullptr;
  };
  for (Object* scene : _scenes)
    if (Ref<Object> found = search(search, *scene)) return found;
  return inactive == Inactive::Include ? fallback : nullptr;
}

// Scenes

Ref<Object> World::AddScene(std::string name) {
  Object* scene = new Object(std::move(name));
  scene->_isScene = true;
  scene->_isActiveSelf = false;
  _scenes.push_back(scene);
  return scene;
}

void World::OpenScene(Ref<Object> scene) {
  const std::vector<Object*> others = _scenes;
  _active = scene;
  for (Object* other : others)
    if (other != scene.Get() && other != _kept.Get()) {
      std::erase(_scenes, other);
      other->DestroyNow();
    }
  scene->SetActive(true);
}

void World::KeepAcrossScenes(Object& object) { object.SetParent(_kept, Keep::World); }

// The life of a component

void World::Wake(Component& component) {
  if (component._isWoken || component._isEnding || !component._host->_isActive) return;
  component._isWoken = true;
  Guarded([&] { component.OnWake(); }, [&] { return component.Path(); });
}

void World::Update(Component& component) {
  const bool runs = component._isWoken && component._isEnabled && !component._isEnding && component._host->_isActive;
  if (runs == component._isRunning) return;
  component._isRunning = runs;
  if (runs) {
    if (!component._isStarted) _toStart.push_back(&component);
    Join(component);
  } else {
    Leave(component);
  }
  Guarded([&] { runs ? component.OnEnable() : component.OnDisable(); }, [&] { return component.Path(); });
}

void World::End(Component& component) {
  if (component._isEnding) return;
  if (component._isWoken) Guarded([&] { component.OnDestroy(); }, [&] { return component.Path(); });
  component._isEnding = true;
  component.EndLife();
}

void World::Join(Component& component) {
  for (int phase = 0; phase < Component::PhaseCount; ++phase)
    if (component._hasPhase[phase]) _phases[phase].joining.push_back(&component);
}

void World::Leave(Component& component) {
  for (int phase = 0; phase < Component::PhaseCount; ++phase) {
    if (!component._hasPhase[phase]) continue;
    PhaseList& list = _phases[phase];
    if (uint32_t& slot = component._phaseSlot[phase]; slot != 0) {
      list.running[slot - 1] = nullptr;
      list.hasGaps = true;
      slot = 0;
    } else {
      std::erase(list.joining, &component);
    }
  }
}

void World::Tidy(PhaseList& list, Component::Phase phase) {
  if (!list.hasGaps && list.joining.empty()) return;
  std::erase(list.running, nullptr);
  list.running.insert(list.running.end(), list.joining.begin(), list.joining.end());
  list.joining.clear();
  list.hasGaps = false;
  std::stable_sort(list.running.begin(), list.running.end(),
                   [](const Component* a, const Component* b) { return a->_order < b->_order; });
  for (size_t i = 0; i < list.running.size(); ++i) list.running[i]->_phaseSlot[phase] = static_cast<uint32_t>(i + 1);
}

void World::StartWaiting() {
  while (!_toStart.empty()) {  // a start may make more that must start
    std::vector<Ref<Component>> batch;
    batch.swap(_toStart);
    std::erase_if(batch, [](const Ref<Component>& component) { return !component; });
    std::stable_sort(batch.begin(), batch.end(),
                     [](const Ref<Component>& a, const Ref<Component>& b) { return a->_order < b->_order; });
    for (const Ref<Component>& ref : batch) {
      Component* component = ref.Get();
      if (!component || !component->_isRunning || component->_isStarted) continue;
      component->_isStarted = true;
      Guarded([&] { component->OnStart(); }, [&] { return component->Path(); });
    }
  }
}

void World::Run(Component::Phase phase) {
  StartWaiting();
  PhaseList& list = _phases[phase];
  Tidy(list, phase);
  for (size_t i = 0; i < list.running.size(); ++i) {
    Component* component = list.running[i];
    if (!component) continue;
    Guarded(
        [&] {
          switch (phase) {
            case Component::FixedStep: return component->OnFixedStep();
            case Component::Frame: return component->OnFrame();
            default: return component->OnLateFrame();
          }
        },
        [&] { return component->Path(); });
  }
}

void World::EndFrame() {
  while (!_endingObjects.empty() || !_endingComponents.empty()) {
    std::vector<Ref<Object>> objects;
    std::vector<Ref<Component>> components;
    objects.swap(_endingObjects);
    components.swap(_endingComponents);
    for (const Ref<Component>& ref : components) {
      Component* component = ref.Get();
      if (!component) continue;
      component->_isEnabled = false;
      Update(*component);
      End(*component);
      std::erase(component->_host->_components, component);
      _deadComponents.push_back(component);
    }
    for (const Ref<Object>& object : objects)
      if (object) object->DestroyNow();
  }
  for (Component* component : _deadComponents) delete component;
  for (Object* object : _deadObjects) delete object;
  _deadComponents.clear();
  _deadObjects.clear();
}

}  // namespace seaside
