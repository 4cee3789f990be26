#pragma once
#include "engine/scene/Object.h"

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace seaside {

// Objects made from templates that are used again instead of made anew.
class Pool {
 public:
  static constexpr size_t kMostParked = 300;  // of one template

  // The parked ones lie below an inactive object that outlives scenes.
  explicit Pool(std::string name = "pool");
  ~Pool();

  // A fresh one, below the parent or at the top of the active scene; none for an unknown template.
  // `prepare` runs before it wakes or is switched on.
  Ref<Object> Take(std::string_view id, Ref<Object> parent = nullptr,
                   const std::function<void(Object&)>& prepare = nullptr);
  // Parks it; what is of no template or one too many is destroyed.
  void Give(Object& object);
  // Destroys all that is parked.
  void Clear();

 private:
  Ref<Object> _root;
  std::unordered_map<std::string, std::vector<Ref<Object>>> _parked;
};

}  // namespace seaside
