#pragma once
#include "engine/scene/Component.h"
#include "engine/time/Routine.h"

namespace seaside {

class Label;

// Loads the town while it shows the progress and some tips.
class LoadSceneManager : public Component {
 public:
  void updateDownTxt();  // shows another tip

  void OnStart() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Routine LoadingScene();

  Ref<Label> txt_progress, txt_down;
  // How long a tip is shown, and for how long the present one has been.
  float _setDownTxtTime = 8, _accDownTxtTime = 0;
};

}  // namespace seaside
