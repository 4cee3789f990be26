#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// A sprinkler. It waters the plants around it every five minutes.
class Sprinkers : public SceneInteractItem {
 public:
  void OnPlaySprinker();

  void OnPlaceFinished() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  void OnResetPos();  // stands upright again, in front of the plants

  int _accMin = 0;
  int _radius = 1;  // how many units it reaches on each side
};

}  // namespace seaside
