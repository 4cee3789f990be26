/*
 * Shows one notice and runs its callbacks. Both buttons lead to Leave, which has the panel take
 * the cell off its list; the panel then calls DestroyMe, which starts the fade and runs the refuse
 * callback. A notice that times out joins this path at the panel's RemoveCell.
 */
#include "ui/notices/RightDownPopCell.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "ui/notices/RightDownPopPanel.h"
#include "ui/panels/hud/OptionButtons.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(RightDownPopCell);

void RightDownPopCell::OnStart() {
  btn_receive->onClick.Add(this, WhenFree([this] { Receive(); }));
  btn_refuse->onClick.Add(this, [this] { Leave(); });
}

void RightDownPopCell::Receive() {
  // The button is still there during the fade; this keeps a second click from accepting twice.
  if (!CanBeReceived()) return;
  _popInfo->_on_receive(_popInfo);
  Leave();
}

void RightDownPopCell::SetHasKey(bool hasKey) { _key->SetActive(hasKey); }

void RightDownPopCell::Leave() {
  // The panel finds the cell by this pointer, and does nothing if the cell has already left the
  // list.
  if (const Ref<RightDownPopPanel> panel = Host().GetAbove<RightDownPopPanel>()) panel->RemoveCell(_popInfo);
}

void RightDownPopCell::SetPopInfo(std::shared_ptr<RightDownPopInfo> info) {
  _popInfo = std::move(info);
  UpdateUI();
}

void RightDownPopCell::UpdateUI() {
  txt_title->SetText(_popInfo->_title);
  txt_desc->SetText(_popInfo->_desc);
  // A button shows only if its callback is set, so a plain notice has neither.
  btn_receive->Host().SetActive(_popInfo->_on_receive != nullptr);
  btn_refuse->Host().SetActive(_popInfo->_on_refuse != nullptr);
  if (!_popInfo->_sprite) return;
  img_sprite->SetSprite(_popInfo->_sprite);
  img_sprite->SetTint(Color());
}

void RightDownPopCell::DestroyMe() {
  // A second call must neither run the refuse callback again nor start another fade.
  if (std::exchange(_hasBeenDestroyed, true)) return;
  SetHasKey(false);
  Host().SetSiblingIndex(0);  // behind the notices that slide into its place
  const Ref<AlphaGroup> group = _canvasGroup;
  // The object goes after 0.8 seconds: 0.6 to fade and 0.2 to wait.
  Sequence()
      .InRealTime()
      .Tween(
          group, 0.f, 0.6f, [group] { return group->Alpha(); },
          [group](float alpha) { group->SetAlpha(alpha); })
      .Wait(0.2f)
      .Call(this, [this] { Resources().DestoryInstanceObj(Host()); });
  // Runs as the fade starts, not when it ends.
  if (_popInfo->_on_refuse) _popInfo->_on_refuse(_popInfo);
}

void RightDownPopCell::Describe(Fields& fields) {
  FIELDS(btn_receive, btn_refuse, _key, txt_title, txt_desc, img_sprite, _canvasGroup);
}

}  // namespace seaside
