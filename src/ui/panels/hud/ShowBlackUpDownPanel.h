#pragma once
#include "engine/time/Sequence.h"
#include "ui/UIPanel.h"

namespace seaside {

class Animator;

// The black bars of a cut-scene. They stay if the next cut-scene begins within a second.
class ShowBlackUpDownPanel : public UIPanel {
 public:
  void HideSelf();  // slides the bars out and closes the panel

  void ShowPanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Animator> _animator;
  Sequence _seq_hide;
};

}  // namespace seaside
