#pragma once
#include "core/resources/PoolInterface.h"
#include "world/objects/SceneItem.h"

namespace seaside {

// A leaf, fruit or flower of a tree.
class DropItem : public SceneItem {
 public:
  float _start_angle = 0;  // that the tree gave it, in degrees
};

class DropLeaf : public DropItem, public PoolInterface {
 public:
  void InPool() override {}
  void OutPool() override {}
};

}  // namespace seaside
