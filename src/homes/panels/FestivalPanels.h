#pragma once
#include "engine/time/Sequence.h"
#include "ui/PhoneAppPanel.h"

#include <optional>
#include <string>
#include <vector>

namespace seaside {

class AlphaGroup;
class Animator;
class GText;
class Image;
class SII_LanternRiddle;

// Shows a lantern's riddle. The player answers by choosing an item of the bag, and keeps the item.
class LanternRiddlePanel : public PhoneAppPanel {
 public:
  void SetRiddle(Ref<SII_LanternRiddle> targetLantern, const std::string& riddle,
                 std::string_view answerItemId);
  void Choose(std::string_view itemId);
  void TrySubmitAnswer();
  void HideSelf();

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  void OpenSelectItemPanel();
  void GrantRewards() const;
  Sequence& Animate(float scale, float alpha, float seconds, Easing ease);

  Ref<GText> _txtRiddle;
  Ref<GButton> _btnSelectItem, _btnConfirm, _btnClose;
  Ref<Image> _imgSelectedItem;
  Ref<Object> _objNoSelectedItem, _animRoot;
  Ref<AlphaGroup> _animCanvasGroup;
  std::string _msgSuccess = "回答成功", _msgFailed = "回答失败", _msgSelectItemFirst = "请先选择道具";
  std::string _rewardItemId = "li_shi", _rewardRareItemId = "fu_bao";
  float _rareItemChance = 0.005f;
  float _showAnimDuration = 0.2f, _hideAnimDuration = 0.16f;

  std::string _answerItemId, _selectedItemId;
  Ref<SII_LanternRiddle> _targetLantern;
  std::optional<Sequence> _animation;
  bool _isHidingWithAnim = false;
  double _lastSubmitTime = -10;
};

// The five blessings that the player has found. A complete set can be exchanged for a treasure.
class WufuPanel : public PhoneAppPanel {
 public:
  static bool CanFubao();
  void UpdateUI();
  void OnPlayFuFinished();  // called by the animation

  void Init() override;
  void ShowPanel() override;
  void Describe(Fields& fields) override;

 private:
  void Exchange();

  Ref<Object> _blessings;  // has a child for each blessing, named like its item
  Ref<Image> _fu_bao;
  Ref<GButton> _btn_fubao;
  Ref<Animator> _animator;
  bool _isInPlay = false;
};

}  // namespace seaside
