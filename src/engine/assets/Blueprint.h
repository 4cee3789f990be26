#pragma once
#include "engine/base/Json.h"
#include "engine/scene/Object.h"

#include <span>
#include <string>
#include <utility>
#include <vector>

namespace seaside {

// A record with everything it uses merged in: checked once, made into objects many times.
class Blueprint {
 public:
  struct Part {
    std::string type;
    Json fields;
    bool isEnabled = true;
    std::string place;   // for the log
    mutable Json whole;  // with the fields that the record leaves as they are; made when first restored
  };
  // A component whose fields are still to be set.
  using Wire = std::pair<Ref<Component>, const Part*>;
  using Wiring = std::vector<Wire>;

  Blueprint() = default;
  // Faults are logged with `place`, the rest is kept. Name and layer are for records that say none.
  Blueprint(const Json& record, const std::string& name, const std::string& place, int layer = 0);

  // The objects, asleep: nothing is set or woken yet.
  Ref<Object> Make(Ref<Object> parent, Wiring& wiring) const;
  // Sets all fields, once everything that they may name is there.
  static void Connect(std::span<const Wire> wiring);
  // Makes an object that came from here look fresh.
  void Restore(Object& object) const;

  // What the fields of a component class hold before anyone sets them, but for references.
  static const Json& DefaultsOf(const std::string& type);

  bool IsActive() const { return _isActive; }
  size_t ObjectCount() const { return _objectCount; }

 private:
  void SetPlace(Object& object) const;
  void Mend(Object& object, Wiring& wiring) const;

  std::string _name, _tag, _savedId;
  int _layer = 0;
  bool _isActive = true;
  Vec3 _position;
  float _rotation = 0;
  Vec2 _scale{1, 1};
  std::vector<Part> _parts;
  std::vector<Blueprint> _children;
  size_t _objectCount = 1;
};

}  // namespace seaside
