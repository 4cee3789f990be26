#pragma once
#include "engine/base/Json.h"
#include "engine/scene/Object.h"

#include <span>
#include <string>
#include <utility>
#include <vector>

namespace seaside {

// A record together with all records that it uses. It is checked once and can create many objects.
class Blueprint {
 public:
  struct Part {
    std::string type;
    Json fields;
    bool isEnabled = true;
    std::string place;   // for the log
    mutable Json whole;  // the record with all fields that it doesn't set; created by the first Restore
  };
  // A component whose fields have not been set yet.
  using Wire = std::pair<Ref<Component>, const Part*>;
  using Wiring = std::vector<Wire>;

  Blueprint() = default;
  // Logs faults with `place` and keeps the rest. `name` and `layer` are used if the record has none.
  Blueprint(const Json& record, const std::string& name, const std::string& place, int layer = 0);

  // Creates the objects. Their fields aren't set, and no component is woken.
  Ref<Object> Make(Ref<Object> parent, Wiring& wiring) const;
  // Sets all fields. Call it after all objects to which the fields refer were created.
  static void Connect(std::span<const Wire> wiring);
  // Resets an object that was created from this record.
  void Restore(Object& object) const;

  // The initial field values of a component class, without references.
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
