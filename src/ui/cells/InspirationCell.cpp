/*
 * Shows inspiration tags by looking their ids up in the IdeaConfig table. In the cell with a
 * number, both setters store their value and redraw everything through UpdateUI, so they can be
 * called in either order.
 */
#include "ui/cells/InspirationCell.h"

#include "engine/scene/Fields.h"
#include "tables/IdeaConfig.h"
#include "ui/cells/CellParts.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(InspirationShowCell);
REGISTER_COMPONENT(InspirationTagUICell);

// Null for an id without a row, which makes SetSprite hide the image.
const Picture* IconOf(const std::string& tagId) {
  const IdeaConfig* row = IdeaConfig::GetData(tagId);
  return row ? &Pictures::instance().Get(row->TexturePath) : nullptr;
}

}  // namespace

void InspirationShowCell::Describe(Fields& fields) {
  TitleToggleCell::Describe(fields);
  FIELDS(img_tag, _circle, txt_number);
}

void InspirationShowCell::OnStart() {
  // The function reads _tagId when it is called, so the tooltip follows later changes of the id
  // without being bound again.
  FloatWindowPanel::InitButtonOnEnterShowInfo(this, [this]() -> std::optional<FloatInfo> {
    const IdeaConfig* row = IdeaConfig::GetData(_tagId);
    if (!row) return {};
    return FloatInfo{.title = row->Name, .desc = row->Desc};
  });
}

void InspirationShowCell::SetInspirationTagID(std::string id) {
  _tagId = std::move(id);
  UpdateUI();
}

void InspirationShowCell::SetNumber(int number) {
  _number = number;
  UpdateUI();
}

void InspirationShowCell::UpdateUI() {
  SetSprite(img_tag, IconOf(_tagId));
  SetShown(_circle, _number != 0);
  SetText(txt_number, std::to_string(_number));
}

void InspirationTagUICell::Describe(Fields& fields) { FIELDS(img_tag); }

void InspirationTagUICell::ReInit() {
  // Hides only the picture. The stored id stays until SetTInspirationTag replaces it, which also
  // shows the image again if the id has a picture.
  if (img_tag) img_tag->SetEnabled(false);
}

void InspirationTagUICell::SetTInspirationTag(std::string id) {
  _inspirationTag = std::move(id);
  SetSprite(img_tag, IconOf(_inspirationTag));
}

}  // namespace seaside
