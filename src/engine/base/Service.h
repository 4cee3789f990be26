#pragma once
#include <cstdint>
#include <typeinfo>

namespace seaside {

[[noreturn]] void ThrowNotRunning(const std::type_info& service);

// A part of the engine of which there is one: `class Physics : public Service<Physics>`, reached anywhere as
// `Physics::instance()`. The Engine creates and ends them in a fixed order; a test makes its own Engine.
template <class T>
class Service {
 public:
  static T& instance() {
    if (!current) ThrowNotRunning(typeid(T));
    return *current;
  }
  static bool IsRunning() { return current != nullptr; }
  // How many there have been: what one of them handed out is worth nothing to the next.
  static uint32_t Count() { return count; }

  Service(const Service&) = delete;
  Service& operator=(const Service&) = delete;

 protected:
  Service() {
    current = static_cast<T*>(this);
    ++count;
  }
  ~Service() {
    if (current == this) current = nullptr;
  }

 private:
  inline static T* current = nullptr;
  inline static uint32_t count = 0;
};

}  // namespace seaside
