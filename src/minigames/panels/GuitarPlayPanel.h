#pragma once
#include "minigames/panels/GuitarLanes.h"
#include "ui/UIPanel.h"

#include <array>

namespace seaside {

class GButton;
class Label;

// Moves the beats of a song along the lanes, and checks when the player presses the keys.
class GuitarPlayPanel : public UIPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void Press(int lane);
  void onInvokeFalse();

  Ref<GuitarLanes> _lanes;
  std::array<Ref<GButton>, GuitarLanes::kLanes> _laneButtons;
  Ref<GButton> btn_End;
  Ref<Label> txt_combo;
  float _maxPointOffset = 0.1f;  // a point can be hit on this last share of its way
  float _errorWaitTime = 2;      // in seconds

  bool _isInErrorWait = false;
  float _accErrorWaitTime = 0;
};

}  // namespace seaside
