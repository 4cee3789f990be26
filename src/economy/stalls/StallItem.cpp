/*
 * Fills a stall's bag from its supply rows each day and saves the stall's settings, but not its
 * goods. Init makes the bag and has to run first, as the methods that handle goods use the bag
 * without a test. It reads the capacity at that moment, so a saved capacity must be loaded before
 * it to shape the bag.
 */
#include "economy/stalls/StallItem.h"

#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/time/G_Time.h"
#include "economy/Counter.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"
#include "world/objects/SceneItem.h"

namespace seaside {

REGISTER_COMPONENT(StallItem);

void StallItem::Init() {
  _stallBeg = std::make_shared<TBeg>(nullptr, "", _stall_capacity);
  // The bag takes its name from the table row of the stand's item, or from the stand itself if
  // there is no row. Without a SceneItem the name stays empty.
  if (const Ref<SceneItem> stand = Host().Get<SceneItem>()) {
    const ItemConfig* row = ItemConfig::GetData(stand->_OwnBegItemId);
    _stallBeg->SetTxtName(row ? row->textName : stand->GetTxtName());
  }
  Clock().dayUpdate.Set(this, [this] { DaySuppleItems(); });
  DaySuppleItems();
}

void StallItem::DaySuppleItems() {
  // Goods left over from the day before are dropped, so the stock doesn't pile up.
  ClearAllItems();
  for (const StallSupplyItemInfo& row : _dayStallSupplyItemList)
    _stallBeg->AddItem(counter::Goods(row._itemId, row._price_ratio, row.number));
}

void StallItem::ClearAllItems() { _stallBeg->RemoveAllItems(); }
void StallItem::RemoveItemFromBeg(const std::shared_ptr<BegItem>& item) { _stallBeg->RemoveItem(item); }

Json StallItem::ArchiveSave() {
  Json json = Json::MakeObject(
      {{"stall_capacity", _stall_capacity}, {"record_list", Json::MakeArray()}, {"can_bargin", _canBargin}});
  // The owner is saved by UUID, and the key is left out when there is none.
  if (_ownPlayer) json["owning_player"] = _ownPlayer->_player->UUID();
  return json;
}

void StallItem::ArchiveLoad(const Json& json) {
  // A missing key keeps the present value.
  _stall_capacity = json.Get("stall_capacity", _stall_capacity);
  _canBargin = json.Get("can_bargin", _canBargin);
  if (!json.Has("owning_player")) return;
  // The player must already be known to PawnManager. If the UUID finds nobody, the owner stays as
  // it was.
  if (const auto owner = PawnManager::instance->GetPlayerByUUID(json.Get("owning_player", 0)))
    _ownPlayer = owner->Controller();
}

void StallSupplyItemInfo::Describe(Fields& fields) { FIELDS(_itemId, _price_ratio, number); }

void StallItem::Describe(Fields& fields) { FIELDS(_stall_capacity, _canBargin, _dayStallSupplyItemList); }

}  // namespace seaside
