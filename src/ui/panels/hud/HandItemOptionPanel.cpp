/*
 * Gathers the options of the held item, the seat and the activities around the player into one row
 * of buttons, and lets keys press them. UpdateUI rebuilds the whole row when the panel is shown,
 * when the held item changes and on the clock's minute update. OnFrame works on the row as
 * UpdateUI left it, so a key reaches a button only while that is active.
 */
#include "ui/panels/hud/HandItemOptionPanel.h"

#include "core/CommonOption.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/time/G_Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "player/PlayerController.h"
#include "player/input/PhoneTouchManager.h"
#include "player/tools/HandedItem.h"
#include "tasks/events/TownActivityManager.h"
#include "ui/panels/hud/OptionButtons.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(HandItemOptionPanel);

// Adding and removing the listener must use the same name.
constexpr const char* kListener = "HandItemOptionPanel";

}  // namespace

void HandItemOptionPanel::ShowPanel() {
  UIPanel::ShowPanel();
  Messages().AddListener(
      MESSAGE_TYPE::PLAYER_HANDED_ITEM_CHANGED, [this](const AH_Message&) { UpdateUI(); }, kListener, this);
  // No event tells when the player joins or leaves an activity.
  Clock().minuteUpdate.Set(this, [this] { UpdateUI(); });
  UpdateUI();
}

void HandItemOptionPanel::HidePanel() {
  UIPanel::HidePanel();
  Messages().removeListener(MESSAGE_TYPE::PLAYER_HANDED_ITEM_CHANGED, kListener);
  Clock().minuteUpdate.RemoveAll(this);
}

void HandItemOptionPanel::UpdateUI() {
  PlayerController& player = Hero();
  std::vector<CommonOption> options;
  // A held item whose own object is switched off offers nothing.
  if (const Ref<HandedItem> held = player.THandedItem(); held && held->Host().IsActiveSelf())
    options = held->GetHandItemOptions();
  if (const Ref<SII_HoldPeople> seat = player.HoldPeopleItem())
    for (const CommonOption& option : seat->GetHoldPeopleItemOptions(player)) options.push_back(option);
  for (const std::shared_ptr<TownActivity>& activity :
       TownActivityManager::instance->GetInActivityRegion(player))
    if (activity->_option) options.push_back(*activity->_option);
  // The order of gathering decides the keys. With two options of the item and one activity, the
  // activity is on the third button and answers to "HandOption2".
  OfferActions(*_btnList, std::move(options));
}

// The arrows move the player, so each button has a key of its own. On a pad, the first shares it with the
// tool in hand, which goes first.
void HandItemOptionPanel::OnFrame() {
  // The row needs a child for each of these names, even when fewer options are on offer.
  static constexpr const char* kAxes[] = {"HandOption0", "HandOption1", "HandOption2", "HandOption3"};
  const Input& input = Input::instance();
  const bool isForTool =
      input.InUse() == Input::Device::Pad && PhoneTouchManager::instance->IsActionBtnShown();
  _btnList->Children().at(0)->Child("key")->SetActive(!isForTool);
  // If the tool has the shared key, the loop starts at 1: "HandOption0" presses nothing here, and
  // the other buttons keep their own keys.
  for (size_t i = isForTool ? 1 : 0; i < std::size(kAxes); ++i) {
    const Object& button = *_btnList->Children().at(i);
    if (button.IsActive() && input.IsAxisDown(kAxes[i])) button.Get<GButton>()->onClick();
  }
}

void HandItemOptionPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_btnList);
}

}  // namespace seaside
