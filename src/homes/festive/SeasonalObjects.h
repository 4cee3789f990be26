#pragma once
#include "homes/furniture/SII_Light.h"
#include "world/objects/TaskSceneItem.h"
#include "world/sky/TimeSetter.h"

namespace seaside {

// A Christmas egg, hidden in the town with a gift in it. IngameTownActivityManager places and saves it.
class SII_ChirstmasEgg : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;

 private:
  bool _hasOpend = false;
};

// The big tree. It stands there in December, and at Christmas in the player's own calendar.
class ChristmasTree : public TimeSetter {
 public:
  void updateTime(int daySeconds) override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> _tree, _star;
};

class SII_ChirstmasSocks : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// The star on top of the big tree. The player can take it once.
class SII_ChistmasStar : public SceneInteractItem, public TaskSceneItem {
 public:
  Ref<SceneItem> GetSceneItem() override { return this; }
  std::string GetTaskSceneItemID() const override { return "chirstmas_star"; }
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void ArchiveLoad(const Json& json) override;
};

// A wishing tree. At Christmas it gives a gift once in a real day.
class SII_StarFeatherTree : public SceneInteractItem {
 public:
  void OnTreeClicked();
  static std::string BuildRewardDesc(const std::string& itemId, int count);
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  void ShowDialog(const std::string& text);

  std::string _optionName = "祈愿星羽雪树", _dialogTitle = "星羽雪树";
  std::string _inactiveDialog = "雪树静静伫立，圣诞的魔法尚未苏醒。";
  std::string _alreadyDialog = "今天的祝福已经收集过了，明天再来听雪树低语吧。";
  std::string _rewardDialogFormat = "星羽雪树洒下冰蓝的光辉，你获得了：{0}";
  std::string _noRewardDialog = "雪树轻轻摇曳，但似乎没有找到合适的礼物。";
  std::string _audioId = "snow_tree_bell";
};

// Gives some charm until the end of the day, once a day.
class SII_FrostIceMirror : public SceneInteractItem {
 public:
  void OnMirrorClicked();
  static int RollCharm();  // from 0 to 3
  std::string GetDialogByCharm(int charm) const;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  void ShowDialog(const std::string& text);

  std::string _optionName = "照耀冰镜", _dialogTitle = "霜语冰镜";
  std::string _defaultDesc = "镜面泛着寒光，似乎在等待你的心声。";
  std::string _audioId = "mirror_ice";
  std::vector<std::string> _dialogWhenZero{"冰镜轻叹，或许明日会有更好的回应。"},
      _dialogWhenOne{"冰镜泛起柔光：\"你的魅力多了一丝星辉。\""},
      _dialogWhenTwo{"镜面浮现星辰：\"你今日气质不凡。\""},
      _dialogWhenThree{"冰镜震颤：\"你就是冬夜最耀眼的极光！\""};
};

// A lamp in the shape of a rabbit, with a new riddle each day.
class SII_MidAutumnLantern : public SII_Light {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void OnFrame() override;
  void OnDisable() override { _isOpeningInteraction = false; }

 private:
  void ShowInteractionAfterClick();

  // Opens the menu in the next frame, because the menu would react to the same click.
  bool _isOpeningInteraction = false;
  int64_t _clickedInFrame = 0;
};

}  // namespace seaside
