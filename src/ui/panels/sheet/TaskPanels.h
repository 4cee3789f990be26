#pragma once
#include "engine/base/Vector.h"
#include "ui/MainSubPanel.h"
#include "ui/UIPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class GButton;
class Label;
class PawnTask;
class ScreenTaskCell;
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
  static constexpr int kPageIndex = 5;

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

// The few tasks on the main display. Clicking one opens it on the task page.
class MainScreenTaskPanel : public UIPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void OnTaskUpdate();
  void GiveLine(const std::shared_ptr<PawnTask>& task);
  void secondUpdate();
  void Open(Ref<ScreenTaskCell> line);

  std::vector<Ref<ScreenTaskCell>> _taskCellList;
  std::vector<Ref<ScreenTaskCell>> _showedTaskCellList;  // from top to bottom
  Vec2 _top_pos, _delta_pos_unfold, _delta_pos_fold;
  bool _isFold = false;  // the tasks lie on a pile, and only the top one can be clicked
  float _speed = 1;
};

}  // namespace seaside
