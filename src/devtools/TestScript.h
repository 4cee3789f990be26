#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

class AudioSource;
class FishContainer;

// Small probes for an object of a scene, called by name. The console's commands stand in TestScript.cpp, too.
class TestScript : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  std::vector<Ref<AudioSource>> _allAudios;
  std::vector<Ref<FishContainer>> _allFarSight;
};

}  // namespace seaside
