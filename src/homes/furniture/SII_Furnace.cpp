/*
 * Burns fuel by the game clock in a bonfire and a furnace. InitFire subscribes minuteUpdate to the
 * clock; each update asks PassedMinutes how much time went by, decides whether the fire is lit,
 * and then works off the minutes one at a time. The bonfire uses up its fuel bag, while the
 * furnace needs fuel and ore together and turns ore into a product once _coal_process reaches 1.
 * InitFunc must have made the bags before a click, a clock tick or a load arrives.
 */
#include "homes/furniture/SII_Furnace.h"

#include "core/Game.h"
#include "core/time/G_Time.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "items/Giving.h"
#include "items/bags/TBeg.h"
#include "items/panels/CoalPanel.h"
#include "items/panels/CookBegPanel.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/effects/DialogCloud.h"
#include "world/objects/CoinItem.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_Bonfire);
REGISTER_COMPONENT(SII_Furnace);

constexpr std::pair<std::string_view, const char*> kOres[] = {
    {"tie_kuang_shi", "tie"}, {"ruby_ore", "ruby"},     {"sapphire_ore", "sapphire"},
    {"nian_tu", "tao_pian"},  {"jin_shu_la_ji", "tie"}, {"trash_jinshu", "tie"}};
constexpr int kBonfirePlaces = 20;
constexpr float kSmeltedInAMinute = 0.1f;
constexpr float kUntilHidden = 1e9f;

// Burns a minute of the fuel. Returns true if nothing is left.
bool BurnDown(BegItem& fuel) { return --fuel._add_property["fuel"] <= 0; }

}  // namespace

void SII_Fire::InitFire(int fuelPlaces) {
  _fuel_beg = std::make_shared<TBeg>(nullptr, "fuel_beg", fuelPlaces);
  Clock().minuteUpdate.Add(this, [this] { minuteUpdate(); });
  _obj_fire->SetActive(false);
}

int SII_Fire::PassedMinutes() {
  // Whole minutes: 150 game seconds are minute 2. _lastMinute starts at 0, so the first call
  // returns all minutes since time zero. Both minuteUpdate methods drop the number while the fire
  // is out, but still make the call, or the idle time would be burnt later.
  const int64_t minute = GameSeconds() / 60;
  return static_cast<int>(minute - std::exchange(_lastMinute, minute));
}

void SII_Fire::SetIsOnFire(bool burns) {
  // Needs the old _isOnFire, so that the sound marks the lighting and isn't repeated by each
  // update of a burning fire.
  if (burns && !_isOnFire && SelfIsShow()) PlaySound("fire_on");
  _isOnFire = burns;
  _obj_fire->SetActive(burns);
}

Json SII_Fire::ArchiveSave() {
  Json json = SceneInteractItem::ArchiveSave();
  json[_fuel_beg->BegId()] = _fuel_beg->ToJson();
  return json;
}

void SII_Fire::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  _fuel_beg->FromJsonData(json[_fuel_beg->BegId()]);
}

void SII_Fire::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_obj_fire);
  fields.Read("IsOnFire", [this] { return _isOnFire; });
}

// ---- Bonfire

void SII_Bonfire::InitFunc() {
  SceneInteractItem::InitFunc();
  InitFire(kBonfirePlaces);
}

void SII_Bonfire::minuteUpdate() {
  const int passed = PassedMinutes();
  const int minutes = IsOnFire() ? passed : 1;  // the minute that lights it burns, too
  // Must come after `minutes`, which depends on the state before this update: a fire that burnt
  // through a skip of 5 minutes burns 5, a cold one burns 1.
  SetIsOnFire(!_fuel_beg->GetIsEmpty());
  for (int i = 0; i < minutes && !_fuel_beg->GetIsEmpty(); ++i)
    if (const TBeg::Item fuel = _fuel_beg->GetFirstItem(); BurnDown(*fuel)) _fuel_beg->RemoveItem(fuel);
}

void SII_Bonfire::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  UIManager::instance->GetPanel<FuelBegPanel>()->SetFuelBeg("篝火", _fuel_beg);
  UIManager::instance->ShowPanel(UIPanelIndex::FuelBegPanel);
}

// ---- Furnace

const char* SII_Furnace::ProductOf(std::string_view oreId) {
  for (const auto& [ore, product] : kOres)
    if (ore == oreId) return product;
  return nullptr;
}

void SII_Furnace::InitFunc() {
  SceneInteractItem::InitFunc();
  _material_beg = std::make_shared<TBeg>(nullptr, "material_beg", 1);
  _output_beg = std::make_shared<TBeg>(nullptr, "output_beg", 1);
  // Comes last, since from here on the clock may call minuteUpdate, which reads the two bags
  // above.
  InitFire(1);
}

