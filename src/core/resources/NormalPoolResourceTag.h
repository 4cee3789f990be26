#pragma once
#include "core/resources/PoolInterface.h"
#include "core/resources/ResourceTag.h"

namespace seaside {

// For templates that can be pooled and have no state to reset.
class NormalPoolResourceTag : public ResourceTag, public PoolInterface {
 public:
  void InPool() override;
  void OutPool() override;
};

}  // namespace seaside
