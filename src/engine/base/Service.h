#pragma once
#include <stdexcept>
#include <string>
#include <typeinfo>

namespace seaside {

// A part of the engine of which there is one: `class Physics : public Service<Physics>`, reached anywhere as
// `Physics::instance()`. The Engine creates and ends them in a fixed order; a test makes its own Engine.
template <class T>
class Service {
 public:
  static T& instance() {
    if (!current) throw std::logic_error(std::string("the engine is not running: ") + typeid(T).name());
    return *current;
  }
  static bool IsRunning() { return current != nullptr; }

  Service(const Service&) = delete;
  Service& operator=(const Service&) = delete;

 protected:
  Service() { current = static_cast<T*>(this); }
  ~Service() {
    if (current == this) current = nullptr;
  }

 private:
  inline static T* current = nullptr;
};

}  // namespace seaside
