#pragma once
#include "ui/PhoneAppPanel.h"

#include <functional>

namespace seaside {

class GText;
class Image;
class InspirationReels;

// The inspiration machine. The player can't close it without a roll, because the caller waits for the result.
class InspirationMachinePanel : public PhoneAppPanel {
 public:
  enum FinishTag { kNone, kEnough, kFull };
  using OnFinisheRollFunc = std::function<void(int finishTag, int finishCount)>;

  int _maxInspirationCount = 0, _needInspirationCount = 0;
  int _scene = 0;  // a value of InspirationScene
  OnFinisheRollFunc _onFinishedRollFunc;

  void Init() override;
  void ShowPanel() override;
  bool TakesKeys() const override { return true; }
  void Describe(Fields& fields) override;

 private:
  void finishTotalRoll();

  Ref<InspirationReels> _reels;
  Ref<GText> txt_title, txt_need;
  Ref<Image> fill_Need;
  Ref<Object> guide_happy, node_effect;
};

}  // namespace seaside
