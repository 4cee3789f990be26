#pragma once
namespace seaside {

// The tests behind people's manners, by id.
class MannerFunc {
 public:
  static void Init() {}
};

}  // namespace seaside
