#pragma once
#include "core/Singleton.h"

namespace seaside {

// The title screen.
class StartSceneManager : public SingletonManager<StartSceneManager> {
 public:
  void Init() override;
  void EnterScene();
};

}  // namespace seaside
