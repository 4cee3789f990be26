#pragma once
#include "core/Singleton.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// A named axis that play reads. It fires once a press: then it has to come back to zero first.
struct GInputAxis {
  std::string id;
  float axisVal = 0;
  bool HasFinishZero = true;
  bool NeedFinishedZero = true;  // otherwise it fires on every read while it is held
  int _useCount = 0;             // firings since it was at zero

  void Describe(Fields& fields);
};

// Turns what is pressed, on the screen or on keys, into axes that fire. A press that closed the last small
// dialog does nothing in the world behind it.
class InputAxisManager : public SingletonManager<InputAxisManager> {
 public:
  static constexpr int kOrder = -50;  // before those who ask in the same frame

  // Whether the axis fires now. With `onlyOneUsed` one that is held fires for the first who asks alone.
  bool GetAxis(std::string_view id, bool onlyOneUsed);

  // The interface has used what is pressed now: it fires no axis until it is released.
  void SpendPresses();

  int ShowInteractPanelNum() const { return _showInteractPanelNum; }  // small dialogs that are open
  void SetShowInteractPanelNum(int number);

  void StartUse() override;
  void Describe(Fields& fields) override;
  void OnFixedStep() override { _hasStepped = true; }
  void OnFrame() override { tickAxis(); }

 private:
  void tickAxis();  // once a frame

  std::vector<GInputAxis> _allInputAxiss;
  int _showInteractPanelNum = 0;
  int64_t _tickedIn = -1;    // frame
  bool _hasStepped = false;  // since the last tick: whoever reads in fixed steps has seen the values
};

}  // namespace seaside
