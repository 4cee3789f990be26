#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

class AudioSource;
class FishContainer;

// Test functions for an object of a scene, called by name. TestScript.cpp also has the console's commands.
class TestScript : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  std::vector<Ref<AudioSource>> _allAudios;
  std::vector<Ref<FishContainer>> _allFarSight;
};

}  // namespace seaside
