#pragma once
#include "world/SceneBuilding.h"

namespace seaside {

// A shop, an office, a stage: a place where townspeople work.
class WorkPlace : public SceneBuilding {
 public:
  std::string _work_place_id;
  std::string _shopName;
  std::string _dontOpenDesc;  // what its closed door says
  bool _isOpen = true;

  void Describe(Fields& fields) override;
};

}  // namespace seaside
