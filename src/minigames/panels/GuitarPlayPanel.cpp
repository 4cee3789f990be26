/*
 * Runs the guitar game frame by frame: it turns keys and buttons into presses, moves the lanes and
 * asks the manager when the next beat must start. A wrong press or a missed point leads to
 * onInvokeFalse, which stops the lanes and tells the manager to pause. OnFrame counts the wait and
 * then tells the manager to resume, so pause and resume must stay paired.
 */
#include "minigames/panels/GuitarPlayPanel.h"

#include "core/Game.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Label.h"
#include "minigames/GuitarPlayManager.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "player/input/InputAxisManager.h"
#include "ui/UIManager.h"
#include "ui/widgets/GButton.h"

#include <utility>

namespace seaside {

namespace {

REGISTER_COMPONENT(GuitarPlayPanel);

// The index is the lane in both lists, so their order must match that of _laneButtons.
constexpr const char* kLaneButtons[] = {"btn_blue", "btn_red", "btn_yellow", "btn_green"};
constexpr const char* kLaneAxes[] = {"Lane0", "Lane1", "Lane2", "Lane3"};

GuitarPlayManager& Guitar() { return *GuitarPlayManager::instance; }

}  // namespace

void GuitarPlayPanel::Init() {
  UIPanel::Init();
  btn_End->onClick.Add(this, [] { Guitar().EndPlay(); });
  // The lane is captured by value when the handler is added. A reference to the counter would
  // dangle after the loop.
  for (int lane = 0; const Ref<GButton>& button : _laneButtons)
    button->onPointerDown.Add(this, [this, own = lane++] { Press(own); });
}

void GuitarPlayPanel::ShowPanel() {
  UIPanel::ShowPanel();
  // A game that ended during an error wait would otherwise start the next one with its lanes
  // standing still.
  _isInErrorWait = false;
  UIManager::instance->VisualHideAllMainScreenPanels();
}

void GuitarPlayPanel::HidePanel() {
  UIPanel::HidePanel();
  _lanes->ClearAll();
  UIManager::instance->VisualShowAllMainScreenPanels();
}

void GuitarPlayPanel::OnFrame() {
  if (!Guitar().IsInPlay()) return;
  if (InputAxisManager::instance->GetAxis("Cancel", /*onlyOneUsed=*/true)) return Guitar().EndPlay();
  for (int lane = 0; lane < std::ssize(kLaneAxes); ++lane)
    if (Input::instance().IsAxisDown(kLaneAxes[lane])) Press(lane);
  txt_combo->SetText(Guitar().ComboNum() > 1 ? "×" + std::to_string(Guitar().ComboNum()) : "");

  if (!_isInErrorWait) {
    if (_lanes->Move(false)) onInvokeFalse();
    // A point needs TravelSeconds to reach the line, so the manager gets this time to start the
    // beat early enough. A negative lane means that no point is due.
    if (const int lane = Guitar().GetCreatePoint(_lanes->TravelSeconds()); lane >= 0)
      _lanes->createPoint(lane);
  } else if ((_accErrorWaitTime += Time::instance().Frame()) > _errorWaitTime) {
    _isInErrorWait = false;
    Guitar().OnInvokeErrorResume();
  }
}

void GuitarPlayPanel::Press(int lane) {
  // With an offset of 0.1, a point can be hit once its progress is above 0.9. At a speed of 0.5
  // this is the last 0.2 s of its way.
  if (!_lanes->Hit(lane, _maxPointOffset)) {
    _lanes->ShowMiss(0);
    return onInvokeFalse();
  }
  for (const float exp : {0.3f, 0.1f}) PeopleSkillDataManager::instance->AddGreenExp(exp);
  Guitar().OnInvokeSuccessRemovePoint();
}

void GuitarPlayPanel::onInvokeFalse() {
  // Further errors during the wait neither restart its time nor pause the manager a second time.
  if (std::exchange(_isInErrorWait, true)) return;
  _accErrorWaitTime = 0;
  PlaySound("guitar_error_pause", 1);
  Guitar().OnInvokeErrorPause();
}

void GuitarPlayPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  for (size_t lane = 0; lane < _laneButtons.size(); ++lane) fields(kLaneButtons[lane], _laneButtons[lane]);
  FIELDS(btn_End, _lanes, txt_combo, _maxPointOffset, _errorWaitTime);
}

}  // namespace seaside
