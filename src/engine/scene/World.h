#pragma once
#include "engine/base/Service.h"
#include "engine/scene/Object.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Contains all objects of the loaded scenes and calls their hooks.
class World : public Service<World> {
 public:
  World();
  ~World();

  // Creates an active object below the parent, or at the top of the active scene.
  Ref<Object> Create(std::string name, Ref<Object> parent = nullptr);
  // The same, but no component wakes before `SetActive(true)`. Templates use this.
  Ref<Object> CreateInactive(std::string name, Ref<Object> parent = nullptr);

  // The first object of that name ("player") or path ("house/door"; the scene's name may lead), in hierarchy
  // order through all loaded scenes. Active objects win over inactive ones.
  Ref<Object> Find(std::string_view path, Inactive inactive = Inactive::Include) const;
  template <class T>
  std::vector<Ref<T>> All(Inactive inactive = Inactive::Skip) const {
    std::vector<Ref<T>> found;
    for (const Object* scene : _scenes) {
      const auto inScene = scene->AllBelow<T>(inactive);
      found.insert(found.end(), inScene.begin(), inScene.end());
    }
    return found;
  }

  // Scenes. Each consists of the objects below one top object. New objects are added to the active scene.
  Ref<Object> AddScene(std::string name);  // inactive, and ignored by searches, until it is opened
  void OpenScene(Ref<Object> scene);       // ends the active scene and wakes this one
  Ref<Object> ActiveScene() const { return _active; }
  const std::vector<Object*>& Scenes() const { return _scenes; }
  void KeepAcrossScenes(Object& object);

  // Called by the engine in each frame. Newly active components are started first.
  void RunFixedStep() { Run(Component::FixedStep); }
  void RunFrame() { Run(Component::Frame); }
  void RunLateFrame() { Run(Component::LateFrame); }
  void EndFrame();  // destroys the objects that were marked in this frame

 private:
  friend class Component;
  friend class Object;

  // The components of one order that want a phase, by age; those that left are none until it is tidied.
  struct PhaseList {
    std::vector<Component*> running;
    size_t gaps = 0;
  };

  // The life of a component
  void Wake(Component& component);
  // Call it after every change that decides whether the component is active.
  void Update(Component& component);
  void End(Component& component);

  void Run(Component::Phase phase);
  void StartWaiting();
  void Join(Component& component);
  void Leave(Component& component);
  static void CloseGaps(PhaseList& list, int phase);

  std::vector<Object*> _scenes;  // those that are open
  std::vector<Ref<Object>> _waitingScenes;
  Ref<Object> _active, _kept;
  std::map<int, PhaseList> _phases[Component::PhaseCount];  // by order
  std::vector<Ref<Component>> _toStart;
  std::vector<Ref<Object>> _endingObjects;
  std::vector<Ref<Component>> _endingComponents;
  std::vector<Object*> _deadObjects;  // destroyed objects whose hooks may still be running
  std::vector<Component*> _deadComponents;
};

}  // namespace seaside
