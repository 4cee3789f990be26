#pragma once
#include "engine/base/Vector.h"

#include <vector>

namespace seaside {

class Json;
class Object;

// Values at certain places, with straight lines between them and constant ends. Places can be above 1. In
// JSON, a list of [place, value] or a single value.
template <class Value>
class Track {
 public:
  struct Key {
    float at;
    Value value;
    bool operator==(const Key&) const = default;
  };

  Track() = default;
  Track(Value value) : _keys{{0, value}} {}
  Track(std::vector<Key> keys);  // the order doesn't matter
  Value At(float place) const;   // without keys, the result is 1 or white
  const std::vector<Key>& Keys() const { return _keys; }
  bool operator==(const Track&) const = default;

 private:
  std::vector<Key> _keys;
};

using Curve = Track<float>;
using Gradient = Track<Color>;  // includes alpha

Json Write(const Curve& curve);
Json Write(const Gradient& gradient);
void Read(Curve& to, const Json& from, Object*);
void Read(Gradient& to, const Json& from, Object*);

}  // namespace seaside
