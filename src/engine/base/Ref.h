#pragma once
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace seaside {

// The base of all classes to which a Ref can point. Only for the main thread.
class Tracked {
 public:
  struct Life {
    uint32_t slot = 0;  // slot 0 is never used
    uint32_t generation = 0;
    bool operator==(const Life&) const = default;
  };

  Tracked();
  virtual ~Tracked();
  Tracked(const Tracked&) = delete;
  Tracked& operator=(const Tracked&) = delete;

  Life GetLife() const { return _life; }
  static bool IsAlive(Life life) { return generations[life.slot] == life.generation && life.slot != 0; }

 protected:
  // Makes all Refs to this object null, even if its memory is kept a little longer.
  void EndLife();

 private:
  static std::vector<uint32_t>& generations;
  Life _life;
};

[[noreturn]] void ThrowDeadRef(const std::type_info& type);

// A pointer that becomes null when its object is destroyed. Using it then throws an exception, which is
// caught and logged around each hook. So a dead reference never crashes the game.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : _target(target) {
    if (target) _life = LifeOf(target);
  }
  Ref(T& target) : Ref(&target) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
      : _target(other._target), _life(other._life) {}

  T* Get() const { return Tracked::IsAlive(_life) ? _target : nullptr; }
  explicit operator bool() const { return Tracked::IsAlive(_life); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!Tracked::IsAlive(_life)) ThrowDeadRef(typeid(T));
    return *_target;
  }
  Tracked::Life GetLife() const { return _life; }

  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

 private:
  template <class U>
  friend class Ref;

  static Tracked::Life LifeOf(T* target) {
    if constexpr (std::is_base_of_v<Tracked, T>) {
      return target->GetLife();
    } else {  // T can be an interface that a component also implements
      auto* tracked = dynamic_cast<const Tracked*>(target);
      return tracked ? tracked->GetLife() : Tracked::Life{};
    }
  }

  T* _target = nullptr;
  Tracked::Life _life;
};

}  // namespace seaside
