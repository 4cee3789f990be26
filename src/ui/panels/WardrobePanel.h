#pragma once
#include "ui/PhoneAppPanel.h"
#include "ui/panels/BegExchangePanel.h"

namespace seaside {

// Changing clothes at a wardrobe: a click puts a piece on, or hangs it back.
class WardrobePanel : public PhoneAppPanel {
 public:
  std::shared_ptr<TBeg> _setWardrobeBeg;
  BegExchangePanel::CheckItemIsProhibitFunc checkItemProhibitFunc;

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  // While nothing hangs in it, a press would take off what one wears.
  bool IsCostly() const override;
  void Describe(Fields& fields) override;

 private:
  void HangUp(std::shared_ptr<BegItem> item);

  Ref<BegUIPanel> _wardrobeBegUI, _equipBegUI;
  Ref<GButton> _btn_sort;
};

}  // namespace seaside
