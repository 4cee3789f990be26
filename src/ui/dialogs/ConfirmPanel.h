#pragma once
#include "ui/UIPanel.h"

#include <functional>

namespace seaside {

class GButton;
class GText;

// Asks whether the player is sure. Keys begin on "Cancel", so that whoever hurries on loses nothing. The game
// continues meanwhile.
class ConfirmPanel : public UIPanel {
 public:
  using ConfirmPanelFunc = std::function<void()>;

  ConfirmPanelFunc _confirmFunc, _cancelFunc;
  Ref<GText> txt_content;
  // The caller resets it before asking, because the answer to one question may ask the next.
  bool isAnswered = false;
  bool asksToLeave = false;  // the question is whether to leave the game

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  bool TakesKeys() const override { return true; }

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void Answer(const ConfirmPanelFunc& answer);

  Ref<GButton> btn_confirm, btn_cancel;
};

}  // namespace seaside
