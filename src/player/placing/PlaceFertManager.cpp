/*
 * Lets the player feed a plant with the fertiliser in hand. BeginPlace stores the item and hooks
 * the pointer's click, which feeds the plant under the pointer; FeedNearest looks for a plant
 * around the player instead. Both end in Feed, which uses up the item only if the plant took
 * something. _thisFertItem is set exactly while this goes on, and EndPlace undoes what BeginPlace
 * set up.
 */
#include "player/placing/PlaceFertManager.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "farm/PlantItem.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "player/input/MouseInputManager.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(PlaceFertManager);
constexpr const char* kFertilizing = "place_fert_manager";
constexpr Vec2 kHandsOfFeeder{0, 0.7f}, kFeedingReach{2, 2};  // up to a pot on a table

Ref<PlantItem> PlantUnderPointer() {
  const Ref<Object> thing = MouseInputManager::instance->ThisSelectItem();
  return thing ? thing->Get<PlantItem>() : nullptr;
}

}  // namespace

void PlaceFertManager::BeginPlace(std::shared_ptr<BegItem> begItem) {
  _thisFertItem = std::move(begItem);
  MouseInputManager& pointer = *MouseInputManager::instance;
  pointer.BeginUseItemSprite(kFertilizing, *_thisFertItem,
                             [] { return static_cast<bool>(PlantUnderPointer()); });
  pointer.onClick.Set(this, [this] { onConfirmUseFertItem(); });
  CommonUIUtils::ShowDownBlackGuidePanel("将肥料放在指定作物上使用");
}

void PlaceFertManager::EndPlace() {
  // The item is also the flag: a second call stops here and doesn't hide a guide panel that
  // something else has shown since.
  if (!std::exchange(_thisFertItem, nullptr)) return;
  MouseInputManager::instance->EndUseSpriteObj(kFertilizing);
  MouseInputManager::instance->onClick.RemoveAll(this);
  CommonUIUtils::HideDownBlackGuidePanel();
}

void PlaceFertManager::onConfirmUseFertItem() { Feed(PlantUnderPointer()); }

// Needs an item from BeginPlace, since it reads its properties.
void PlaceFertManager::FeedNearest() {
  const Vec2 player = Hero().Host().Position();
  Ref<PlantItem> nearest;
  const bool isForGrowth = _thisFertItem->_add_property.Find("add_growth");
  // Pairs compare the refusal first, and false comes before true: a willing plant 1.9 away beats a
  // refusing one 0.2 away. Only if they all refuse is the nearest of those passed on.
  const auto order = [=](const Ref<PlantItem>& plant) {
    return std::pair(plant->WhyNoFertiliser(isForGrowth) != nullptr,
                     std::abs(plant->Host().Position().x - player.x));
  };
  for (const Ref<Collider>& hit : Physics::instance().InBox(player + kHandsOfFeeder, kFeedingReach))
    if (const Ref<PlantItem> plant = hit->Host().GetAbove<PlantItem>();
        plant && plant->_isOwningByPlayer && (!nearest || order(plant) < order(nearest)))
      nearest = plant;
  if (!nearest) return CommonUIUtils::AddQuickMsg("附近没有你种的植物");
  Feed(nearest);
}

void PlaceFertManager::Feed(Ref<PlantItem> plant) {
  PlayerController& player = Hero();
  if (!plant || player.LockPlayerInput()) return;
  // Keeps the item alive to the end of the method, though EndPlace lets go of the member.
  const std::shared_ptr<BegItem> fertiliser = _thisFertItem;
  bool isFed = false;
  if (const float* percent = fertiliser->_add_property.Find("add_nutrtion"))
    isFed = plant->AddNutritionRatio(*percent / 100);
  // A fertiliser can have both properties, and one that works is enough. A value of 25 is passed
  // as 0.25.
  if (const float* percent = fertiliser->_add_property.Find("add_growth"))
    isFed |= plant->AddRipeAddRatio(*percent / 100);
  if (!isFed) return;
  TBeg& bag = *player.Player()->MainBeg();
  bag.DeleteItem(fertiliser);
  PlaySound("plant_seed");
  // Ends this use before the bag uses its current slot again, else it would clear what that may
  // have just begun.
  EndPlace();
  bag.UseBegItem(bag.ThisUseItemIndex());
}

}  // namespace seaside
