// What the player can do with the things in reach.
#include "ai/AIController.h"
#include "characters/state/PlayerState.h"
#include "economy/stalls/StallSaler.h"
#include "engine/base/Lists.h"
#include "farm/PlantItem.h"
#include "farm/WildLandItems.h"
#include "farm/animals/AnimalPawn.h"
#include "farm/animals/AnimalTitleManager.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "player/PlayerController.h"
#include "player/SceneDector.h"
#include "player/tools/ItemGuideManager.h"
#include "social/PeopleInteract.h"
#include "tables/ItemConfig.h"
#include "tasks/HeadArrowManager.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/panels/hud/MainScreenInteractPanel.h"
#include "world/SceneEntrance.h"
#include "world/buildings/DynamicBuildingItem.h"
#include "world/vehicles/Bus.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>
#include <tuple>
#include <utility>

namespace seaside {

// Returns where they were, so that renewed options stay in their place, or else the end of the list.
static std::ptrdiff_t RemoveOptions(std::vector<CommonOption>& options, const Object& thing) {
  const auto isOfThing = [&](const CommonOption& option) { return option.reveleventItem.Get() == &thing; };
  const auto place = std::ranges::find_if(options, isOfThing) - options.begin();
  std::erase_if(options, isOfThing);
  return place;
}

int PlayerController::OptionCount() const {
  return LockPlayerInput() ? 0 : static_cast<int>(_interactOptionList.size());
}

CommonOption PlayerController::GetOption(int index) const {
  return index < OptionCount() ? _interactOptionList[static_cast<size_t>(index)] : CommonOption();
}

CommonOption PlayerController::GetOption(Ref<Object> ritem) const {
  for (const CommonOption& option : _interactOptionList)
    if (option.reveleventItem == ritem) return option;
  return {};
}

// Shows the label of a thing that came into reach, or hides it again.
void PlayerController::UpdateLabels(const Object& obj, bool isAdd) {
  ItemGuideManager& work = *ItemGuideManager::instance;
  if (const Ref<ItemGuideInterface> guide = ItemGuideManager::GuideOf(obj); guide && isAdd)
    work.OfferItemGuide(guide);
  else if (guide && guide == work.ThisItemGuide())
    work.LookForNext();
  if (const Ref<AnimalPawn> animal = obj.GetAbove<AnimalPawn>(); animal && !obj.Get<SceneDector>())
    AnimalTitleManager::instance->OnDetectedAnimal(animal, isAdd);
}

// `obj` may be a part of the thing.
void PlayerController::UpdateOptions(Object& obj, bool isAdd) {
  const Ref<Object> parent = obj.Parent();
  const auto usable = [this](const Ref<Object>& thing) {
    const Ref<SceneInteractItem> item = thing ? thing->Get<SceneInteractItem>() : nullptr;
    return item && item->CanInteracted(this) ? item : nullptr;
  };
  const auto select = [self = Ref<PlayerController>(this), thing = Ref<Object>(obj)] {
    const Ref<SceneInteractItem> item = thing->Get<SceneInteractItem>();
    if (item->CanInteracted(self))
      item->OnSceneInteractItemSelected(self, /*enableDirectInvokeOption=*/false);
  };
  const Ref<VehicleBase> vehicle = obj.Get<VehicleBase>();

  if (const Ref<DynamicBuildingItem> building = obj.GetAbove<DynamicBuildingItem>()) {
    SetOption(building->Host(), isAdd || IsNear(*building), building->GetOption());
  } else if (obj.Get<PeopleInteract>()) {
    SetOption(obj, isAdd, CommonOption(obj.GetAbove<PlayerState>()->_people_name, select));
  } else if (vehicle && (usable(obj) || !isAdd)) {
    SetOption(obj, isAdd, CommonOption(vehicle->GetTxtName(), select));
  } else if (const Ref<SceneInteractItem> item = usable(obj)) {
    UpdateSceneItemOptions(item, isAdd);
  } else if (const Ref<PlantItem> plant = obj.GetAbove<PlantItem>()) {
    SetOption(plant->Host(), isAdd && !TVehicle(), plant->GetPlantItemOption());
  } else if (const Ref<AnimalPawn> animal = parent ? parent->Get<AnimalPawn>() : nullptr) {
    SetOption(*parent, isAdd && !TVehicle(), animal->GetAnimalOption());
  } else if (const Ref<SceneInteractItem> whole = usable(parent)) {
    UpdateSceneItemOptions(whole, isAdd);
  } else if (const Ref<TrashItem> trash = obj.Get<TrashItem>()) {
    SetOption(obj, isAdd,
              CommonOption(ItemConfig::GetData(trash->TrashItemId())->textName, [trash] { trash->OnGet(); }));
  }
}

void PlayerController::SetOption(Object& thing, bool isOffered, std::optional<CommonOption> option) {
  const auto place = RemoveOptions(_interactOptionList, thing);
  if (!isOffered || !option) return;
  option->reveleventItem = thing;
  option->optionCallback = [self = Ref<PlayerController>(this), thing = Ref<Object>(thing),
                            act = std::move(option->optionCallback)] {
    if (thing) act();
    self->CheckAndRemoveOptions();
  };
  _interactOptionList.insert(_interactOptionList.begin() + place, std::move(*option));
}

// Whether any part of it is in reach.
bool PlayerController::IsNear(const SceneInteractItem& item) const {
  return std::ranges::any_of(_mainDector->DectectedObjList(), [&](const Ref<Object>& part) {
    return part && part->GetAbove<SceneInteractItem>().Get() == &item;
  });
}

void PlayerController::UpdateSceneItemOptions(Ref<SceneInteractItem> item, bool isAdd) {
  const Ref<Object> thing = item->Host();
  auto place = RemoveOptions(_interactOptionList, *thing);
  if (!isAdd && !(IsNear(*item) && item->DirectMainScreenOptions())) return;
  if (!item->CanInteracted(this)) return;

  for (CommonOption& option : item->GetMainScreenOptions(this)) {
    if (option.optionName.empty()) continue;  // a button without a text
    option.reveleventItem = thing;
    option.optionCallback = [self = Ref<PlayerController>(this), item,
                             act = std::move(option.optionCallback)] {
      if (item && item->CanInteracted(self)) {
        act();
        if (item && item->DirectMainScreenOptions()) self->UpdateSceneItemOptions(item, false);
      }
      self->CheckAndRemoveOptions();
    };
    _interactOptionList.insert(_interactOptionList.begin() + place++, std::move(option));
  }
}

void PlayerController::CheckAndRemoveOptions() {
  std::erase_if(_interactOptionList, [this](const CommonOption& option) {
    const Ref<Object>& thing = option.reveleventItem;
    if (!thing) return true;
    if (const Ref<SceneInteractItem> item = thing->Get<SceneInteractItem>())
      return !item->CanInteracted(this);
    if (const Ref<PlantItem> plant = thing->Get<PlantItem>())
      return !plant->GetPlantItemOption() || !plant->SelfIsShow();
    if (const Ref<AnimalPawn> animal = thing->Get<AnimalPawn>())
      return !animal->GetAnimalOption() || !animal->SelfIsShow();
    return false;
  });
}

// What comes first

// Things come in this order: whom a task or an order points to, with whom or what the player has just been
// busy, a bus, which leaves soon, and then the nearest, but the stools of a stall after its keeper, and
// whoever is only in earshot after what is in reach.
Ref<Object> PlayerController::NextToUse() const {
  constexpr float kClass = 100;  // more than any distance in reach
  std::vector<Ref<SceneInteractItem>> items = _mainDector->GetSceneInteractItems();
  std::erase_if(items, [](const auto& item) { return dynamic_cast<SceneEntrance*>(item.Get()); });
  const auto isPerson = [](const Ref<SceneInteractItem>& item) {
    return item->Host().Get<PeopleInteract>() != nullptr;
  };
  // With somebody there, a bus has no advantage: it would take the place of whoever the player walks up to.
  const bool isSomebodyNear = std::ranges::any_of(items, isPerson);
  // Guests buy before they sit down.
  const bool isSellerNear = std::ranges::any_of(items, [](const Ref<SceneInteractItem>& item) {
    const Ref<StallSaler> seller = item->Host().Get<StallSaler>();
    return seller && seller->IsInStalling();
  });
  for (const Ref<PeopleInteract>& person : _inEarshot)
    if (person && !Contains(items, Ref<SceneInteractItem>(person))) items.push_back(person);

  const auto wayTo = [&](const Ref<SceneInteractItem>& item) {
    const Ref<Object> thing = item->Host();
    const float distance = Length(Vec2(thing->Position()) - Vec2(Host().Position()));
    if (const Ref<AIController> mind = thing->Get<AIController>(); mind && mind->IsInSleep())
      return distance + kClass;
    if (isPerson(item) && HeadArrowManager::instance->PointsTo(*thing)) return distance - 3 * kClass;
    if (thing == _company) return distance - 2 * kClass;
    if (!isSomebodyNear && dynamic_cast<Bus*>(item.Get())) return distance - kClass;
    if (isSellerNear && dynamic_cast<SII_HoldPeople*>(item.Get())) return distance + kClass / 2;
    return _mainDector->CheckIsInDectected(thing) ? distance : distance + kClass;
  };
  const auto nearest = std::ranges::min_element(items, {}, wayTo);
  const bool isAny = nearest != items.end();
  if (isAny && wayTo(*nearest) < kClass && !(*nearest)->Host().Get<DynamicBuildingItem>())
    return (*nearest)->Host();
  // Keys reach what only the display offers, too: plants, animals, litter, a finished building.
  for (const CommonOption& option : _interactOptionList)
    if (option.reveleventItem && !option.reveleventItem->Get<SceneInteractItem>())
      return option.reveleventItem;
  return isAny ? Ref<Object>((*nearest)->Host()) : nullptr;
}

// The marked vehicle, else the one that the player has just left, else an own one before a shared one.
Ref<VehicleBase> PlayerController::NextToDrive() const {
  if (TVehicle()) return nullptr;
  std::vector<Ref<VehicleBase>> free;
  for (const Ref<SceneInteractItem>& item : _mainDector->GetSceneInteractItems())
    if (const Ref<VehicleBase> vehicle = dynamic_cast<VehicleBase*>(item.Get());
        vehicle && !vehicle->Driver() && !dynamic_cast<Bus*>(vehicle.Get()))
      free.push_back(vehicle);
  if (free.empty()) return nullptr;
  const Ref<Object> marked = UIManager::instance->GetPanel<MainScreenInteractPanel>()->Marked();
  return *std::ranges::min_element(free, {}, [&](const Ref<VehicleBase>& vehicle) {
    const Ref<Object> thing = vehicle->Host();
    return std::tuple(thing != marked, thing != _company, !_player->HasVehicle(vehicle),
                      Length(Vec2(thing->Position()) - Vec2(Host().Position())));
  });
}

void PlayerController::MarkNext() {
  const auto isPerson = [](const Ref<Object>& thing) { return thing && thing->Get<PeopleInteract>(); };
  const Ref<Object> next = NextToUse();
  // Passers-by don't take the place of whoever is marked while the player stands still.
  const bool stays = InputVal_Horizontal() == 0 && isPerson(_marked) && isPerson(next) && next != _company &&
                     !HeadArrowManager::instance->PointsTo(*next) && GetOption(_marked).optionCallback;
  if (!stays) _marked = next;
  if (const Ref<VehicleBase> vehicle = NextToDrive(); vehicle != _thisNearOwnVehicle)
    SetThisNearOwnVehicle(vehicle);
}

}  // namespace seaside
