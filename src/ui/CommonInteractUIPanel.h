#pragma once
#include "ui/UIPanel.h"

#include <vector>

namespace seaside {

class GButton;

// A small dialog that works with keys and a pad as well as with the pointer. "Cancel" on any of its buttons
// closes the dialog.
class CommonInteractUIPanel : public UIPanel {
 public:
  void ShowPanel() override;
  void HidePanel() override;
  // Call it when the panel's buttons have changed while it is open.
  void ReInitButtonsAndSetSelectGroup();

  bool TakesKeys() const override { return true; }
  Ref<Object> FirstSelected() const override;

  void OnFrame() override;
  void Describe(Fields& fields) override;

 protected:
  std::vector<Ref<GButton>> _allBtns;
  Ref<GButton> _setFirstBtn;  // selected first; if the template names none, the first button is
  bool _useAudio = true;
  bool _needGetBtns = true;  // looks for the buttons each time the panel opens
};

}  // namespace seaside
