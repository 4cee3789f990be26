/*
 * Runs two panels about the player's inspiration tags. In the first, SetInspirationTag fills the
 * cells, ShowPanel selects the first one, the cells' select events move the selection, and Confirm
 * adds or removes the chosen tag, depending on _isGet, before it closes the panel. These steps
 * share thisSelectToggleIndex. The second panel reads the tags, progress and level from the
 * InspirationTagManager again at each ShowPanel.
 */
#include "player/panels/GetInspirationTagPanel.h"

#include "core/GText.h"
#include "core/InGameManager.h"
#include "engine/assets/Templates.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/growth/InspirationTagManager.h"
#include "tables/IdeaConfig.h"
#include "ui/cells/CellList.h"
#include "ui/cells/InspirationCell.h"

namespace seaside {

REGISTER_COMPONENT(GetInspirationTagPanel);
REGISTER_COMPONENT(InspirationPanel);

void GetInspirationTagPanel::Init() {
  PhoneAppPanel::Init();
  for (int i = 0; i < std::ssize(allInspirationShowCellList); ++i) {
    InspirationShowCell& cell = *allInspirationShowCellList[static_cast<size_t>(i)];
    cell.Init();
    cell.event_onSelect.Set(this, [this, i] { SetThisSelectToggleIndex(i); });
  }
  btn_confirm->onClick.Add(this, [this] { Confirm(); });
}

void GetInspirationTagPanel::SetInspirationTag(const std::vector<std::string>& tags) {
  // Cells past the end of the list get an empty id, so no tag of an earlier choice stays in them.
  // With two tags, cell 2 and those after it are emptied.
  for (size_t i = 0; i < allInspirationShowCellList.size(); ++i)
    allInspirationShowCellList[i]->SetInspirationTagID(i < tags.size() ? tags[i] : "");
}

void GetInspirationTagPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  txt_question->SetText(_isGet ? "成功领悟了新的灵感符号，请选择一个符号获取。" : "请选择一个灵感符号去除。");
  // With -1 the next call can't return early. If the last choice was 0 too, the name and
  // description would otherwise stay those of the old tag.
  thisSelectToggleIndex = -1;
  SetThisSelectToggleIndex(0);
}

void GetInspirationTagPanel::SetThisSelectToggleIndex(int index) {
  // The index is stored before the comparison, so choosing the same cell again ends here and
  // redraws nothing.
  if (std::exchange(thisSelectToggleIndex, index) == index) return;
  for (int i = 0; i < std::ssize(allInspirationShowCellList); ++i)
    allInspirationShowCellList[static_cast<size_t>(i)]->SetIsSelect(i == index);
  const IdeaConfig* row =
      IdeaConfig::GetData(allInspirationShowCellList.at(static_cast<size_t>(index))->InspirationTagID());
  txt_name->SetText(row ? row->Name : "");
  txt_desc->SetText(row ? row->Desc : "");
}

void GetInspirationTagPanel::ShowChoice(bool isShown) {
  const Ref<InspirationShowCell> chosen =
      allInspirationShowCellList.at(static_cast<size_t>(thisSelectToggleIndex));
  if (chosen->IsSelect() != isShown) chosen->SetIsSelect(isShown);
}

void GetInspirationTagPanel::Confirm() {
  InspirationTagManager& tags = InGameManager::instance->InspirationTagMgr();
  const std::string& id =
      allInspirationShowCellList.at(static_cast<size_t>(thisSelectToggleIndex))->InspirationTagID();
  // An empty cell can be confirmed too: the panel then closes and no tag changes.
  if (!id.empty()) {
    if (_isGet)
      tags.AddInspirationTag(id, /*showMsg=*/true);
    else
      tags.RemoveInspirationTag(id, /*showMsg=*/true);
  }
  Close();
}

void GetInspirationTagPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(allInspirationShowCellList, txt_question, txt_name, txt_desc, btn_confirm);
}

void InspirationPanel::ShowPanel() {
  const InspirationTagManager& manager = InGameManager::instance->InspirationTagMgr();
  const std::vector<InspirationTag> tags = manager.GetInspirationList();
  const auto setUp = [this](Ref<InspirationShowCell> cell) {
    cell->SetArrowsChoose(false);  // there is nothing to choose
    cell->onSelect.Add(this, [this, cell] {
      const IdeaConfig& row = *IdeaConfig::GetData(cell->InspirationTagID());
      // The effects are joined into one line: "a\nb" becomes "a  ·  b".
      const std::string effects = ReplaceAll(GText::GetLocalizeText(row.Desc), "\n", "  ·  ");
      txt_about->SetText(Format("<b>{0}</b>  {1}", {GText::GetLocalizeText(row.Name), effects}));
    });
  };
  // This has to come before the loop, which takes allCells[i] for each tag by the same index.
  ShowCells(allCells, tags.size(), "InspirationShowCell", container_tag, setUp, "");
  for (size_t i = 0; i < tags.size(); ++i) {
    allCells[i]->SetInspirationTagID(tags[i].id);
    allCells[i]->SetNumber(tags[i].count);
  }
  // Divided as floats, so 3 points of 12 fill 0.25 of the bar.
  img_process->SetFillAmount(static_cast<float>(manager.ThisProcess()) /
                             static_cast<float>(manager.ThisLevelNeedProcess()));
  txt_number->SetText(std::to_string(manager.GetAllInspirationList().size()));
  txt_level->SetText(std::to_string(manager.ThisLevel()));
  // Puts the general hint back over the text that a selected cell may have left here.
  txt_about->SetText("读书、洗澡和跑步时会有灵感浮现。每升一级，可以领悟一个新的符号。");
}

void InspirationPanel::Describe(Fields& fields) {
  MainSubPanel::Describe(fields);
  FIELDS(img_process, container_tag, txt_number, txt_level, txt_about);
}

}  // namespace seaside
