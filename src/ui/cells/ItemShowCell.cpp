#include "ui/cells/ItemShowCell.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/audio/CommonSoundPlayer.h"
#include "engine/scene/Fields.h"
#include "tables/ItemConfig.h"
#include "ui/cells/CellParts.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

REGISTER_COMPONENT(ItemShowCell);

void ItemShowCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  fields("img_item", img_item);
  fields("txt_number", txt_number);
}

void ItemShowCell::Init() {
  if (std::exchange(_isInit, true)) return;
  FloatWindowPanel::InitButtonOnEnterShowInfo(this, [this] {
    const ItemConfig* row = ItemConfig::GetData(_setItemId);
    return FloatInfo{.title = GText::GetLocalizeText(row ? row->textName : ""),
                     .desc = GText::GFormat("需要数量:{0}", {_setNumber})};
  });
  onEnter.Add([] {
    if (CommonSoundPlayer::instance) PlaySound("select");
  });
}

void ItemShowCell::SetData(std::string itemId, int number) {
  _setItemId = std::move(itemId);
  _setNumber = number;
  const ItemConfig* row = ItemConfig::GetData(_setItemId);
  SetSprite(img_item, row ? row->Sprite() : nullptr);
  SetText(txt_number, std::to_string(number));
}

}  // namespace seaside
