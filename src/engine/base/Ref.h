#pragma once
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace seaside {

// Anything whose end others must notice. Main thread only.
class Tracked {
 public:
  struct Life {
    uint32_t slot = 0;  // slot 0 is never alive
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
  // From here on every Ref to this reads as none, though the memory may stay a little longer.
  void EndLife();

 private:
  static std::vector<uint32_t>& generations;
  Life _life;
};

[[noreturn]] void ThrowDeadRef(const std::type_info& type);

// A handle that reads as none once the thing it names is destroyed. Following it then throws,
// and the barrier around the running hook logs that: a dead reference never crashes the game.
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
    } else {  // an interface that a component also implements
      auto* tracked = dynamic_cast<const Tracked*>(target);
      return tracked ? tracked->GetLife() : Tracked::Life{};
    }
  }

  T* _target = nullptr;
  Tracked::Life _life;
};

}  // namespace seaside
