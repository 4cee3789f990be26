#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

#include <string>

namespace seaside {

void ThrowSecondInstance(const Component& first);  // "An instance already exists : {0}"

// A component that exists once: `MabiaoManager::instance`. It registers itself when it wakes, and `instance`
// is null after its object was destroyed. A second one removes itself.
template <class T>
class SingletonBehaviour : public Component {
 public:
  inline static Ref<T> instance;

  void OnWake() override {
    if (instance && instance.Get() != this) {
      Destroy();
      ThrowSecondInstance(*instance);
    }
    instance = static_cast<T*>(this);
  }
};

// The base of nearly every manager: a single instance, and four stages that its owner calls.
template <class T>
class SingletonManager : public SingletonBehaviour<T> {
 public:
  bool isInUse = false;

  virtual void Init() {}
  virtual void StartUse() { isInUse = true; }
  virtual void EndUse() { isInUse = false; }
  virtual bool GetIsInUse() { return isInUse; }
};

}  // namespace seaside
