#pragma once
#include "ui/UIPanel.h"

#include <vector>

namespace seaside {

class GButton;

// A small dialog that is worked with keys or a pad as well as by hand. "Cancel" on any of its buttons closes
// it.
class CommonInteractUIPanel : public UIPanel {
 public:
  void ShowPanel() override;
  void HidePanel() override;
  // For panels whose buttons change while they are open.
  void ReInitButtonsAndSetSelectGroup();

  bool TakesKeys() const override { return true; }
  Ref<Object> FirstSelected() const override;

  void OnFrame() override;
  void Describe(Fields& fields) override;

 protected:
  std::vector<Ref<GButton>> _allBtns;
  Ref<GButton> _setFirstBtn;  // the one to begin with; the first of all when the template names none
  bool _useAudio = true;
  bool _needGetBtns = true;  // gathers them anew at every opening
};

}  // namespace seaside
