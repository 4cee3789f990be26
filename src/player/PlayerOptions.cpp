// What the player can do with the things in reach.
#include "characters/PlayerState.h"
#include "player/PlayerController.h"
#include "player/SceneDector.h"
#include "social/PeopleInteract.h"

#include <algorithm>
#include <utility>

namespace seaside {

// Keeps the list of options for the things in reach. `UpdateSceneItemOptions` rebuilds the entries
// of one item, and the callback of each entry tidies the list again after it has acted. While
// input is locked the count is 0, so `GetOption` hands out empty options although the list itself
// stays.
int PlayerController::OptionCount() const {
  return LockPlayerInput() ? 0 : static_cast<int>(_interactOptionList.size());
}

// Returns a copy, so that a callback can erase its own entry from the list while it runs.
CommonOption PlayerController::GetOption(int index) const {
  return index < OptionCount() ? _interactOptionList[static_cast<size_t>(index)] : CommonOption();
}

void PlayerController::UpdateSceneItemOptions(Ref<SceneInteractItem> item, bool isAdd) {
  const Ref<Object> thing = item->Host();
  std::erase_if(_interactOptionList,
                [&](const CommonOption& option) { return option.reveleventItem == thing; });
  // What was detected may be a part of the item, so the item is looked for upwards from each part.
  const std::vector<Ref<Object>>& near = _mainDector->DectectedObjList();
  const bool isNear = std::any_of(near.begin(), near.end(), [&](const Ref<Object>& part) {
    return part && part->GetAbove<SceneInteractItem>() == item;
  });
  if (!isAdd && !(isNear && item->DirectMainScreenOptions())) return;
  if (!item->CanInteracted(this)) return;

  const Ref<PlayerState> person = thing->Get<PeopleInteract>() ? thing->GetAbove<PlayerState>() : nullptr;
  for (CommonOption& option : item->GetMainScreenOptions(this)) {
    if (person) option.optionName = person->PeopleName();
    if (option.optionName.empty()) continue;  // nobody could tell what it is
    option.reveleventItem = thing;
    option.optionCallback = [self = Ref<PlayerController>(this), item,
                             act = std::move(option.optionCallback)] {
      // The item may have changed since the option was listed, so it is tested again, and once
      // more after `act`, which may have used it up.
      if (item && item->CanInteracted(self)) {
        act();
        if (item && item->DirectMainScreenOptions()) self->UpdateSceneItemOptions(item, false);
      }
      self->CheckAndRemoveOptions();
    };
    _interactOptionList.push_back(std::move(option));
  }
}

void PlayerController::CheckAndRemoveOptions() {
  std::erase_if(_interactOptionList, [this](const CommonOption& option) {
    const Ref<Object>& thing = option.reveleventItem;
    const Ref<SceneInteractItem> item = thing ? thing->Get<SceneInteractItem>() : nullptr;
    return !item || !item->CanInteracted(this);
  });
}

}  // namespace seaside
