#pragma once
#include "world/SceneItem.h"

namespace seaside {

// A way from one scene into another.
class SceneEntrance : public SceneItem {
 public:
  std::string entrance_id, to_entrance_id;

  void Describe(Fields& fields) override;
};

}  // namespace seaside
