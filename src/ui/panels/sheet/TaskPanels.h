#pragma once
#include "ui/MainSubPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class GButton;
class Label;
class PawnTask;
class TwoTxtCell;
class UITaskChoiceCell;
struct PawnTaskInfo;

// The right half of the task page: one task in detail, with its buttons.
class TaskInfoPanel : public Component {
 public:
  void SetPTask(std::shared_ptr<PawnTask> task);
  void UpdateUI();
  void Describe(Fields& fields) override;

 private:
  void ShowOptions(const PawnTaskInfo& info);

  std::shared_ptr<PawnTask> _ptask;
  Ref<Object> _root, obj_target;
  std::vector<Ref<TwoTxtCell>> _taskDescCellList;
  std::vector<Ref<GButton>> _btnList;
  Ref<Label> txt_title, txt_desc, txt_targetplayername;
};

// The character sheet's page with the player's tasks. The list is made when the page opens.
class TaskPanel : public MainSubPanel {
 public:
  void ShowPanel() override;
  void HidePanel() override;
  void DirectSelectTaskCell(const std::shared_ptr<PawnTask>& task);
  void Describe(Fields& fields) override;

 private:
  void SetTSelectTaskCell(Ref<UITaskChoiceCell> cell);
  void updateUI();

  std::vector<Ref<UITaskChoiceCell>> _taskChoiceCellList;
  Ref<Object> _root_taskchoicecelllist, txt_nonetask;
  Ref<TaskInfoPanel> _taskInfoPanel;
  Ref<UITaskChoiceCell> _selectTaskCell;
};

}  // namespace seaside
