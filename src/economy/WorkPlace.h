#pragma once
#include "world/SceneBuilding.h"

#include <string>
#include <vector>

namespace seaside {

class Worker;

// A shop, an office, a stage: a place where townspeople work.
class WorkPlace : public SceneBuilding {
 public:
  std::string _work_place_id;
  std::string _shopName;
  std::string _dontOpenDesc;  // what its closed door says
  bool _isOpen = true;
  std::vector<Ref<Worker>> _workerList;  // who works here

  void Describe(Fields& fields) override;
};

}  // namespace seaside
