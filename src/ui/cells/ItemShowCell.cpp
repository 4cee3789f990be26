/*
 * Shows what a purchase needs of one item or of cash, next to what the player holds. Init binds
 * the tooltip once, while SetData can refill the cell at any time, because the tooltip reads the
 * stored id and number when it is called.
 */
#include "ui/cells/ItemShowCell.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/audio/CommonSoundPlayer.h"
#include "economy/Offers.h"
#include "engine/scene/Fields.h"
#include "tables/ItemConfig.h"
#include "ui/cells/CellParts.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

REGISTER_COMPONENT(ItemShowCell);

void ItemShowCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(img_item, txt_number);
}

void ItemShowCell::Init() {
  // A second call would otherwise add the sound to onEnter again and play it twice.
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

void ItemShowCell::SetData(const CommonBuyNeedItem& line) {
  _setItemId = line._need_item_id;
  _setNumber = line._item_number;
  const ItemConfig* row = ItemConfig::GetData(_setItemId);
  SetSprite(img_item, row ? row->Sprite() : nullptr);
  // Cash shows only the price, such as "50"; an item shows held and needed, such as "0/4".
  const std::string count =
      line.IsCash() ? std::to_string(_setNumber) : Format("{0}/{1}", {line.Held(), _setNumber});
  // Holding exactly the needed number is enough: 4/4 isn't red, 3/4 is.
  SetText(txt_number, (line.IsCash() ? "" : ItemName(_setItemId) + " ") +
                          (line.Held() < _setNumber ? "<color=#D5453A>" + count + "</color>" : count));
}

}  // namespace seaside
