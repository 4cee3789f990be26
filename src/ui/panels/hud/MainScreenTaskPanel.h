#pragma once
#include "engine/base/Vector.h"
#include "ui/UIPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class PawnTask;
class ScreenTaskCell;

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
