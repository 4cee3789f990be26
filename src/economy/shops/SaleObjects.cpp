/*
 * Puts goods, vehicles, counters and sponsored displays into the scene and sells what they offer.
 * InitFunc prepares a display's texts, options or stock, and the click handlers build the answers
 * whose callbacks do the buying. Those purchases check their conditions first and pay only when
 * nothing can refuse any more. The two sponsored displays fetch a record in InitFunc and fill
 * their fields when the answer arrives, so a click must also work with fields that are still
 * empty.
 */
#include "economy/shops/SaleObjects.h"

#include "characters/PawnActivity.h"
#include "characters/PawnManager.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/KeptText.h"
#include "core/TotalGameManager.h"
#include "dialog/Talk.h"
#include "economy/Counter.h"
#include "economy/shops/Shop.h"
#include "economy/shops/WeeklySales.h"
#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/Fields.h"
#include "front/LinkConfigManager.h"
#include "front/ShowPawn.h"
#include "items/Giving.h"
#include "items/bags/FullBag.h"
#include "items/bags/TBeg.h"
#include "platform/Platform.h"
#include "social/mail/MailManager.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/widgets/GSceneText.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {

namespace {

using namespace counter;

REGISTER_COMPONENT(SII_SaleItem);
REGISTER_COMPONENT(SII_SaleVehicle);
REGISTER_COMPONENT(SII_RestruantStall);
REGISTER_COMPONENT(SII_Shop);
REGISTER_COMPONENT(SII_CoralLamp);
REGISTER_COMPONENT(SII_MLRSepcial);
REGISTER_COMPONENT(SII_SpecialFurniture);

BalingWeeklySaleManager& WeeklySale() { return MailManager::instance->BalingWeeklySale(); }
CommonOption Leave() {
  return WayOut({Word("exit"), [] {}});
}
// The address is captured by value, because the option can be chosen after the caller's string is
// gone.
CommonOption Link(const std::string& text, const std::string& address) {
  return {text, [address] { Platform::instance().links->Open(address); }};
}

}  // namespace

// Single things

void SII_SaleItem::InitFunc() {
  SceneInteractItem::InitFunc();
  const ItemConfig* row = ItemConfig::GetData(_OwnBegItemId);
  // The description is replaced only if the item has a table row and the flag is set. Otherwise
  // the text from the scene stays.
  if (row && _useNormalItemDesc) select_panel_desc = KeptText("{0},售价：{1}", {row->textName, _price});
}

// The price is fixed, so the reference price plays no part. Other ids get kNotSold.
int SII_SaleItem::LowestPrice(std::string_view itemId, int) const {
  return itemId == _OwnBegItemId ? _price : kNotSold;
}

std::string SII_SaleItem::GetTxtName() { return ItemName(_OwnBegItemId); }

void SII_SaleItem::OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController>) {
  _sceneInteractOptionList = {Costly({Word("buy"), While(this, [this] { Buy(); })}), Leave()};
}

// The bag and the money are checked before Pay, so a refusal leaves both untouched. The sold item
// is created afresh, and the one on display stays for the next buyer.
void SII_SaleItem::Buy() {
  if (!_canBuy) return CommonUIUtils::AddQuickMsg("相关功能正在开发中,将于近日推出,敬请期待");
  if (MainBag()->GetIsFull()) return TellBagIsFull(Word("beg_full_4"));
  if (!CanAfford(_price)) return talk::Say(_shopName, talk::Prompt("money_not_enough"));
  Pay(_price);
  MainBag()->AddItem(std::make_shared<BegItem>(_OwnBegItemId, *Player()));
}

void SII_SaleItem::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_price, _shopName, _canBuy, _useNormalItemDesc);
}

// Vehicles

int SII_SaleVehicle::Price() const { return WeeklySale().GetPurchasePrice(_OwnBegItemId, set_price); }

