#pragma once
namespace seaside {

// A component with this interface makes its object reusable: the ResourceManager puts the object into a pool
// instead of destroying it.
class PoolInterface {
 public:
  virtual ~PoolInterface() = default;
  virtual void InPool() = 0;   // called before the object goes into the pool
  virtual void OutPool() = 0;  // called after the object came out of the pool
};

}  // namespace seaside
