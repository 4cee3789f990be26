#pragma once
#include "core/Singleton.h"

namespace seaside {

// The title scene: a small piece of the town behind the title screen, and the way into the game.
class StartSceneManager : public SingletonManager<StartSceneManager> {
 public:
  void Init() override;
  void EnterScene();  // into the selected save, or a new game

  void OnFrame() override;
};

}  // namespace seaside
