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

// A behaviour of an object. To use a hook, override it publicly. Components without a per-frame hook cost
// nothing in a frame.
class Component : public Tracked {
 public:
  Object& Host() const { return *_host; }

  // The component's own switch, independent of the object's.
  bool IsEnabled() const { return _isEnabled; }
  void SetEnabled(bool enabled);
  // True if the component is enabled and its object is active, with all ancestors.
  bool IsActive() const { return _isRunning; }
  bool IsWoken() const { return _isWoken; }
  // Destroys the component at the end of the frame.
  void Destroy();
  // For example "yard/person:Walker", for logs.
  std::string Path() const;

  // Describes the fields and functions that templates, clips, scripts and the inspector can use.
  virtual void Describe(Fields&) {}

  // The hooks, in the order in which they are called.
  // Once, when its object is active for the first time; all components of a scene wake before any starts.
  virtual void OnWake() {}
  virtual void OnEnable() {}     // each time it becomes active
  virtual void OnStart() {}      // once, before its first step or frame
  virtual void OnFixedStep() {}  // every 0.02 s of game time
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}  // after every OnFrame
  virtual void OnDisable() {}
  virtual void OnDestroy() {}  // not called if it never woke

  // Called after the object was taken from a pool, before it becomes active. All fields have the template's
  // values again. Reset here what OnWake has changed; OnWake isn't called a second time.
  virtual void OnReset() {}

  // The object's world placement or layer has changed. Only record that, and read the new placement later.
  virtual void OnMoved() {}

  // Called for the components on the collider's object, then for those on its body's object.
  virtual void OnCollisionEnter(const Contact&) {}
  virtual void OnCollisionExit(Collider& mine, Collider& other) {}
  virtual void OnTriggerEnter(Collider& mine, Collider& other) {}
  virtual void OnTriggerExit(Collider& mine, Collider& other) {}

 protected:
  Component() = default;
  ~Component() override;

 private:
  friend class Object;
  friend class World;
  friend class ComponentType;
  template <class T>
  friend struct ComponentMaker;

  enum Phase { FixedStep, Frame, LateFrame, PhaseCount };

  struct Class {
    uint8_t bit = 0;               // see Object::BitOf
    Component* example = nullptr;  // one of those that live
  };
  static std::vector<Class>& _classes;  // by number; the first stands for those whose constructor runs
  static size_t AddClass();

  Object* _host = nullptr;
  size_t _class = 0;
  uint8_t _bit = 0;  // that of its class
  int _order = 0;
  uint32_t _phaseSlot[PhaseCount] = {};  // the index in the world's list + 1, or 0
  bool _hasPhase[PhaseCount] = {};
  bool _hearsMoves = false;
  bool _isEnabled = true;
  bool _isWoken = false;
  bool _isRunning = false;
  bool _isStarted = false;
  bool _isEnding = false;
};

// Creates components of type T and knows which hooks T overrides. A class can define `static constexpr int
// kOrder` to run before or after others: lower values run first, and 0 is the default.
template <class T>
struct ComponentMaker {
  static Component* Make() {
    static const size_t number = Component::AddClass();
    Component* component = new T;
    component->_class = number;
    component->_bit = Component::_classes[number].bit;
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
  // Returns null if no class has that name.
  static Component* Make(std::string_view name);
  static bool Exists(std::string_view name);
  static std::vector<std::string> Names();
  // The registered name of a component's class, or the compiler's.
  static std::string NameOf(const Component& component) { return NameOf(typeid(component)); }
  template <class T>
  static std::string NameOf() {
    return NameOf(typeid(T));
  }

 private:
  ComponentType(const char* name, const std::type_info& type, Component* (*make)());
  static std::string NameOf(const std::type_info& type);
};

// Registers a component class for templates and scenes. Use it in the class's .cpp.
#define REGISTER_COMPONENT(Class) const ComponentType registered##Class = ComponentType::Of<Class>(#Class)

}  // namespace seaside
