/*
 * Shows a panel's guide bubbles if their trigger is on, and fades out each one whose button is
 * clicked. updateUI finds the bubbles, uses up the trigger and switches them all on or off; from
 * then on each cell handles its own button. ReShow restores the alpha, input and button that Close
 * changed.
 */
#include "ui/notices/BeginerGuideUI.h"

#include "core/Game.h"
#include "dialog/FateManager.h"
#include "dialog/FateTrigger.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Groups.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(BeginerGuideUI);
REGISTER_COMPONENT(BeginnerGuideCell);
constexpr float kGuideFade = 0.5f;  // seconds
}  // namespace

void BeginnerGuideCell::Describe(Fields& fields) { FIELDS(btn_cancel); }

void BeginnerGuideCell::OnStart() {
  if (btn_cancel) btn_cancel->onClick.Add(this, [this] { Close(); });
}

void BeginnerGuideCell::Close() {
  // Needs no null check, as only a click on this very button leads here.
  btn_cancel->SetEnabled(false);
  const Ref<AlphaGroup> group = AlphaGroup::Of(Host());
  group->SetTakesInput(false);  // the player can click what is below at once
  _hide_Tween.Kill();
  _hide_Tween = Sequence();
  _hide_Tween
      .Tween(
          group, 0.f, kGuideFade, [group] { return group->Alpha(); },
          [group](float alpha) { group->SetAlpha(alpha); })
      .Call(this, [this] { Host().SetActive(false); });  // else the keys would stay on its button
}

void BeginnerGuideCell::ReShow() {
  // A fade still under way would pull the alpha down again and then switch the object off.
  _hide_Tween.Kill();
  const Ref<AlphaGroup> group = AlphaGroup::Of(Host());
  group->SetAlpha(1);
  group->SetTakesInput(true);
  if (btn_cancel) btn_cancel->SetEnabled(true);
}

void BeginerGuideUI::Describe(Fields& fields) {
  FIELDS(_fateTriggerId);
  fields.Call("updateUI", [this] { updateUI(); });
}

void BeginerGuideUI::updateUI() {
  // Inactive ones count too, since an earlier call may have switched them off.
  _allBeginnerGuideCellList = Host().AllBelow<BeginnerGuideCell>(Inactive::Include);
  const auto trigger = std::dynamic_pointer_cast<OnOffFateTrigger>(Story().GetFateTrigger(_fateTriggerId));
  // Reads the trigger and clears it in one step, so a second call finds it off and hides the
  // bubbles. A missing trigger, or one of another type, counts as off.
  const bool isNew = trigger && std::exchange(trigger->_isOn, false);
  for (const Ref<BeginnerGuideCell>& cell : _allBeginnerGuideCellList) {
    cell->Host().SetActive(isNew);
    if (isNew) cell->ReShow();
  }
}

}  // namespace seaside
