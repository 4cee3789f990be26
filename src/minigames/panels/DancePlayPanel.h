#pragma once
#include "engine/base/Vector.h"
#include "engine/time/Sequence.h"
#include "ui/UIPanel.h"

#include <array>
#include <vector>

namespace seaside {

class AlphaGroup;
class Animator;
class GButton;
class Image;
class Label;
class Rect;

// One arrow of a row. 0: up, 1: right, 2: down, 3: left.
class DancePlayCell : public Component {
 public:
  int ArrowIdx() const { return _arrowIdx; }
  void SetArrowIdx(int index);
  void SetHasFinished(bool finished);  // a finished arrow flashes
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_back;
  Ref<Animator> img_white_cirlce;
  Ref<Object> arrow;
  Color col_unfinished, col_finished;
  int _arrowIdx = 0;
  bool _hasFinished = false;
};

// The dancing game, played to somebody's guitar. The player presses rows of arrows in time. The rows become
// longer with each success.
class DancePlayPanel : public UIPanel {
 public:
  void onInput(int arrow);

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void OnBegin();
  void OnFinished();
  void AskToLeave();
  bool IsShowOver();

  // A unit is one row.
  void OnNewUnit();
  void onSuccess();
  void onReverse();
  void onFailed();
  Ref<Object> EndUnit(const char* effectId);
  void ShowArrows(int count);
  void Pulse();

  std::array<Ref<GButton>, 4> _arrowButtons;
  Ref<GButton> btn_exit;
  Ref<Object> _song;  // what is needed only while there is music: the rows and the arrows
  std::vector<Ref<DancePlayCell>> _allDancePlayCellList;
  Ref<Rect> _move_point;
  float _move_point_start_pos_x = 0, _move_point_end_pos_x = 0;
  Vec2 _effect_pos;
  Ref<Object> img_rhyme;
  float rhyme_speed = 1, rhyme_scale = 1;
  Ref<AlphaGroup> _finishedPanel;
  Ref<Label> txt_finishedCount, txt_perfectCount, txt_addGreenExp, txt_addRedExp;
  Ref<Object> _tag_record;
  int _minUnitArrNumber = 1, _maxUnitArrNumber = 6;
  float _gapTime = 0.8f;

  bool _isInPlay = false, _isInUnit = false;
  bool _isAtCampfire = false;
  float _secondsAfterShow = 0;
  float _thisUnitAccTime = 0;
  int _arrows = 0, _thisUnitIdx = 0;
  // Finished rows, the present streak, and the longest streak.
  int _finished_unit = 0, _perfect_unit = 0, _max_perfect_unit = 0;
  Sequence _gap;
};

}  // namespace seaside
