/*
 * Gives farm furniture a small saved bag and lets the player fill it with what animals eat or
 * drink. FarmContainer makes the bag in InitFunc, so derived classes must call that before they
 * touch it. AnimalFeeder then listens to changes of the bag and redraws itself through the virtual
 * ShowFilling. The water feeder reuses this path and replaces only what is accepted, the hint and
 * the picture.
 */
#include "farm/animals/AnimalFeeder.h"

#include "core/Game.h"
#include "engine/base/Lists.h"
#include "engine/scene/Fields.h"
#include "farm/animals/BreedAnimalPawn.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseScene.h"
#include "world/objects/CoinItem.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(AnimalFeeder);
REGISTER_COMPONENT(AnimalWaterFeeder);

namespace {

// Whether it fills an animal's stomach. Water doesn't.
bool Fills(const BegItem& item) {
  // One of the two properties above zero is enough. An item without the key, or with a gain of 0,
  // doesn't count for it.
  return std::ranges::any_of(std::initializer_list<const char*>{"animal_baoshi", "baoshi"},
                             [&](const char* key) {
                               const float* gain = item._add_property.Find(key);
                               return gain && *gain > 0;
                             });
}

}  // namespace

void FarmContainer::InitFunc() {
  SceneInteractItem::InitFunc();
  _beg = std::make_shared<TBeg>(nullptr, _begId, _begCapacity);
}

float FarmContainer::Filling() const {
  // Both counts become floats first, since whole-number division would give 0 until the bag is
  // full. One of four slots gives 0.25.
  return Clamp01(static_cast<float>(_beg->GetItemNum()) / static_cast<float>(_begCapacity));
}

bool FarmContainer::IsEmpty() const { return SceneInteractItem::IsEmpty() && _beg->GetIsEmpty(); }

void FarmContainer::OnRemovePlaced() {
  SceneInteractItem::OnRemovePlaced();
  for (const auto& item : _beg->GetAllBegItems()) {
    _beg->RemoveItem(item);
    CoinItem::CreateCoinItem(item, Host().Position(), 0.5f);
  }
}

Json FarmContainer::ArchiveSave() {
  Json record = SceneInteractItem::ArchiveSave();
  record[_saveKey] = _beg->ToJson();
  return record;
}

void FarmContainer::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  // A record without this key leaves the bag as InitFunc made it.
  if (json.Has(_saveKey)) _beg->FromJsonData(json[_saveKey]);
}

void FarmContainer::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_begCapacity);
}

bool AnimalFeeder::CanFeedAnimal(AnimalType type) const { return Contains(_feedAnimalTypeList, type); }

std::shared_ptr<BegItem> AnimalFeeder::FirstFood() const {
  if (!_beg) return nullptr;
  for (const auto& item : _beg->GetAllBegItems())
    if (Fills(*item)) return item;
  return nullptr;
}

bool AnimalFeeder::Takes(const BegItem& item) const {
  // Things tagged as drinks are refused even if they are food; the water feeder accepts exactly
  // those.
  return (item.IsFood() || item.Config().ItemType == BegItemType::FEED_) && !item.CheckHasTag("yin_pin");
}

const char* AnimalFeeder::GetRefusal(Ref<PawnController> pawn) {
  // The content must come out first; only an empty feeder goes on to the usual checks for moving.
  return _beg->GetIsEmpty() ? MoveRefusal(pawn) : "请先清空喂食器内的物品";
}

void AnimalFeeder::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  CommonUIUtils::ShowBegExchangePanel(_beg, GetTxtName(),
                                      [self = Ref<AnimalFeeder>(this)](const std::shared_ptr<BegItem>& item) {
                                        // True means that the item is left out, hence the
                                        // negation. The panel can outlive the feeder, so the
                                        // reference is tested first.
                                        return !self || !self->Takes(*item);
                                      });
  const auto feeds = [this](const TBeg::Item& item) { return Takes(*item) && Fills(*item); };
  // The hint appears only if neither the feeder nor the player's bag holds something that fills an
  // animal.
  if (!FirstFood() && MainBag()->GetAllBegItems(feeds).empty()) CommonUIUtils::AddQuickMsg(Wish());
  const Ref<BaseScene> place = Host().GetAbove<BaseScene>();
  if (!place) return;
  // The first animal in the scene that can't eat here brings the message and ends the search, so
  // it is shown once.
  for (const Ref<BreedAnimalPawn>& animal : place->Host().AllBelow<BreedAnimalPawn>())
    if (!CanFeedAnimal(animal->TAnimalType())) return CommonUIUtils::AddQuickMsg("这是小型动物专用的");
}

void AnimalFeeder::InitFunc() {
  FarmContainer::InitFunc();
  _beg->OnBegItemChanged.Add(this, [this] { ShowFilling(); });
  ShowFilling();
}

void AnimalFeeder::ArchiveLoad(const Json& json) {
  FarmContainer::ArchiveLoad(json);
  ShowFilling();
}

void AnimalFeeder::ShowFilling() { SetShown(_obj_food, !_beg->GetIsEmpty()); }

void AnimalFeeder::Describe(Fields& fields) {
  FarmContainer::Describe(fields);
  FIELDS(_obj_food, _feedAnimalTypeList);
}

bool AnimalWaterFeeder::Takes(const BegItem& item) const { return item.CheckHasTag("yin_pin"); }

void AnimalWaterFeeder::OnUpdateWaterSprite() {
  // The width stays and only the height follows the filling. With limits 0 and 1, two of four used
  // slots give a height of 0.5.
  _obj_water->SetLocalScale(
      {_obj_water->LocalScale().x, Lerp(_water_yscale_min, _water_yscale_max, Filling())});
}

void AnimalWaterFeeder::Describe(Fields& fields) {
  AnimalFeeder::Describe(fields);
  FIELDS(_obj_water, _water_yscale_min, _water_yscale_max);
}

}  // namespace seaside
