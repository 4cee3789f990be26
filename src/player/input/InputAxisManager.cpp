/*
 * Turns sampled buttons and keys into presses that fire once. tickAxis samples the axes at most
 * once a frame and arms those that are back at zero; GetAxis reports an armed axis and disarms it.
 * While a small dialog is open, a spent axis stays disarmed. Closing the last dialog and
 * SpendPresses disarm as well, so that one press doesn't act twice.
 */
#include "player/input/InputAxisManager.h"

#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "player/input/PhoneTouchManager.h"
#include "ui/CommonInteractUIPanel.h"

#include <algorithm>
#include <utility>

namespace seaside {

namespace {
REGISTER_COMPONENT(InputAxisManager);
// A value between the two, such as 0.015, neither fires nor counts as released.
constexpr float kFires = 0.02f, kIsZero = 0.01f;
}  // namespace

void InputAxisManager::StartUse() {
  SingletonManager::StartUse();
  const auto listen = [this](const char* message, int change) {
    Messages().AddListener(
        message,
        [this, change](const AH_Message& told) {
          if (dynamic_cast<CommonInteractUIPanel*>(told.Param<Ref<UIPanel>>(0).Get()))
            SetShowInteractPanelNum(_showInteractPanelNum + change);
        },
        "InputAxisManager", this);
  };
  listen(MESSAGE_TYPE::PANEL_SHOW, 1);
  listen(MESSAGE_TYPE::PANEL_HIDE, -1);
}

void InputAxisManager::SetShowInteractPanelNum(int number) {
  _showInteractPanelNum = number;
  // At zero every axis is disarmed: the key that closed the last dialog must be released before it
  // fires in the world.
  if (number != 0) return;
  for (GInputAxis& axis : _allInputAxiss) axis.HasFinishZero = false;
}

void InputAxisManager::tickAxis() {
  const int64_t frame = Time::instance().FrameCount();
  if (std::exchange(_tickedIn, frame) == frame) return;
  const Input& input = Input::instance();
  // A tap between two fixed steps waits for the next one.
  const bool canFall = std::exchange(_hasStepped, false) || Time::instance().Scale() == 0;
  for (GInputAxis& axis : _allInputAxiss) {
    const float heard = PhoneTouchManager::instance->GetAxisVal(axis.id);
    // A rise is taken at once. A fall from 1 to 0 between two steps leaves 1 here until a step has
    // run.
    if (heard >= axis.axisVal || canFall) axis.axisVal = heard;
    if (input.IsTyping() || (heard < kIsZero && input.Axis(axis.id) > kFires))
      axis.HasFinishZero = false;  // its key can still be down from a press for something else
    else if (axis.axisVal < kIsZero && _showInteractPanelNum < 1) {
      axis.HasFinishZero = true;
      axis._useCount = 0;
    }
  }
}

bool InputAxisManager::GetAxis(std::string_view axis, bool onlyOneUsed) {
  if (std::ranges::find(_allInputAxiss, axis, &GInputAxis::id) == _allInputAxiss.end())
    Log::Error("input_axes lacks " + std::string(axis));
  if (!Time::instance().IsInStep()) tickAxis();  // panels ask before this frame's OnFrame
  for (GInputAxis& known : _allInputAxiss) {
    if (known.id != axis || known.axisVal <= kFires || (!known.HasFinishZero && known.NeedFinishedZero))
      continue;
    known.HasFinishZero = false;
    // The count passes 1 only without NeedFinishedZero: at the second read of a held axis, a
    // caller with onlyOneUsed is refused and others aren't.
    if (++known._useCount < 2 || !onlyOneUsed) return true;
  }
  return false;
}

// Asks Input, not axisVal, so a key that went down since the last tick is spent too.
void InputAxisManager::SpendPresses() {
  for (GInputAxis& axis : _allInputAxiss)
    if (Input::instance().Axis(axis.id) > kFires) axis.HasFinishZero = false;
}

void GInputAxis::Describe(Fields& fields) {
  FIELDS(id, NeedFinishedZero);
  fields.Read("axisVal", [this] { return axisVal; });
  fields.Read("HasFinishZero", [this] { return HasFinishZero; });
}

void InputAxisManager::Describe(Fields& fields) {
  FIELDS(_allInputAxiss);
  fields.Read("ShowInteractPanelNum", [this] { return _showInteractPanelNum; });
}

}  // namespace seaside
