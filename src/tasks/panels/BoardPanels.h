#pragma once
#include "ui/PhoneAppPanel.h"
#include "ui/widgets/GButton.h"

#include <memory>
#include <vector>

namespace seaside {

class PosterCell;
class TownTask;
struct DivingTaskInfo;

// The bulletin board with the town's posters. It is larger than the window.
class BulletinBoardPanel : public PhoneAppPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void onUpdatePoster();
  Ref<PosterCell> GetPosterCell(const std::shared_ptr<TownTask>& poster) const;
  void PutUp(const std::shared_ptr<TownTask>& poster);
  void MoveMap(Vec2 way);  // in world units

  Ref<GButton> _rectBody;
  Ref<Object> _poster_parent;
  Vec2 _bodyMoveLeftDown, _bodyMoveRightTop;  // the limits of the movement
  float _moveSpeed = 1;
  std::vector<Ref<PosterCell>> _allPosterCellList;
};

// An offer of the diving club, with its reward.
class DivingTaskCell : public GButton {
 public:
  bool _isChosen = false;
  bool IsChosen() const override { return _isChosen; }
  std::shared_ptr<DivingTaskInfo> TaskInfo() const { return _taskInfo; }
  void SetTaskInfo(std::shared_ptr<DivingTaskInfo> offer);
  void Describe(Fields& fields) override;

 private:
  Ref<GText> txt_title, txt_desc, txt_goal;
  Ref<Label> txt_grade, txt_popularty, txt_money;
  std::shared_ptr<DivingTaskInfo> _taskInfo;
};

// This week's offers of the diving club. A member can accept up to two at a time.
class DivingTaskPanel : public PhoneAppPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  bool IsCostly() const override { return true; }
  void ShowChoice(bool isShown) override;
  void Describe(Fields& fields) override;

 private:
  void onUpdateUI();
  void SetTSelectTaskCell(Ref<DivingTaskCell> cell);
  void Receive();

  std::vector<Ref<DivingTaskCell>> _allDivingTaskCellList;
  Ref<GButton> btn_receive;
  Ref<DivingTaskCell> _selectTaskCell;
  Color col_normal, col_select;
  Ref<Object> txt_nonetask;
};

// Shows how much air is left in the player's tank.
class DivingStatusPanel : public UIPanel {
 public:
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  void updateUI();

  Ref<Image> img_val;
  Ref<Label> txt_val;
};

}  // namespace seaside