void SII_Furnace::minuteUpdate() {
  const auto canBurn = [this] { return !_fuel_beg->GetIsEmpty() && !_material_beg->GetIsEmpty(); };
  const int passed = PassedMinutes();
  const int minutes = IsOnFire() ? passed : 0;  // it heats up in the minute that lights it
  SetIsOnFire(canBurn());
  // canBurn is asked again before each minute, since fuel or ore may run out halfway through a
  // skip; the remaining minutes then cost nothing.
  for (int i = 0; i < minutes && canBurn(); ++i) BurnAMinute();
  onUpdateDialogCloud();
}

void SII_Furnace::BurnAMinute() {
  const TBeg::Item fuel = _fuel_beg->GetFirstItem();
  // The countdown runs on a copy, so the item in the bag keeps its full value. With "fuel" at 3
  // the copy goes 2, 1, 0, and the third minute deletes the fuel from the bag. Another kind of
  // fuel starts a new copy.
  if (!_thisFuelItem || _thisFuelItem->itemId != fuel->itemId) _thisFuelItem = fuel->CreateOneCopy();
  if (BurnDown(*_thisFuelItem)) {
    _thisFuelItem = nullptr;
    _fuel_beg->DeleteItem(fuel);
  }
  _coal_process += _speed_ratio * kSmeltedInAMinute;
  if (_coal_process >= 1) onGenerateOutput();
}

// Keeps the ore if there is no room for the product.
void SII_Furnace::onGenerateOutput() {
  _coal_process = 0;
  const TBeg::Item ore = _material_beg->GetFirstItem();
  const char* product = ProductOf(ore->itemId);
  // The ore goes only after the product has found a place. An ore without a product stops at the
  // null test, before NewStack.
  if (product && _output_beg->AddItem(NewStack(product))) _material_beg->DeleteItem(ore);
}

void SII_Furnace::onUpdateDialogCloud() {
  if (!_dialogCloud) return;
  const TBeg::Item product = _output_beg->GetFirstItem();
  if (!product)
    _dialogCloud->Hide();
  else if (!_dialogCloud->IsInShow())
    _dialogCloud->Show(DialogType::ITEM_SPRITE, kUntilHidden, product->itemId);
}

void SII_Furnace::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  if (const TBeg::Item product = _output_beg->GetFirstItem()) {
    _output_beg->RemoveItem(product);
    CommonUIUtils::AddItemToPlayer(product);
    onUpdateDialogCloud();
  }
  UIManager::instance->GetPanel<CoalPanel>()->_furnace = this;
  UIManager::instance->ShowPanel(UIPanelIndex::CoalPanel);
}

void SII_Furnace::OnRemovePlaced() {
  SceneInteractItem::OnRemovePlaced();
  // Drops what the bags hold where the furnace stands. A half-burnt unit is still in the fuel bag
  // and falls with the rest.
  for (TBeg* bag : {_material_beg.get(), _output_beg.get(), _fuel_beg.get()})
    for (const TBeg::Item& item : bag->GetAllBegItems()) {
      bag->RemoveItem(item);
      CoinItem::CreateCoinItem(item, Host().Position(), 0.5f);
    }
}

Json SII_Furnace::ArchiveSave() {
  Json json = SII_Fire::ArchiveSave();
  for (const auto& bag : {_material_beg, _output_beg}) json[bag->BegId()] = bag->ToJson();
  json["coal_process"] = _coal_process;
  if (_thisFuelItem) json["fuel_left"] = _thisFuelItem->_add_property["fuel"];
  return json;
}

void SII_Furnace::ArchiveLoad(const Json& json) {
  SII_Fire::ArchiveLoad(json);
  for (const auto& bag : {_material_beg, _output_beg}) bag->FromJsonData(json[bag->BegId()]);
  _coal_process = Clamp01(json.Get("coal_process", 0.f));
  // The copy isn't in any bag, so it is rebuilt from the loaded fuel and given the saved minutes.
  if (const TBeg::Item fuel = _fuel_beg->GetFirstItem(); fuel && json.Has("fuel_left")) {
    _thisFuelItem = fuel->CreateOneCopy();
    _thisFuelItem->_add_property["fuel"] = json.Get("fuel_left", 0.f);
  }
}

void SII_Furnace::Describe(Fields& fields) {
  SII_Fire::Describe(fields);
  FIELDS(_dialogCloud, _speed_ratio);
}

}  // namespace seaside
