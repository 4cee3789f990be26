#include "ui/panels/hud/MainScreenInteractPanel.h"

#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "engine/assets/Templates.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "player/PlayerController.h"
#include "ui/cells/PlainCells.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(MainScreenInteractPanel);
constexpr float kOptionsFadeSpeed = 10;
}  // namespace

void MainScreenInteractPanel::ShowPanel() {
  UIPanel::ShowPanel();
  ClockManager::instance->R_Time().secondUpdate.Set(this, [this] { tickUpdateOption(); });
}

void MainScreenInteractPanel::HidePanel() {
  UIPanel::HidePanel();
  ClockManager::instance->R_Time().secondUpdate.RemoveAll(this);
}

void MainScreenInteractPanel::AddCell() {
  const int index = static_cast<int>(_allSelectionCellList.size());
  const Ref<ScreenSelectionCell> cell =
      Templates::instance().Create("near_option", _options->Content())->Get<ScreenSelectionCell>();
  cell->Host().SetName("near_" + std::to_string(index));
  cell->onClick.Add(this, [this, index] { onSelectCell(index); });
  _allSelectionCellList.push_back(cell);
}

void MainScreenInteractPanel::tickUpdateOption() {
  const PlayerController& player = Hero();
  while (static_cast<int>(_allSelectionCellList.size()) < player.OptionCount()) AddCell();
  for (size_t i = 0; i < _allSelectionCellList.size(); ++i) {
    const Ref<ScreenSelectionCell>& cell = _allSelectionCellList[i];
    const CommonOption option = player.GetOption(static_cast<int>(i));
    const bool isOffered = static_cast<bool>(option.optionCallback);
    cell->Host().Get<AlphaGroup>()->SetTakesInput(isOffered);
    if (!isOffered) continue;
    cell->txt_content->SetText(GText::GetLocalizeText(option.optionName));
    cell->Host().SetActive(true);
  }
}

void MainScreenInteractPanel::OnFrame() {
  const float share = std::min(1.f, kOptionsFadeSpeed * Time::instance().RealFrame());
  const PlayerController& player = Hero();
  const Ref<Object> next = player.OptionCount() > 0 ? player.NearestToUse() : nullptr;
  for (size_t i = 0; i < _allSelectionCellList.size(); ++i) {
    const Ref<ScreenSelectionCell>& cell = _allSelectionCellList[i];
    if (!cell->Host().IsActive()) continue;
    // All entries of the thing show the key, since it asks which one to choose.
    cell->ShowKey(next && player.GetOption(static_cast<int>(i)).reveleventItem == next);
    AlphaGroup& group = *cell->Host().Get<AlphaGroup>();
    group.SetAlpha(group.Alpha() + ((group.TakesInput() ? 1.f : 0.f) - group.Alpha()) * share);
    if (!group.TakesInput() && group.Alpha() < 0.01f) cell->Host().SetActive(false);
  }
}

void MainScreenInteractPanel::onSelectCell(int index) {
  const CommonOption option = Hero().GetOption(index);
  if (option.optionCallback) option.optionCallback();
}

void MainScreenInteractPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  fields("options", _options);
}

}  // namespace seaside
