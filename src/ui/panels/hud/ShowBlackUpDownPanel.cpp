#include "ui/panels/hud/ShowBlackUpDownPanel.h"

#include "dialog/ShowSystem.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(ShowBlackUpDownPanel);

void ShowBlackUpDownPanel::ShowPanel() {
  UIPanel::ShowPanel();
  _seq_hide.Kill();
  _animator->SetTrigger("show");
}

void ShowBlackUpDownPanel::HideSelf() {
  _seq_hide.Kill();
  _animator->SetTrigger("hide");
  _seq_hide = Sequence().Wait(1).Call(this, [this] { Close(); });
}

// If the next cut-scene begins before this panel has closed, nobody opens it again. So it checks that itself.
void ShowBlackUpDownPanel::OnFrame() {
  if (_seq_hide.IsRunning() && ShowSystem::instance->IsInShow()) ShowPanel();
}

void ShowBlackUpDownPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_animator);
  fields.Call("HideSelf", [this] { HideSelf(); });
}

}  // namespace seaside
