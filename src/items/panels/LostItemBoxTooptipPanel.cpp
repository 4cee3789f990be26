/*
 * Shows how full the box of lost things is, in a text whose wording and colour follow a warning
 * level, and opens the box on a click. The text is refreshed each time the panel is shown, or when
 * other code calls UpdateWarningMessage.
 */
#include "items/panels/LostItemBoxTooptipPanel.h"

#include "core/GText.h"
#include "core/InGameManager.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(LostItemBoxTooptipPanel);

// By the level of the warning
constexpr const char* kMessages[] = {"失物招领箱", "<color=orange>失物招领箱占用{0}% - 请尽快清理</color>",
                                     "<color=red>失物招领箱占用{0}%！急需清理！</color>",
                                     "<color=red>失物招领箱已满！物品将丢失！</color>"};
}  // namespace

void LostItemBoxTooptipPanel::Init() {
  UIPanel::Init();
  btn_panel->onClick.Add(this, [] { UIManager::instance->ShowPanel(UIPanelIndex::GetBackItemPanel); });
}

void LostItemBoxTooptipPanel::ShowPanel() {
  UIPanel::ShowPanel();
  UpdateWarningMessage();
}

void LostItemBoxTooptipPanel::UpdateWarningMessage() {
  const IngameTownActivityManager& town = InGameManager::instance->IngameTownActivityMgr();
  // The level is used directly as an index, so its values must run from 0 to 3 in the order of
  // kMessages. A usage of 0.125 becomes 12.5 and is shown as 12, since halves round to the even
  // number.
  txt_desc->SetText(GText::GFormat(kMessages[static_cast<size_t>(town.GetLostItemBegWarningLevel())],
                                   {RoundHalfEven(town.GetLostItemBegUsagePercentage() * 100)}));
}

void LostItemBoxTooptipPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(txt_desc, btn_panel);
}

}  // namespace seaside
