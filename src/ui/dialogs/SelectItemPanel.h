#pragma once
#include "ui/PhoneAppPanel.h"
#include "ui/dialogs/NumberSetPanel.h"
#include "ui/panels/BegExchangePanel.h"

namespace seaside {

class BegUIPanel;
class GText;

// Lets the player choose an item from a bag, and a number of it.
class SelectItemPanel : public PhoneAppPanel {
 public:
  using FinishSelectItemDelegate = std::function<void(std::shared_ptr<BegItem>, int number)>;

  std::shared_ptr<TBeg> _frombeg;
  bool _canSetNumber = true;
  bool _isSale = false;  // the number may exceed the stack: it counts all stacks of that item
  FinishSelectItemDelegate onFinishSelectItemFunc;
  NumberSetPanel::OnUpdateNumberFunc _numberSetFunc;
  BegExchangePanel::CheckItemIsProhibitFunc checkItemProhibitFunc;

  void SetTitle(std::string_view question);  // until the panel closes
  const std::shared_ptr<BegItem>& ThisSelectItem() const { return _thisSelectItem; }

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  bool IsCostly() const override { return true; }
  void Describe(Fields& fields) override;

 private:
  void OnClickCell(const std::shared_ptr<BegItem>& item);
  void Finish(const std::shared_ptr<BegItem>& item, int number);

  Ref<BegUIPanel> _begpanel;
  Ref<GText> txt_title;
  std::shared_ptr<BegItem> _thisSelectItem;
  int _selectNum = 0;
};

}  // namespace seaside
