#pragma once
#include "core/resources/PoolInterface.h"
#include "world/objects/SceneItem.h"

namespace seaside {

// A leaf, fruit or flower that a tree drops.
class DropItem : public SceneItem {
 public:
  float _start_angle = 0;  // the angle at which it hung on the tree, in degrees
};

class DropLeaf : public DropItem, public PoolInterface {
 public:
  void InPool() override {}
  void OutPool() override {}
};

}  // namespace seaside
