#pragma once
#include "engine/base/Ref.h"

#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace seaside {

class Collider;
class Fields;
class Object;
struct Contact;

// A behaviour on an object. Overriding a hook (publicly) is all it takes to have it called; components
// without a per-frame hook are never walked.
class Component : public Tracked {
 public:
  Object& Host() const { return *_host; }

  // Its own switch, apart from the object's.
  bool IsEnabled() const { return _isEnabled; }
  void SetEnabled(bool enabled);
  // Switched on, on an object that is active with all its ancestors.
  bool IsActive() const { return _isRunning; }
  bool IsWoken() const { return _isWoken; }
  // At the end of the frame.
  void Destroy();
  // "yard/person:Walker", for logs and people.
  std::string Path() const;

  // Names the fields and operations that templates, clips, scripts and the inspector may use.
  virtual void Describe(Fields&) {}

  // The life of a component, in this order.
  virtual void OnWake() {}       // once, when its object is first active; before any start of its scene
  virtual void OnEnable() {}     // each time it becomes active
  virtual void OnStart() {}      // once, before its first step or frame
  virtual void OnFixedStep() {}  // every 0.02 s of game time
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}  // after every OnFrame
  virtual void OnDisable() {}
  virtual void OnDestroy() {}  // only if it ever woke

  // Taken from a pool: its fields and those of all below are the template's again, and it is about to become
  // active. For what OnWake made of them; it is not woken a second time.
  virtual void OnReset() {}

  // The object's world placement or layer changed. Note it down; read the new placement later.
  virtual void OnMoved() {}

  // Told to the components on the collider's own object, then to those on its body's object.
  virtual void OnCollisionEnter(const Contact&) {}
  virtual void OnCollisionExit(Collider& mine, Collider& other) {}
  virtual void OnTriggerEnter(Collider& mine, Collider& other) {}
  virtual void OnTriggerExit(Collider& mine, Collider& other) {}

 protected:
  Component() = default;
  ~Component() override = default;

 private:
  friend class Object;
  friend class World;
  friend class ComponentType;
  template <class T>
  friend struct ComponentMaker;

  enum Phase { FixedStep, Frame, LateFrame, PhaseCount };

  static inline size_t _classes = 1;

  Object* _host = nullptr;
  size_t _class = 0;  // a number for each class that has been made; 0 while its constructor runs
  int _order = 0;
  uint32_t _phaseSlot[PhaseCount] = {};  // place in the world's list, from 1; 0 is none
  bool _hasPhase[PhaseCount] = {};
  bool _hearsMoves = false;
  bool _isEnabled = true;
  bool _isWoken = false;
  bool _isRunning = false;
  bool _isStarted = false;
  bool _isEnding = false;
};

// Makes components of type T and knows which hooks T overrides. A class that must run before or after the
// others of a phase says so with `static constexpr int kOrder` (lower runs first, 0 is usual).
template <class T>
struct ComponentMaker {
  static Component* Make() {
    static const size_t number = Component::_classes++;
    Component* component = new T;
    component->_class = number;
    component->_hasPhase[Component::FixedStep] = Overrides(&T::OnFixedStep);
    component->_hasPhase[Component::Frame] = Overrides(&T::OnFrame);
    component->_hasPhase[Component::LateFrame] = Overrides(&T::OnLateFrame);
    component->_hearsMoves = Overrides(&T::OnMoved);
    if constexpr (requires { T::kOrder; }) component->_order = T::kOrder;
    return component;
  }

 private:
  template <class Hook>
  static constexpr bool Overrides(Hook) {
    return !std::is_same_v<Hook, void (Component::*)()>;
  }
};

// Component classes by name, for templates and scenes.
class ComponentType {
 public:
  template <class T>
  static ComponentType Of(const char* name) {
    return ComponentType(name, typeid(T), &ComponentMaker<T>::Make);
  }
  // None when no class has that name.
  static Component* Make(std::string_view name);
  static bool Exists(std::string_view name);
  static std::vector<std::string> Names();
  // The registered name of a component's class, or the compiler's.
  static std::string NameOf(const Component& component);

 private:
  ComponentType(const char* name, const std::type_info& type, Component* (*make)());
};

// Lets templates and scenes name a component class; stands in the class's .cpp.
#define REGISTER_COMPONENT(Class) const ComponentType registered##Class = ComponentType::Of<Class>(#Class)

}  // namespace seaside
