#pragma once
namespace seaside {

// A home that has no place in the town.
class VritualHouse {
 public:
  inline static int UUID = 0;  // the newest id given to one
};

}  // namespace seaside
