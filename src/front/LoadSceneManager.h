#pragma once
#include "engine/scene/Component.h"
#include "engine/time/Routine.h"

namespace seaside {

class Label;

// Loads the town, says how far it has come, and gives advice meanwhile.
class LoadSceneManager : public Component {
 public:
  void updateDownTxt();  // another tip

  void OnStart() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Routine LoadingScene();

  Ref<Label> txt_progress, txt_down;
  float _setDownTxtTime = 8, _accDownTxtTime = 0;  // seconds that a tip stays, and has stayed
};

}  // namespace seaside
