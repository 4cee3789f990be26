#pragma once
#include "ui/UIPanel.h"

namespace seaside {

class GButton;

// A full-screen panel, like an app on the player's phone. While it is open the game's time stands still, the
// player does not move, and "Cancel" closes it.
class PhoneAppPanel : public UIPanel {
 public:
  Ref<GButton> btn_exit;

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;

  bool TakesKeys() const override { return _canCancel; }

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void LetGo();

  bool _pauseGame = true;
  bool _addLockInput = true;
  bool _useAudio = true;
  bool _canCancel = true;
  bool _holdsPause = false, _holdsLock = false;  // raised and not yet lowered
};

}  // namespace seaside
