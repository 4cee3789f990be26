#pragma once
#include "minigames/panels/GuitarLanes.h"
#include "ui/UIPanel.h"

#include <array>

namespace seaside {

class GButton;
class Label;

// Sends the beats of a piece down the lanes, and judges how the player meets them.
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
  float _maxPointOffset = 0.1f;  // on this last share of its way a point can be hit
  float _errorWaitTime = 2;      // seconds

  bool _isInErrorWait = false;
  float _accErrorWaitTime = 0;
};

}  // namespace seaside
