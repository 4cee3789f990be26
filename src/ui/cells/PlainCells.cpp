/*
 * Holds the small behaviour of simple cells: swapping an icon for a key cap with the selection,
 * and fitting a width to a text.
 */
#include "ui/cells/PlainCells.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Ui.h"
#include "ui/cells/CellParts.h"
#include "ui/widgets/KeyCap.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(ScreenSelectionCell);
REGISTER_COMPONENT(AppIconCell);
REGISTER_COMPONENT(TwoTxtCell);
REGISTER_COMPONENT(ChoiceItemCell);
constexpr float kNameMargin = 50;
}  // namespace

void ScreenSelectionCell::ShowKey(bool isShown) {
  // The key and the type icon swap places: exactly one of them is active. If key caps aren't shown
  // at all, the icon stays even on the selected cell.
  const bool hasKey = isShown && KeyCap::AreShown();
  Host().Child("key")->SetActive(hasKey);
  img_type->Host().SetActive(!hasKey);
}

// While it was hidden, nobody told it that another one was selected.
void ScreenSelectionCell::OnEnable() {
  GButton::OnEnable();
  ShowKey(Ui::instance().Selected() == Ref<Object>(Host()));
}

void ScreenSelectionCell::OnSelect() {
  GButton::OnSelect();
  ShowKey(true);
}

void ScreenSelectionCell::OnDeselect() {
  GButton::OnDeselect();
  ShowKey(false);
}

void ScreenSelectionCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(txt_content, img_type);
}

void TwoTxtCell::Describe(Fields& fields) { FIELDS(txt_name, txt_desc); }

void ChoiceItemCell::SetStr(std::string_view text) {
  if (!txt_name) return;
  // The text must be set before measuring, or the width would fit the previous one.
  txt_name->SetText(GText::GetLocalizeText(text));
  Rect* rect = Rect::Of(Host());
  // Only the width changes: a text 120 wide gives a cell of 170, at the old height.
  rect->SetSize({txt_name->PreferredSize().x + kNameMargin, rect->Size().y});
}

}  // namespace seaside
