#pragma once
#include "core/Singleton.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// A named input axis. It fires once for a press, and again only after it has returned to zero.
struct GInputAxis {
  std::string id;
  float axisVal = 0;
  bool HasFinishZero = true;
  bool NeedFinishedZero = true;  // if false, it fires at every read while it is held
  int _useCount = 0;             // how often it fired since it was zero

  void Describe(Fields& fields);
};

// Turns the buttons on the screen and the keys into axes that fire. A press that closed the last small dialog
// has no effect in the world.
class InputAxisManager : public SingletonManager<InputAxisManager> {
 public:
  static constexpr int kOrder = -50;  // before other components read the axes in the same frame

  // Whether the axis fires now. With `onlyOneUsed`, a press fires only for the first caller.
  bool GetAxis(std::string_view axis, bool onlyOneUsed);

  // Call it when the interface has used the present press: no axis fires until the release.
  void SpendPresses();

  int ShowInteractPanelNum() const { return _showInteractPanelNum; }  // how many small dialogs are open
  void SetShowInteractPanelNum(int number);

  void StartUse() override;
  void Describe(Fields& fields) override;
  void OnFixedStep() override { _hasStepped = true; }
  void OnFrame() override { tickAxis(); }

 private:
  void tickAxis();  // once a frame

  std::vector<GInputAxis> _allInputAxiss;
  int _showInteractPanelNum = 0;
  int64_t _tickedIn = -1;    // the frame of the last tick
  bool _hasStepped = false;  // a fixed step has run since the last tick, and its callers have seen the values
};

}  // namespace seaside
