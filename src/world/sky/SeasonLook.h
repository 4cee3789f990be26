#pragma once
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

// Shows a picture in its version for the season, if there is one: "willow" in spring, then "willow_summer",
// "willow_autumn" and "willow_winter". In a room only what lies outdoors changes: the view in a window, but
// not a potted plant.
class SeasonLook : public Component {
 public:
  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnEnable() override { Change(); }

 private:
  void Change();

  std::string _look;  // if empty, the picture that the object has
  bool _isOutdoors = false;
  int _season = -1;  // the season that is shown now
};

}  // namespace seaside
