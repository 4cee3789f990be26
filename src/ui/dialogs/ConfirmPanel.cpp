#include "ui/dialogs/ConfirmPanel.h"

#include "core/GText.h"
#include "core/audio/CommonSoundPlayer.h"
#include "engine/scene/Fields.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(ConfirmPanel);

void ConfirmPanel::Init() {
  UIPanel::Init();
  btn_confirm->onClick.Add(this, [this] { Answer(_confirmFunc); });
  btn_cancel->onClick.Add(this, [this] { Answer(_cancelFunc); });
}

void ConfirmPanel::Answer(const ConfirmPanelFunc& answer) {
  isAnswered = true;
  if (const ConfirmPanelFunc call = answer) call();
  if (isAnswered) Close();
}

void ConfirmPanel::ShowPanel() {
  UIPanel::ShowPanel();
  CommonSoundPlayer::instance->PlayShot("app_open", 0.55f);
}

void ConfirmPanel::HidePanel() {
  UIPanel::HidePanel();
  CommonSoundPlayer::instance->PlayShot("app_close", 0.55f);
}

Ref<Object> ConfirmPanel::FirstSelected() const { return btn_confirm->Host(); }

void ConfirmPanel::OnFrame() {
  if (IsCancelled()) Answer(_cancelFunc);
}

void ConfirmPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  fields("txt_content", txt_content);
  fields("btn_confirm", btn_confirm);
  fields("btn_cancel", btn_cancel);
}

}  // namespace seaside
