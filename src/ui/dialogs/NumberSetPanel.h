#pragma once
#include "ui/CommonInteractUIPanel.h"

#include <functional>

namespace seaside {

class GText;
class InputField;

// Asks for a number from 0 to a maximum.
class NumberSetPanel : public CommonInteractUIPanel {
 public:
  using FinishNumberSetDelegate = std::function<void(int)>;
  using OnUpdateNumberFunc = std::function<void(int, Ref<GText> caption)>;

  FinishNumberSetDelegate onFinishSetNumber;
  OnUpdateNumberFunc _onUpdateNumber;  // updates the caption at each change
  int maxNum = 99;
  // The caller resets it before asking, because the answer may ask for the next number.
  bool isAnswered = false;

  int ThisNum() const { return _thisNum; }
  void SetThisNum(int number);

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  void updateUI();
  void OnEndEdit();

  int _thisNum = 0;
  Ref<GButton> btn_add, btn_delete, btn_max, btn_min, btn_set_number, btn_confirm, btn_back;
  Ref<InputField> _input_field;  // for typing the number; hidden until the player clicks the number
  Ref<GText> txt_number, txt_content;
};

}  // namespace seaside
