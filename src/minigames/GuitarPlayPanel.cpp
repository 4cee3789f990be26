/*
 * Moves the beats along their lanes, judges the presses and tells GuitarPlayManager the outcome.
 * Each frame reads the input first, then moves the points and asks for the next beat. A wrong
 * press or a missed beat starts a wait in which the points stand still, and the music is resumed
 * when it ends. Points and symbols share Make for their placement and RemoveSoon for their delayed
 * removal.
 */
#include "minigames/GuitarPlayPanel.h"

#include "core/CommonSoundPlayer.h"
#include "core/ResourceManager.h"
#include "core/TotalGameManager.h"
#include "engine/animation/Animator.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "minigames/GuitarPlayManager.h"
#include "player/PeopleSkillDataManager.h"
#include "ui/GButton.h"
#include "ui/UIManager.h"

#include <utility>

namespace seaside {

namespace {

const ComponentType type = ComponentType::Of<GuitarPlayPanel>("GuitarPlayPanel");

// The position in both arrays is the lane number, which is also the index into _line_y_list.
constexpr const char* kLaneButtons[] = {"btn_blue", "btn_red", "btn_yellow", "btn_green"};
constexpr const char* kLaneAxes[] = {"Lane0", "Lane1", "Lane2", "Lane3"};
constexpr const char* kFalseSymbol = "MusicialSymbol_False";

GuitarPlayManager& Guitar() { return *GuitarPlayManager::instance; }
ResourceManager& Resources() { return TotalGameManager::instance->RscMgr(); }

void RemoveSoon(const Ref<Object>& object) {
  // The delay of two seconds leaves time for the closing animation.
  Sequence().Wait(2).Call(object, [object] { Resources().DestoryInstanceObj(object); });
}

}  // namespace

void GuitarPlayPanel::Init() {
  UIPanel::Init();
  btn_End->onClick.Add(this, [] { Guitar().EndPlay(); });
  // The lane is copied into each handler as it is created, so the buttons keep 0 to 3 after the
  // loop has moved on.
  for (int lane = 0; const Ref<GButton>& button : _laneButtons)
    button->onPointerDown.Add(this, [this, own = lane++] { Press(own); });
}

void GuitarPlayPanel::ShowPanel() {
  UIPanel::ShowPanel();
  _isInErrorWait = false;
  UIManager::instance->VisualHideAllMainScreenPanels();
}

void GuitarPlayPanel::HidePanel() {
  UIPanel::HidePanel();
  // Points still on their way when the piece ends are removed at once, and the emptied list is
  // ready for the next piece.
  for (const PointInfo& point : std::exchange(_allPointInfoList, {})) Resources().DestoryInstanceObj(point._pointObj);
  UIManager::instance->VisualShowAllMainScreenPanels();
}

void GuitarPlayPanel::OnFrame() {
  if (!Guitar().IsInPlay()) return;
  if (Input::instance().IsAxisDown("Cancel")) return Guitar().EndPlay();
  for (int lane = 0; lane < std::ssize(kLaneAxes); ++lane)
    if (Input::instance().IsAxisDown(kLaneAxes[lane])) Press(lane);
  txt_combo->SetText(Guitar().ComboNum() > 1 ? "×" + std::to_string(Guitar().ComboNum()) : "");

  // No point moves or appears during the wait, so none can reach the line and count as another
  // miss.
  if (!_isInErrorWait) {
    MovePoints();
    tickCreatePoint();
  } else if ((_accErrorWaitTime += Time::instance().Frame()) > _errorWaitTime) {
    _isInErrorWait = false;
    Guitar().OnInvokeErrorResume();
  }
}

void GuitarPlayPanel::MovePoints() {
  for (PointInfo& point : _allPointInfoList) {
    point._process += _pointSpeed * Time::instance().Frame();
    Rect::Of(*point._pointObj)
        ->SetAnchoredPosition({Lerp(_line_right_x, _line_left_x, Clamp01(point._process)), _line_y_list[point._idx]});
  }
  // Checking the front is enough: all points have the same speed and the oldest comes first, so
  // none is further along. The loop handles several that arrive in one frame.
  while (!_allPointInfoList.empty() && _allPointInfoList.front()._process >= 1) {
    RemovePoint(_allPointInfoList.begin(), kFalseSymbol);
    onInvokeFalse();
  }
}

void GuitarPlayPanel::tickCreatePoint() {
  // A point needs 1 / _pointSpeed seconds for its way. At a speed of 0.5 the beat is requested 2
  // seconds early, so that it meets the line at its own time. The speed must not be 0.
  const int lane = Guitar().GetCreatePoint(1 / _pointSpeed);
  if (lane >= 0) _allPointInfoList.push_back({Make("GuitarPlayPoint_" + std::to_string(lane), _line_right_x, lane), lane});
}

void GuitarPlayPanel::Press(int lane) {
  const auto hit = std::ranges::find_if(_allPointInfoList, [&](const PointInfo& point) {
    // With an offset of 0.1, a point at 0.92 has 0.08 left and is hit, while one at 0.85 has 0.15
    // left and is not. If several qualify, the oldest is taken.
    return point._idx == lane && 1 - point._process < _maxPointOffset;
  });
  if (hit == _allPointInfoList.end()) {
    createMusicalSymbol(kFalseSymbol, 0);
    return onInvokeFalse();
  }
  RemovePoint(hit, "MusicialSymbol" + std::to_string(Random::Int(0, 4)));
  for (const float exp : {0.3f, 0.1f}) PeopleSkillDataManager::instance->AddGreenExp(exp);
  Guitar().OnInvokeSuccessRemovePoint();
}

void GuitarPlayPanel::RemovePoint(std::vector<PointInfo>::iterator point, const std::string& symbol) {
  point->_pointObj->Get<Animator>()->SetBool("IsPlay", true);
  RemoveSoon(point->_pointObj);
  createMusicalSymbol(symbol, point->_idx);
  // The entry goes at once although the object lingers, so the point can't be hit twice. Erasing
  // comes last because it invalidates the iterator used above.
  _allPointInfoList.erase(point);
}

void GuitarPlayPanel::onInvokeFalse() {
  // Mistakes during a wait neither prolong it nor repeat the sound and the pause.
  if (std::exchange(_isInErrorWait, true)) return;
  _accErrorWaitTime = 0;
  CommonSoundPlayer::instance->PlayShot("guitar_error_pause", 1);
  Guitar().OnInvokeErrorPause();
}

void GuitarPlayPanel::createMusicalSymbol(const std::string& id, int lane) { RemoveSoon(Make(id, _line_left_x, lane)); }

Ref<Object> GuitarPlayPanel::Make(const std::string& id, float x, int lane) const {
  const Ref<Object> made = Resources().InstanceObj(id, _lanes);
  // A lane without a height in the list makes at() throw.
  Rect::Of(*made)->SetAnchoredPosition({x, _line_y_list.at(lane)});
  return made;
}

void GuitarPlayPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  // Each button is described under its own name, since the array has no single name that would
  // tell the lanes apart.
  for (size_t lane = 0; lane < _laneButtons.size(); ++lane) fields(kLaneButtons[lane], _laneButtons[lane]);
  fields("btn_End", btn_End);
  fields("_lanes", _lanes);
  fields("txt_combo", txt_combo);
  fields("_line_left_x", _line_left_x);
  fields("_line_right_x", _line_right_x);
  fields("_line_y_list", _line_y_list);
  fields("_pointSpeed", _pointSpeed);
  fields("_maxPointOffset", _maxPointOffset);
  fields("_errorWaitTime", _errorWaitTime);
}

}  // namespace seaside
