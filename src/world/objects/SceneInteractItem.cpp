/*
 * Turns the options of a thing into choices for the player: buttons on the main screen, a dialogue
 * box or a plain list. GetMainScreenOptions usually returns one button, whose callback leads into
 * OnSceneInteractItemSelected. The subclass hook refreshes the stored list just before OwnOptions
 * copies it, so the options fit the moment of use. The trigger and collision handlers at the end
 * are separate and only pass a hit on to OnResponse.
 */
#include "world/objects/SceneInteractItem.h"

#include "characters/PawnManager.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/InGameManager.h"
#include "economy/stalls/StallItem.h"
#include "engine/base/Text.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Fields.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/UsePlaceItem.h"
#include "social/clothing/ClothingTagManager.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/panels/hud/DownDialogPanel.h"
#include "world/vehicles/Bus.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(SceneInteractItem);
REGISTER_COMPONENT(SceneResponseItem);
REGISTER_COMPONENT(SceneCollideInteractItem);

std::string SceneInteractItem::GetTxtName() {
  const std::string name = SceneItem::GetTxtName();
  return name.empty() ? GText::GetLocalizeText(setItemName) : name;
}

bool SceneInteractItem::CanInteracted(Ref<PawnController> pawn) {
  // _canInteractedByPlayer bars the player only; _canInteractedByAI is not looked at here, so
  // callers must ask for it separately.
  if (!pawn || (!_canInteractedByPlayer && PawnManager::instance->CheckIsPlayer(pawn))) return false;
  // A bus refuses even when canInteractInVehicle is set.
  if (const Ref<VehicleBase> vehicle = pawn->TVehicle())
    if (!canInteractInVehicle || vehicle->Host().Get<Bus>()) return false;
  return !pawn->IsInPlayGuitar() && !Host().GetAbove<StallItem>() && !Host().Get<UsePlaceItem>() &&
         !(PhoneTouchManager::instance && PhoneTouchManager::instance->IsInPlaceItemMode());
}

std::vector<CommonOption> SceneInteractItem::OwnOptions() const {
  // Filters a copy, so the indices used by GetOption stay valid.
  std::vector<CommonOption> options = _sceneInteractOptionList;
  if (_directMainScreenOptions)
    std::erase_if(options, [](const CommonOption& option) { return option.isNavigationOnly; });
  return options;
}

std::vector<CommonOption> SceneInteractItem::GetMainScreenOptions(Ref<PawnController> pawn) {
  if (!_directMainScreenOptions)
    return {CommonOption(GetTxtName(), [item = Ref<SceneInteractItem>(this), pawn] {
      // The button can outlive the thing, hence the test. Passing false makes even a lone option
      // open the dialogue box, if there is one.
      if (item) item->OnSceneInteractItemSelected(pawn, /*enableDirectInvokeOption=*/false);
    })};
  OnSceneInteractItemSeletetedUpdateOptions(pawn);
  return OwnOptions();
}

void SceneInteractItem::OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) {
  OnSceneInteractItemSeletetedUpdateOptions(pawn);
  std::vector<CommonOption> options = OwnOptions();
  for (CommonOption& option : GetSceneItemCommonOptions(pawn)) options.push_back(std::move(option));

  const bool runsOnlyOne =
      _directMainScreenOptions || (enableDirectInvokeOption && !_showOptionsIfOnlyOneOption);
  // With the default flags a lone option still opens the dialogue. It runs at once if
  // _showOptionsIfOnlyOneOption is off and the interact key was used, or if there is no dialogue
  // box. Common options count too.
  if (options.size() == 1 && (runsOnlyOne || !_useDownDialog)) return options.front().optionCallback();
  if (!_useDownDialog) {
    const std::string question =
        GText::GFormat("需要使用<color=yellow>{0}</color>执行什么操作?",
                       {setItemName.empty() ? GetTxtName() : GText::GetLocalizeText(setItemName)});
    return CommonUIUtils::ShowSelection(options, question);
  }
  // Added after the count above, so the way out never passes for a second option.
  if (!std::ranges::any_of(options, DownDialogPanel::IsWayOut)) options.emplace_back("返回", nullptr);
  std::string title = GetTxtName(), words = select_panel_desc;
  // The item's description also steps in when select_panel_desc is empty. Only this branch goes
  // through GetInteractionDescription.
  if (useItemDesc || (words.empty() && !_OwnBegItemId.empty())) {
    const ItemConfig* row = ItemConfig::GetData(_OwnBegItemId);
    if (useItemDesc) title = row ? row->textName : "";
    const std::string desc = row ? row->Desc : "";
    words = GetInteractionDescription(
        InGameManager::instance ? Clothes().ResolveItemDescription(_OwnBegItemId, desc) : desc);
  }
  // Catches texts of blanks alone, too, so the box always has a question.
  if (Trim(words).empty()) words = GText::GFormat("你想如何使用<color=yellow>{0}</color>？", {GetTxtName()});
  CommonUIUtils::AddDownDialog(title, words, "", options, "Interact_" + title);
}

void SceneInteractItem::Describe(Fields& fields) {
  SceneItem::Describe(fields);
  FIELDS(select_panel_desc, useItemDesc, _useDownDialog, setItemName, _showOptionsIfOnlyOneOption,
         _directMainScreenOptions, canInteractInVehicle, _canInteractedByPlayer, _canInteractedByAI);
}

// A trigger supplies no contact point, so the position of the other object stands in for it.
void SceneResponseItem::OnTriggerEnter(Collider&, Collider& other) {
  OnResponse(other.Host(), other.Host().Position());
}

void SceneResponseItem::OnCollisionEnter(const Contact& contact) {
  OnResponse(contact.other.Host(), Vec3(contact.point));
}

}  // namespace seaside
