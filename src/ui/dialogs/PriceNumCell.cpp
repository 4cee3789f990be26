/*
 * Shows a digit by tinting segment images. The buttons and the up and down keys go through Step to
 * SetThisNum, which wraps the number and recolours the segments. Init binds the buttons and paints
 * the first digit.
 */
#include "ui/dialogs/PriceNumCell.h"

#include "core/Game.h"
#include "core/audio/CommonSoundPlayer.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"

#include <string_view>

namespace seaside {

namespace {
REGISTER_COMPONENT(PriceNumCell);
// The row is the digit, and its characters are the indices of the lit images in _num_img_list. Row
// 1 is "14": upper right and lower right.
constexpr std::string_view kSegments[] = {"012456", "14",     "01356", "01346",   "1234",
                                          "02346",  "023456", "014",   "0123456", "012346"};
}  // namespace

void PriceNumCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(_num_img_list, btn_add, btn_delete, col_num_show, col_num_hide);
  fields.Read("ThisNum", [this] { return _thisNum; });
}

void PriceNumCell::Init() {
  if (btn_add) btn_add->onClick.Set(this, [this] { Step(1); });
  if (btn_delete) btn_delete->onClick.Set(this, [this] { Step(-1); });
  SetThisNum(_thisNum);
}

bool PriceNumCell::OnMove(Vec2 direction) {
  // Sideways moves are left to the button.
  if (direction.y == 0) return GButton::OnMove(direction);
  Step(direction.y > 0 ? 1 : -1);
  return true;
}

void PriceNumCell::Step(int way) {
  SetThisNum(_thisNum + way);
  if (CommonSoundPlayer::instance) PlaySound("tick");
}

void PriceNumCell::SetThisNum(int number) {
  // The remainder of a negative number is negative in C++, hence the added 10: -1 gives -1 + 10 =
  // 9, and 10 gives 0.
  _thisNum = (number % 10 + 10) % 10;
  for (size_t i = 0; i < _num_img_list.size(); ++i) {
    const bool isLit = kSegments[_thisNum].find(static_cast<char>('0' + i)) != std::string_view::npos;
    if (_num_img_list[i]) _num_img_list[i]->SetTint(isLit ? col_num_show : col_num_hide);
  }
}

}  // namespace seaside
