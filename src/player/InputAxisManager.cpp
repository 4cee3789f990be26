/*
 * Answers whether an axis was pressed, and never while the player is typing. The held axis is
 * compared with a threshold, and the others go through the record of used presses.
 */
#include "player/InputAxisManager.h"

#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/ui/Ui.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<InputAxisManager>("InputAxisManager");
constexpr std::string_view kHeldAxis = "SpeedUp";  // the others fire once a press
}  // namespace

bool InputAxisManager::GetAxis(std::string_view id, bool onlyOneUsed) {
  if (Ui::instance().IsTyping()) return false;
  if (id == kHeldAxis) return Input::instance().Axis(id) > 0.02f;
  if (!Input::instance().IsAxisDown(id)) return false;
  int64_t& usedIn = _usedIn[id];
  const int64_t frame = Time::instance().FrameCount();
  if (usedIn == frame) return false;
  // If one caller claims the press in frame 120, later callers in that frame get false. A caller
  // that doesn't claim it leaves it for the next.
  if (onlyOneUsed) usedIn = frame;
  return true;
}

}  // namespace seaside