int SII_SaleVehicle::LowestPrice(std::string_view itemId, int) const {
  // This is the sale price even while no discount runs, whereas Price() follows the current state
  // of the weekly sale.
  return itemId == _OwnBegItemId ? BalingWeeklySaleManager::SalePrice(set_price) : kNotSold;
}

std::string SII_SaleVehicle::GetInteractionDescription(const std::string& itemDescription) {
  const std::string praise = GText::GetLocalizeText(itemDescription) + "\n";
  if (!WeeklySale().IsDiscounted(_OwnBegItemId)) return praise + GText::GFormat("现在只需{0}！", {Price()});
  return praise +
         GText::GFormat(
             "<color=yellow>八棱限时特卖，{0}全色系八折！原价{1}，现价仅需{2}。优惠仅限本轮24个游戏小时。</"
             "color>",
             {GText::GetLocalizeText(WeeklySale().VehicleKindName()), set_price, Price()});
}

// The price is read once, so the option's text and the amount handed to Buy agree even if the sale
// changes while the menu is open.
void SII_SaleVehicle::OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController>) {
  const int price = Price();
  const std::string buy =
      WeeklySale().IsDiscounted(_OwnBegItemId) ? GText::GFormat("购买（八折价：{0}）", {price}) : Word("buy");
  _sceneInteractOptionList = {Costly({buy, While(this, [this, price] { Buy(price); })}), Leave()};
}

void SII_SaleVehicle::Buy(int shownPrice) {
  // The discount may start or end between the menu and the click. If the menu was built at 800 and
  // Price() now returns 1000, the purchase stops and the player has to look again.
  if (shownPrice != Price()) return CommonUIUtils::AddQuickMsg("车辆优惠已变化，请重新查看价格。");
  if (!CanAfford(shownPrice)) return talk::Say(Word("ba_leng_qi_che"), talk::Prompt("money_not_enough"));
  // Delivery comes before payment, so a vehicle that can't be delivered costs nothing.
  if (!VehicleBase::DeliverToPlayer(_OwnBegItemId,
                                    TotalGameManager::instance->GamedataAssetConfigFile().vehicle_init_pos))
    return;
  Pay(shownPrice);
  talk::Say(Word("ba_leng_qi_che"), talk::Prompt("vehicle_buy_success"));
}

void SII_SaleVehicle::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(set_price);
}

// Counters

void SII_RestruantStall::InitFunc() {
  SceneInteractItem::InitFunc();
  // The restaurant is looked up once, here, but its supply bag is asked for at each click. Without
  // a restaurant above this object, the option does nothing.
  _sceneInteractOptionList = {{Word("order"), [restaurant = Host().GetAbove<Resturant>()] {
                                 if (restaurant)
                                   CommonUIUtils::ShowNewCommonBuyPanel(restaurant->SupplyBeg(),
                                                                        restaurant->WorkPlaceName());
                               }}};
}

void SII_Shop::InitFunc() {
  SceneInteractItem::InitFunc();
  // The option is appended, so those already in the list stay. The restaurant stall and the
  // furniture catalogue replace the list instead.
  _sceneInteractOptionList.emplace_back(
      Word("buy_1"), [] { Player()->Controller()->AddActGroup(PawnActivity::Create({})); });
}

void SII_CoralLamp::InitFunc() {
  SceneInteractItem::InitFunc();
  // The stock is built once at this point. Later changes to the ids or to reference prices need
  // another call of RefreshSaleItems.
  RefreshSaleItems();
  _sceneInteractOptionList = {
      {_optionName.empty() ? GetTxtName() : _optionName, While(this, [this] { OpenStore(); })}};
}

// Starting from an empty list keeps a repeated call from doubling the goods. Ids without a table
// row are skipped, so one unknown id doesn't spoil the rest.
void SII_CoralLamp::RefreshSaleItems() {
  _saleItems.clear();
  for (const std::string& id : AkeaFurnitureIds) {
    const ItemConfig* row = ItemConfig::GetData(id);
    if (!row) continue;
    // A reference price of 15 gives 144 / 10 = 14, and 10 gives 99 / 10 = 9. A reference price of
    // 0 would give 0, which the lower bound raises to 1.
    const int price = std::max(1, (row->Reference_Price * 9 + 9) / 10);  // nine tenths, rounded up
    _saleItems.push_back(std::make_shared<CommonBuyItem>(CommonBuyItem(row->ID, {{"xian_jin", price}})));
  }
}

