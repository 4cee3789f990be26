#pragma once
#include "ui/UIPanel.h"

#include <functional>

namespace seaside {

class GButton;
class GText;

// Asks a question with two answers. The game continues meanwhile.
class ConfirmPanel : public UIPanel {
 public:
  using ConfirmPanelFunc = std::function<void()>;

  ConfirmPanelFunc _confirmFunc, _cancelFunc;
  Ref<GText> txt_content;
  // The caller resets it before asking, because the answer to one question may ask the next.
  bool isAnswered = false;

  // From now on the keys cancel, so that whoever hurries on loses nothing.
  void BeCautious();

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  bool TakesKeys() const override { return true; }
  Ref<Object> FirstSelected() const override;

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void Answer(const ConfirmPanelFunc& answer);
  void SetIsCautious(bool isCautious);

  Ref<GButton> btn_confirm, btn_cancel;
  Ref<Object> _confirmKey, _cancelKey;
  bool _isCautious = false;  // also if Escape has raised the question
};

}  // namespace seaside
