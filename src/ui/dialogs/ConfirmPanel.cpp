/*
 * Leads the two buttons and the cancel key to Answer, which runs the matching callback and then
 * closes the panel.
 */
#include "ui/dialogs/ConfirmPanel.h"

#include "core/GText.h"
#include "core/Game.h"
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
  // Set before the callback, so that one which asks the next question can reset it and keep the
  // panel open.
  isAnswered = true;
  // The copy stays valid if the callback replaces _confirmFunc or _cancelFunc while it runs.
  if (const ConfirmPanelFunc call = answer) call();
  if (isAnswered) Close();
}

void ConfirmPanel::ShowPanel() {
  UIPanel::ShowPanel();
  PlaySound("app_open");
}

void ConfirmPanel::HidePanel() {
  UIPanel::HidePanel();
  PlaySound("app_close");
}

void ConfirmPanel::OnFrame() {
  if (IsCancelled()) Answer(_cancelFunc);
}

void ConfirmPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(txt_content, btn_confirm, btn_cancel);
}

}  // namespace seaside
