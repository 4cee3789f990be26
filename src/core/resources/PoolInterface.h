#pragma once
namespace seaside {

// A component with this makes its object one that is parked and used again.
class PoolInterface {
 public:
  virtual ~PoolInterface() = default;
  virtual void InPool() = 0;   // just before it is parked
  virtual void OutPool() = 0;  // just after it was handed out again
};

}  // namespace seaside
