#pragma once
namespace seaside {

// What happens when an item is used.
class ItemUseManager {
 public:
  void Init() {}
};

}  // namespace seaside
