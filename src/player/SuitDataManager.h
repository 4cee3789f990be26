#pragma once
namespace seaside {

// Clothes that go together.
class SuitDataManager {
 public:
  void Init() {}
};

}  // namespace seaside