void SII_CoralLamp::OpenStore() {
  // An empty catalogue gives a short message instead of a panel without goods.
  if (_saleItems.empty()) return CommonUIUtils::AddQuickMsg(_emptyTips);
  CommonUIUtils::ShowCommonItemBuyPanel(_saleItems, _storeName);
}

void SII_CoralLamp::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_optionName, _storeName, AkeaFurnitureIds);
}

// What the server chooses

void SII_MLRSepcial::InitFunc() {
  SceneInteractItem::InitFunc();
  UpdateSelfIsShowStatus();
  Platform::instance().cloudObjects->Fetch(
      "mlr_special", _set_special_id, this, [this](const Answer<CloudObject>& answer) {
        // A request that succeeds can still bring no record, which shows in the empty objectId.
        // Both cases hide the stand.
        if (!answer.Succeeded() || answer.value.objectId.empty()) return Host().SetActive(false);
        const Json& record = answer.value.fields;
        _url_str = record.Get("url_str", "");
        _desc = record.Get("desc", "");
        // The left figure must be set in the scene. The right one may be missing only if
        // _is_only_left is true, because nothing else keeps it from being used.
        Dress(*_left_pawn, record.Get("left_equip_str", ""), _leftHairColorPreset);
        if (!_is_only_left) Dress(*_right_pawn, record.Get("right_equip_str", ""), _rightHairColorPreset);
      });
}

// The figures move only while somebody can see them.
void SII_MLRSepcial::UpdateSelfIsShowStatus() {
  // Inactive children are included, so their animators already have the right state when they are
  // shown later.
  for (const Ref<Animator>& animator : Host().AllBelow<Animator>(Inactive::Include))
    animator->SetEnabled(SelfIsShow());
}

// The outfit is a list of item ids joined by '&'. For "a&b" with no table row for b, only a is
// worn. Colours are updated last, after the clothes and the hair have been set.
void SII_MLRSepcial::Dress(ShowPawn& figure, std::string_view outfit, int hairColor) const {
  std::vector<std::string> ids;
  for (const std::string_view id : Split(Trim(outfit), '&'))
    if (ItemConfig::GetData(id)) ids.emplace_back(id);
  if (_has_equip_id) figure.SetPeopleEquipIdList(ids);
  if (_overrideHairColor) figure.SetHairCol(hairColor);
  figure.UpdateCol();
}

void SII_MLRSepcial::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  std::vector<CommonOption> answers;
  // Until the record arrives, _url_str is empty and the dialogue offers just the way back.
  if (LinkConfigManager::Usefdian() && !_url_str.empty())
    answers.push_back(Link("<color=#CB639E>前往支持</color>", _url_str));
  answers.emplace_back("返回", nullptr);
  talk::Say(_station_name, _desc, answers);
}

void SII_MLRSepcial::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_set_special_id, _station_name, _left_pawn, _right_pawn, _has_equip_id, _is_only_left,
         _overrideHairColor, _leftHairColorPreset, _rightHairColorPreset);
}

// Everything but the digits is dropped, so "1,200元" becomes 1200. A text without digits, or one
// that ParseInt rejects, gives 0, which callers treat as having no cash price.
int SII_SpecialFurniture::ParsePriceToInt(std::string_view text) {
  std::string digits(text);
  std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
  int price = 0;
  return ParseInt(digits, price) ? price : 0;
}

