#include "ui/cells/PlainCells.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "ui/cells/CellParts.h"

namespace seaside {

namespace {
const ComponentType types[] = {ComponentType::Of<ScreenSelectionCell>("ScreenSelectionCell"),
                               ComponentType::Of<AppIconCell>("AppIconCell"),
                               ComponentType::Of<TwoTxtCell>("TwoTxtCell"),
                               ComponentType::Of<ChoiceItemCell>("ChoiceItemCell")};
constexpr float kMargin = 50;
}  // namespace

void ScreenSelectionCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  fields("txt_content", txt_content);
  fields("img_type", img_type);
}

void TwoTxtCell::Describe(Fields& fields) {
  fields("txt_name", txt_name);
  fields("txt_desc", txt_desc);
}

void ChoiceItemCell::SetStr(std::string_view text) {
  if (!txt_name) return;
  txt_name->SetText(GText::GetLocalizeText(text));
  Rect* rect = Rect::Of(Host());
  rect->SetSize({txt_name->PreferredSize().x + kMargin, rect->Size().y});
}

}  // namespace seaside
