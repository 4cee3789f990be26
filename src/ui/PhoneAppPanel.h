#pragma once
#include "ui/UIPanel.h"

namespace seaside {

class GButton;

// A full-screen panel that looks like an app on the player's phone. While it is open, the game's time is
// paused and the player can't move. "Cancel" closes it.
class PhoneAppPanel : public UIPanel {
 public:
  Ref<GButton> btn_exit;

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;

  bool TakesKeys() const override { return _canCancel; }
  // What "Cancel" does: closes the panel, or asks first.
  virtual void Cancel();

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void LetGo();

  bool _pauseGame = true;
  bool _addLockInput = true;
  bool _useAudio = true;
  bool _canCancel = true;
  // This panel has raised the pause and the input lock, and must lower them.
  bool _holdsPause = false, _holdsLock = false;
};

}  // namespace seaside
