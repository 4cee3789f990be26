#pragma once
#include "engine/base/Ref.h"

#include <memory>

namespace seaside {

// The owner of a callback: an object, a component or a shared record. After the owner was destroyed, the
// callback isn't called any more. An empty owner lives for ever.
class Owner {
 public:
  Owner() = default;
  Owner(const Tracked* tracked)
      : _life(tracked ? tracked->GetLife() : Tracked::Life()), _kind(Kind::Tracked) {}
  template <class T>
  Owner(const Ref<T>& ref) : _life(ref.GetLife()), _kind(Kind::Tracked) {}
  template <class T>
  Owner(const std::shared_ptr<T>& record) : _record(record), _kind(Kind::Record) {}

  bool IsGone() const {
    if (_kind == Kind::Tracked) return !Tracked::IsAlive(_life);
    return _kind == Kind::Record && _record.expired();
  }
  bool Is(const Owner& other) const {
    return _kind == other._kind && _kind != Kind::Nobody && _life == other._life &&
           !_record.owner_before(other._record) && !other._record.owner_before(_record);
  }

 private:
  enum class Kind : uint8_t { Nobody, Tracked, Record };
  Tracked::Life _life;
  std::weak_ptr<const void> _record;
  Kind _kind = Kind::Nobody;
};

}  // namespace seaside
