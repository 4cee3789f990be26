#pragma once
#include "engine/base/Vector.h"

#include <vector>

namespace seaside {

class Json;
class Object;

// Values at some places, straight lines between them, level before the first and after the last. Places may
// lie beyond 1. As JSON a list of [place, value], or one value for everywhere.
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
  Track(std::vector<Key> keys);  // in any order
  Value At(float place) const;   // an empty one gives 1, or white
  const std::vector<Key>& Keys() const { return _keys; }
  bool operator==(const Track&) const = default;

 private:
  std::vector<Key> _keys;
};

using Curve = Track<float>;
using Gradient = Track<Color>;  // with alpha

Json Write(const Curve& curve);
Json Write(const Gradient& gradient);
void Read(Curve& to, const Json& from, Object*);
void Read(Gradient& to, const Json& from, Object*);

}  // namespace seaside