// Numbers count as true unless they are zero. Texts count as true if they spell "true" in any case
// or contain a number other than zero: "TRUE" and "1" are true, "0", "yes" and the empty text are
// false. Values of other kinds are treated like the empty text.
bool SII_SpecialFurniture::GetBool(const Json& value) {
  if (value.IsBool()) return value.AsBool();
  if (value.IsNumber()) return value.AsDouble() != 0;
  std::string text = value.IsText() ? value.AsText() : "";
  for (char& letter : text)
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  return text == "true" || ParsePriceToInt(text) != 0;
}

void SII_SpecialFurniture::InitFunc() {
  SceneInteractItem::InitFunc();
  // Without an id there is nothing to ask for, so the object is hidden before any request.
  if (_specialId.empty()) {
    Log::Warning("SII_SpecialFurniture missing special id, disable object.");
    return Host().SetActive(false);
  }
  Platform::instance().cloudObjects->Fetch(
      "akea_special", _specialId, this, [this](const Answer<CloudObject>& answer) {
        // Only a failed request is logged. A successful answer without a record hides the object
        // silently.
        if (!answer.Succeeded())
          Log::Warning("Failed to fetch akea_special entry: " + _specialId + " -> " + answer.error);
        if (!answer.Succeeded() || answer.value.objectId.empty()) return Host().SetActive(false);
        const CloudObject& record = answer.value;
        _itemId = record.Text("item_id");
        _priceRaw = record.Text("price");
        _desc = record.Text("desc");
        _supportLink = record.Text("link");
        _priceCashValue = ParsePriceToInt(_priceRaw);
        // Needs the price parsed just above. A price text without digits gives 0 and switches the
        // cash purchase off, even if the record allows it.
        _hasCashPurchase = GetBool(record.fields["has_xianjin"]) && _priceCashValue >= 1;
        UpdateTextDisplays();
      });
}

// The price tag shows the server's text unchanged, not the parsed number that is charged. For an
// unknown item the name becomes "--" and the picture keeps its sprite.
void SII_SpecialFurniture::UpdateTextDisplays() {
  if (_priceText) _priceText->SetText(_priceRaw.empty() ? "--" : _priceRaw);
  const ItemConfig* row = ItemConfig::GetData(_itemId);
  if (_nameText) _nameText->SetText(row ? row->textName : "--");
  if (row && _picture) _picture->SetSprite(row->Sprite());
}

void SII_SpecialFurniture::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  std::vector<CommonOption> answers;
  // The cash answer, the support link and the description are independent of each other, so a
  // record may fill any of them. An empty description gets a default text, also before the record
  // has arrived.
  if (_hasCashPurchase && !_itemId.empty())
    answers.push_back(Costly({GText::GFormat("使用<color=#FFD653>{0}现金</color>购买", {_priceRaw}),
                              While(this, [this] { TryPurchaseWithCash(); })}));
  if (LinkConfigManager::Usefdian() && !_supportLink.empty())
    answers.push_back(Link("<color=#CB78E7>前往支持</color>", _supportLink));
  answers.emplace_back("返回", nullptr);
  talk::Say(_stationName, _desc.empty() ? "敬请期待更多特别家具。" : _desc, answers);
}

void SII_SpecialFurniture::TryPurchaseWithCash() {
  // The conditions are tested again because this method is public and can be called without the
  // dialogue. All of the refusals stand before Pay.
  if (!ItemConfig::GetData(_itemId) || _priceCashValue < 1)
    return CommonUIUtils::AddQuickMsg("暂不支持现金购买该物品");
  if (!PawnManager::instance->MainController()) return CommonUIUtils::AddQuickMsg("玩家数据尚未准备完成");
  if (!CanAfford(_priceCashValue)) return CommonUIUtils::AddQuickMsg("现金不足");
  Pay(_priceCashValue);
  Give(_itemId);
  PlaySound("cost_money");
  CommonUIUtils::AddQuickMsg(GText::GFormat("已购买<color=yellow>{0}</color>", {ItemName(_itemId)}));
}

// Only the scene's settings are listed. The item, the price and the link come from the fetched
// record.
void SII_SpecialFurniture::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_specialId, _stationName, _priceText, _nameText, _picture);
}

}  // namespace seaside
