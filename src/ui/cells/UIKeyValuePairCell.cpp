/*
 * Writes a localized name and text into two labels and fits the height of the cell to them.
 */
#include "ui/cells/UIKeyValuePairCell.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "ui/cells/CellParts.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(UIKeyValuePairCell);
constexpr float kSpace = 5;
}  // namespace

void UIKeyValuePairCell::Describe(Fields& fields) { FIELDS(txt_key, txt_value); }

void UIKeyValuePairCell::SetKVPair(KeyValueStringPair pair) {
  _kvpair = std::move(pair);
  if (!txt_key || !txt_value) return;
  txt_key->SetText(GText::GetLocalizeText(_kvpair.key));
  txt_value->SetText(GText::GetLocalizeText(_kvpair.value));
  Rect& value = txt_value->GetRect();
  // The preferred height is read after the text is set, because it depends on it. A text 40 high
  // under a name 20 high makes the cell 65 high.
  value.SetSize({value.Size().x, txt_value->PreferredSize().y});
  Rect& cell = *Rect::Of(Host());
  cell.SetSize({cell.Size().x, value.Size().y + txt_key->GetRect().Size().y + kSpace});
}

}  // namespace seaside
