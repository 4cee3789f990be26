/*
 * Turns the records of the prize configuration into the fields of a prize wheel. GetWheelPrizeList
 * reads each record into a slot, and CreateWheelPrize picks the maker by the slot's type. A maker
 * returns a text, a picture and a function, and nothing is paid until that function is called. The
 * functions hold the amount or the item id by value, so they still work when the slot is long
 * gone.
 */
#include "economy/PrizeManager.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "dialog/Talk.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "items/Giving.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {

namespace {

using Type = PrizeManager::WheelPrizeInitStruct::WheelPrizeType;
constexpr float kCheerSeconds = 7;

PrizeManager::Prize Envelope(std::string text, std::function<void()> grant) {
  return std::make_shared<WheelPrize>(
      WheelPrize{std::move(text), Resources().GetSprite("hong_bao"), std::move(grant)});
}

// The wheel needs all its fields: one with an unknown item is a blank.
PrizeManager::Prize Thing(const std::string& itemId, std::function<void()> grant) {
  if (const ItemConfig* row = ItemConfig::GetData(itemId))
    return std::make_shared<WheelPrize>(WheelPrize{row->textName, row->Sprite(), std::move(grant)});
  Log::Warning("there is no item \"" + itemId + "\" to win");
  // The blank replaces `grant` altogether, so the functions given to Thing run only for ids that
  // had a row.
  return PrizeManager::CreateEmptyPrize();
}

}  // namespace

// Keep these in the order of the enumerators: only its place ties a name to its value.
std::vector<const char*> NamesOf(Type) { return {"MONEY", "NONE", "ITEM", "VEHICLE"}; }

void PrizeManager::WheelPrizeInitStruct::Describe(Fields& fields) { FIELDS(_type, _val); }

std::vector<PrizeManager::Prize> PrizeManager::GetWheelPrizeList() {
  std::vector<Prize> prizes;
  for (const Json& record : TotalGameManager::instance->GamedataAssetConfigFile()._prize_config.Items()) {
    // A new slot for each record, so that nothing of the previous record carries over.
    WheelPrizeInitStruct slot;
    FromJson(slot, record, nullptr, "_prize_config", Unknown::Report);
    prizes.push_back(CreateWheelPrize(slot));
  }
  return prizes;
}

PrizeManager::Prize PrizeManager::CreateWheelPrize(const WheelPrizeInitStruct& slot) {
  int money = 0;
  switch (slot._type) {
    case Type::MONEY:
      // An amount that can't be read, such as "abc", becomes a prize of 0 and doesn't depend on
      // what ParseInt left in `money`.
      return CreateMoneyPrize(ParseInt(slot._val, money) ? money : 0);
    case Type::NONE:
      return CreateEmptyPrize();
    case Type::ITEM:
      return CreateItemPrize(slot._val);
    case Type::VEHICLE:
      return CreateVehiclePrize(slot._val);
  }
  // Only a value outside the enum gets here, as each named type returns above.
  return nullptr;
}

PrizeManager::Prize PrizeManager::CreateMoneyPrize(int money) {
  return Envelope(GText::GFormat("现金{0}元", {money}), [money] {
    CommonUIUtils::AddQuickMsg(GText::GFormat("恭喜您获得了现金<color=yellow>{0}</color>元!", {money}),
                               kCheerSeconds);
    Player()->ChangeMoney(static_cast<float>(money));
  });
}

PrizeManager::Prize PrizeManager::CreateEmptyPrize() {
  return Envelope(Word("dont_win"), [] { CommonUIUtils::AddQuickMsg(Word("dont_win_1")); });
}

PrizeManager::Prize PrizeManager::CreateItemPrize(const std::string& itemId) {
  return Thing(itemId, [itemId] {
    CommonUIUtils::AddQuickMsg(GText::GFormat("恭喜您获得了<color=blue>{0}</color>!", {ItemName(itemId)}),
                               kCheerSeconds);
    Give(itemId, 1, /*isRightDownPop=*/true);
  });
}

PrizeManager::Prize PrizeManager::CreateVehiclePrize(const std::string& itemId) {
  return Thing(itemId, [itemId] {
    // If the delivery fails, the player must not be told that the vehicle stands at the door.
    if (!VehicleBase::DeliverToPlayer(
            itemId, TotalGameManager::instance->GamedataAssetConfigFile().vehilce_init_pos_2))
      return;
    talk::Say("后海福利",
              GText::GFormat("恭喜您抽得<color=blue>{0}</color>一台，车已经停在门口了，开着去兜风吧！",
                             {ItemName(itemId)}));
  });
}

}  // namespace seaside
