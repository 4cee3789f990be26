#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// Shows the logo while the title scene loads.
class LogoSceneManager : public Component {
 public:
  void LoadMainScene() { _canChangeScene = true; }  // called at the end of the logo's animation

  void OnStart() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  bool _canChangeScene = false;
};

}  // namespace seaside
