#pragma once
#include "engine/base/Vector.h"
#include "ui/UIPanel.h"

#include <array>
#include <string>
#include <vector>

namespace seaside {

class GButton;
class Label;

// Four lanes on which the beats of a piece slide toward a line, where the player meets them.
class GuitarPlayPanel : public UIPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  struct PointInfo {
    Ref<Object> _pointObj;
    int _idx = 0;        // the lane
    float _process = 0;  // 1 at the line
  };

  void Press(int lane);
  void MovePoints();
  void tickCreatePoint();
  void RemovePoint(std::vector<PointInfo>::iterator point, const std::string& symbol);
  void onInvokeFalse();
  void createMusicalSymbol(const std::string& id, int lane);
  Ref<Object> Make(const std::string& id, float x, int lane) const;

  std::array<Ref<GButton>, 4> _laneButtons;
  Ref<GButton> btn_End;
  Ref<Object> _lanes;
  Ref<Label> txt_combo;
  float _line_left_x = 0, _line_right_x = 0;
  std::vector<float> _line_y_list;
  float _pointSpeed = 1;         // the share of its way that a point goes in a second
  float _maxPointOffset = 0.1f;  // on this last share it can be hit
  float _errorWaitTime = 2;      // seconds

  std::vector<PointInfo> _allPointInfoList;  // the oldest first
  bool _isInErrorWait = false;
  float _accErrorWaitTime = 0;
};

}  // namespace seaside
