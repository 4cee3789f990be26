#pragma once
#include <cstdint>
#include <typeinfo>

namespace seaside {

[[noreturn]] void ThrowNotRunning(const std::type_info& service);

// The base of engine parts that exist once: `class Physics : public Service<Physics>` is available everywhere
// as `Physics::instance()`. The Engine creates and destroys them in a fixed order. Each test creates its own
// Engine.
template <class T>
class Service {
 public:
  static T& instance() {
    if (!current) ThrowNotRunning(typeid(T));
    return *current;
  }
  static bool IsRunning() { return current != nullptr; }
  // How many instances there have been. Things created by an earlier one are invalid.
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
