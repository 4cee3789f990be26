/*
 * Ties the game's pause and the player's input lock to the opening and closing of a panel.
 * ShowPanel raises what the settings ask for and notes it; HidePanel gives back just that through
 * LetGo. The exit button and the "Cancel" key both end in Close, which reaches HidePanel by way of
 * UIManager.
 */
#include "ui/PhoneAppPanel.h"

#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "core/time/ClockManager.h"
#include "engine/scene/Fields.h"
#include "player/PlayerController.h"
#include "player/input/MouseInputManager.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/panels/hud/DownDialogPanel.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(PhoneAppPanel);

void PhoneAppPanel::Init() {
  UIPanel::Init();
  if (btn_exit) btn_exit->onClick.Add(this, [this] { Close(); });
}

void PhoneAppPanel::ShowPanel() {
  UIPanel::ShowPanel();
  if (_useAudio) PlaySound("app_open");
  if (_pauseGame) {
    ClockManager::instance->AddPauseGame();
    _holdsPause = true;
  }
  if (_addLockInput) {
    Hero().AddLockPlayerInput();
    _holdsLock = true;
  }
  if (const Ref<MouseInputManager> mouse = MouseInputManager::instance) mouse->SetThisSceneButton(nullptr);
}

void PhoneAppPanel::HidePanel() {
  UIPanel::HidePanel();
  if (_useAudio) PlaySound("app_close");
  LetGo();
}

void PhoneAppPanel::LetGo() {
  // Exchange clears the note as it reads it, so a second call lowers nothing twice and the counts
  // of other holders stay right.
  if (std::exchange(_holdsPause, false)) ClockManager::instance->RemovePauseGame();
  if (std::exchange(_holdsLock, false)) Hero().RemoveLockPlayerInput();
}

void PhoneAppPanel::OnFrame() {
  if (!_canCancel || TotalGameManager::instance->IsInWaitToStartGame() || !IsCancelled()) return;
  // While the dialogue is shown, "Cancel" doesn't close the app.
  const auto dialog = UIManager::instance->GetPanel<DownDialogPanel>();
  if (!dialog || !dialog->_isShow) Cancel();
}

void PhoneAppPanel::Cancel() {
  if (_canCancel) Close();
}

void PhoneAppPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(btn_exit, _pauseGame, _addLockInput, _useAudio, _canCancel);
}

}  // namespace seaside
