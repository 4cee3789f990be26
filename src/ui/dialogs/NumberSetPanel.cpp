/*
 * Lets the player set a number with buttons or by typing. Each way ends in SetThisNum, which
 * limits the number, redraws it and reports it to _onUpdateNumber. Confirming hands the number to
 * onFinishSetNumber, while going back closes the panel without calling it. maxNum and
 * _onUpdateNumber must be set before ShowPanel, which already uses them for the starting number.
 */
#include "ui/dialogs/NumberSetPanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Ui.h"
#include "player/PlayerController.h"
#include "ui/widgets/GButton.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(NumberSetPanel);

// Returns 0 for a text that isn't a whole number, and the largest int for a number that is too large.
int ToNumber(std::string_view typed) {
  constexpr char32_t kWideZero = U'\uFF10';  // some input methods write wide digits
  std::u32string signs = ToUtf32(typed);
  // Wide digits keep their distance from zero: U+FF13 becomes '3'.
  for (char32_t& sign : signs)
    if (sign >= kWideZero && sign <= kWideZero + 9) sign = U'0' + (sign - kWideZero);
  const std::string narrow = ToUtf8(signs);
  std::string_view text = Trim(narrow);
  if (text.starts_with('+')) text.remove_prefix(1);
  const bool isNegative = text.starts_with('-');
  if (isNegative) text.remove_prefix(1);
  // After the sign only digits may remain, so "", "-" and "3.5" all give 0.
  if (text.empty() || text.find_first_not_of("0123456789") != std::string_view::npos) return 0;
  int64_t number = 0;
  // Limiting at each step keeps the 64-bit product far from overflow however long the text is:
  // 99999999999 ends as 2147483647. The negated limit fits an int, too.
  for (const char digit : text) number = std::min<int64_t>(number * 10 + digit - '0', INT32_MAX);
  return static_cast<int>(isNegative ? -number : number);
}

}  // namespace

void NumberSetPanel::Init() {
  CommonInteractUIPanel::Init();
  const auto bind = [this](const Ref<GButton>& button, std::function<void()> press) {
    button->onClick.Add(this, [press = std::move(press)] {
      press();
      PlaySound("click_2");
    });
  };
  // Takes a function rather than a number, so that the value is worked out at the click, from the
  // current _thisNum and maxNum.
  const auto bindNumber = [this, bind](const Ref<GButton>& button, std::function<int()> number) {
    bind(button, [this, number = std::move(number)] {
      SetThisNum(number());
      // With keys the selection stays on the button, so that it can be pressed again.
      if (Ui::instance().SelectedByKeys()) return;
      Keys().MoveTo(btn_confirm->Host());  // the number was clicked; the next key is for the answer
      Ui::instance().Select(btn_confirm->Host());
    });
  };
  bindNumber(btn_add, [this] { return _thisNum + 1; });
  bindNumber(btn_delete, [this] { return _thisNum - 1; });
  bindNumber(btn_max, [this] { return maxNum; });
  bindNumber(btn_min, [] { return 0; });
  bind(btn_back, [this] { Close(); });
  bind(btn_confirm, [this] {
    // Set before the callback, which may reset it to ask for another number. The panel then stays
    // open. The callback is copied because it may be replaced during its own call.
    isAnswered = true;
    if (const FinishNumberSetDelegate finish = onFinishSetNumber) finish(_thisNum);
    if (isAnswered) Close();
  });
  // Emptying the field doesn't change the number, because onChange ignores an empty text.
  btn_set_number->onClick.Add(this, [this] {
    _input_field->Host().SetActive(true);
    _input_field->SetText("");
    _input_field->Focus();
  });
  _input_field->Host().SetActive(false);
  // Each keystroke is limited at once: typing 150 with a maximum of 99 gives 1, 15 and then 99.
  _input_field->onChange.Add(this, [this](const std::string& typed) {
    if (!typed.empty()) SetThisNum(ToNumber(typed));  // the question above names the number, too
  });
  _input_field->onEndEdit.Add(this, [this](const std::string&) { OnEndEdit(); });
}

void NumberSetPanel::OnEndEdit() {
  // Who leaves without typing keeps the number, which an empty field would hide.
  if (!_input_field->Text().empty()) SetThisNum(ToNumber(_input_field->Text()));
  _input_field->Host().SetActive(false);
  if (_input_field->IsReturnDown()) Ui::instance().Select(btn_confirm->Host());  // for the next Return
}

void NumberSetPanel::SetThisNum(int number) {
  // The maximum is applied last, so the starting 1 becomes 0 when maxNum is 0.
  _thisNum = std::min(std::max(number, 0), maxNum);
  updateUI();
}

void NumberSetPanel::updateUI() {
  txt_number->SetText(std::to_string(_thisNum));
  if (_onUpdateNumber) _onUpdateNumber(_thisNum, txt_content);
}

void NumberSetPanel::ShowPanel() {
  CommonInteractUIPanel::ShowPanel();
  // HidePanel releases this lock, so each showing needs its hiding before the hero can be
  // controlled again.
  Hero().AddLockPlayerInput();
  SetThisNum(1);
}

void NumberSetPanel::HidePanel() {
  CommonInteractUIPanel::HidePanel();
  Hero().RemoveLockPlayerInput();
  // The panel may close in the middle of typing, and the field must be hidden at the next showing.
  _input_field->Host().SetActive(false);
}

void NumberSetPanel::Describe(Fields& fields) {
  CommonInteractUIPanel::Describe(fields);
  FIELDS(btn_add, btn_delete, btn_max, btn_min, btn_set_number, btn_confirm, btn_back, _input_field,
         txt_number, txt_content);
  fields.Read("ThisNum", [this] { return _thisNum; });
}

}  // namespace seaside
