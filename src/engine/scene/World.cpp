/*
 * Holds the scenes and drives the life of the components in them. Wake runs once a component's
 * object is active, Update then enters it in the lists of its phases or takes it out, and Run
 * calls the hooks of one phase, after StartWaiting has started what is new. One scene is kept
 * throughout, while OpenScene replaces the other. Whatever is destroyed is only collected at first
 * and deleted in EndFrame, so that raw pointers to it stay valid while hooks run.
 */
#include "engine/scene/World.h"

#include "engine/base/Log.h"

#include <algorithm>

namespace seaside {

namespace {
constexpr std::string_view kKeptScene = "kept";
}

World::World() {
  _kept = AddScene(std::string(kKeptScene));
  OpenScene(_kept);
  OpenScene(AddScene("world"));
}

World::~World() {
  for (const Ref<Object>& scene : _waitingScenes)
    if (scene) scene->DestroyNow();
  while (!_scenes.empty()) {
    _scenes.back()->DestroyNow();
    _scenes.pop_back();
  }
  EndFrame();
}

// Objects

Ref<Object> World::CreateInactive(std::string name, Ref<Object> parent) {
  Object* object = new Object(std::move(name));
  // With the switch off, components can be added and set up before SetActive(true) runs their
  // first hooks.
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

// Starts from the objects that bear the first name of the path, wherever they are, and looks up
// the rest below each. An active match beats an inactive one; among equals within one scene, the
// first in hierarchy order wins.
Ref<Object> World::Find(std::string_view path, Inactive inactive) const {
  const std::string_view first = path.substr(0, path.find('/'));
  const std::string_view rest = first.size() == path.size() ? "" : path.substr(first.size() + 1);
  const auto isInOpenScene = [this](const Object* object) {
    while (object->_parent) object = object->_parent;
    return std::find(_scenes.begin(), _scenes.end(), object) != _scenes.end();
  };
  Object* best = nullptr;
  for (Object* object = Object::NewestNamed(first); object; object = object->_older) {
    Object* found = rest.empty() ? object : object->Child(rest).Get();
    // Destroyed objects stay in the name chain until they are deleted.
    if (!found || found->_isEnding) continue;
    if (!found->_isActive &&
        (inactive == Inactive::Skip || (best && best->_isActive) || !isInOpenScene(found)))
      continue;
    if (!best || found->_isActive != best->_isActive || found->IsBefore(*best)) best = found;
  }
  return best;
}

// Scenes

Ref<Object> World::AddScene(std::string name) {
  Object* scene = new Object(name);
  scene->_isScene = true;
  // Off until OpenScene, so that a scene can be filled without waking anything.
  scene->_isActiveSelf = false;
  _waitingScenes.push_back(scene);
  return scene;
}

void World::OpenScene(Ref<Object> scene) {
  if (scene == _active) return;
  std::erase(_waitingScenes, scene);
  if (_active && _active != _kept) {
    Object* old = _active.Get();
    old->DestroyNow();  // still active, so that objects made by its hooks are destroyed with it
    std::erase(_scenes, old);
  }
  _scenes.push_back(scene.Get());
  // Set before the hooks run, so that objects they create without a parent land in the new scene.
  _active = scene;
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
  const bool runs =
      component._isWoken && component._isEnabled && !component._isEnding && component._host->_isActive;
  if (runs == component._isRunning) return;
  // The state and the lists change before the hook runs, so that an OnEnable that disables its own
  // component finds it fully joined and can take it out again.
  component._isRunning = runs;
  if (runs) {
    if (!component._isStarted) _toStart.push_back(&component);
    Join(component);
  } else {
    Leave(component);
  }
  Guarded(
      [&] {
        if (runs)
          component.OnEnable();
        else
          component.OnDisable();
      },
      [&] { return component.Path(); });
}

void World::End(Component& component) {
  if (component._isEnding) return;
  component._isEnding = true;
  Update(component);  // OnDisable may have enabled it again
  if (component._isWoken) Guarded([&] { component.OnDestroy(); }, [&] { return component.Path(); });
  component.EndLife();
}

void World::Join(Component& component) {
  for (int phase = 0; phase < Component::PhaseCount; ++phase) {
    if (!component._hasPhase[phase]) continue;
    std::vector<Component*>& running = _phases[phase][component._order].running;
    running.push_back(&component);
    // Slots count from 1, since 0 means that it is not in the list: the third entry, running[2],
    // gets slot 3.
    component._phaseSlot[phase] = static_cast<uint32_t>(running.size());
  }
}

void World::Leave(Component& component) {
  for (int phase = 0; phase < Component::PhaseCount; ++phase) {
    uint32_t& slot = component._phaseSlot[phase];
    if (slot == 0) continue;
    PhaseList& list = _phases[phase][component._order];
    // Leaves a gap instead of erasing, because Run may be walking this list and the slots of the
    // others must stay correct.
    list.running[slot - 1] = nullptr;
    ++list.gaps;
    slot = 0;
  }
}

void World::CloseGaps(PhaseList& list, int phase) {
  // Of 100 entries, 25 gaps stay and 26 are closed.
  if (list.gaps * 4 <= list.running.size()) return;  // few gaps cost less than moving everyone
  std::erase(list.running, nullptr);
  list.gaps = 0;
  for (size_t i = 0; i < list.running.size(); ++i)
    list.running[i]->_phaseSlot[phase] = static_cast<uint32_t>(i + 1);
}

void World::StartWaiting() {
  while (!_toStart.empty()) {  // OnStart can create more components
    std::vector<Ref<Component>> batch;
    batch.swap(_toStart);
    // The sort below reads _order through each reference, so empty ones must go first.
    std::erase_if(batch, [](const Ref<Component>& component) { return !component; });
    std::stable_sort(batch.begin(), batch.end(),
                     [](const Ref<Component>& a, const Ref<Component>& b) { return a->_order < b->_order; });
    for (const Ref<Component>& ref : batch) {
      Component* component = ref.Get();
      // One that was disabled meanwhile is dropped here; Update lists it again when it next runs.
      if (!component || !component->_isRunning || component->_isStarted) continue;
      component->_isStarted = true;
      Guarded([&] { component->OnStart(); }, [&] { return component->Path(); });
    }
  }
}

void World::Run(Component::Phase phase) {
  StartWaiting();
  for (auto& [order, list] : _phases[phase]) {
    CloseGaps(list, phase);
    const size_t count = list.running.size();  // components that are added meanwhile run the next time
    for (size_t i = 0; i < count; ++i) {
      // Most hooks do little: reaching the component is what takes time.
      constexpr size_t kAhead = 6;
      if (i + kAhead < count) __builtin_prefetch(list.running[i + kAhead]);
      Component* component = list.running[i];
      // A null is a gap. A component that joined after StartWaiting waits until its OnStart has
      // run.
      if (!component || !component->_isStarted) continue;
      Guarded(
          [&] {
            switch (phase) {
              case Component::FixedStep:
                return component->OnFixedStep();
              case Component::Frame:
                return component->OnFrame();
              default:
                return component->OnLateFrame();
            }
          },
          [&] { return component->Path(); });
    }
  }
}

// Repeats until nothing is left, because hooks can destroy more. The lists of what is to end are
// swapped out first, so that what hooks add to them waits for the next round.
void World::EndFrame() {
  while (!_endingObjects.empty() || !_endingComponents.empty() || !_deadObjects.empty() ||
         !_deadComponents.empty()) {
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
      // Bury has then put it in _deadComponents already; a second entry would delete it twice.
      if (component->_host->_isBuried) continue;  // its last hook has destroyed the whole object
      std::erase(component->_host->_components, component);
      _deadComponents.push_back(component);
    }
    for (const Ref<Object>& object : objects)
      if (object) object->DestroyNow();

    std::vector<Component*> deadComponents;
    std::vector<Object*> deadObjects;
    deadComponents.swap(_deadComponents);
    deadObjects.swap(_deadObjects);
    // Components go first, so that their hosts still exist while they are deleted.
    for (Component* component : deadComponents) delete component;
    for (Object* object : deadObjects) delete object;
  }
}

}  // namespace seaside
