#pragma once
#include "engine/time/Sequence.h"
#include "ui/UIPanel.h"

namespace seaside {

class Animator;

// The black bars of a cut-scene. They stay when the next one begins within a second.
class ShowBlackUpDownPanel : public UIPanel {
 public:
  void HideSelf();  // slides them out, and closes the panel

  void ShowPanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Animator> _animator;
  Sequence _seq_hide;
};

}  // namespace seaside
