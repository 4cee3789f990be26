#pragma once
#include "ui/UIPanel.h"
#include "ui/tooltips/FloatInfo.h"
#include "ui/widgets/GButton.h"

#include <memory>
#include <vector>

namespace seaside {

class AlphaGroup;
class BegUIPanel;
class PawnBuff;

// The icon of one of the player's buffs. Holding it shows the description.
class BuffText : public GButton {
 public:
  void Init();
  const std::shared_ptr<PawnBuff>& PBuff() const { return _buff; }
  void SetPBuff(std::shared_ptr<PawnBuff> buff);  // none hides the icon
  FloatInfo Info() const;

  void Describe(Fields& fields) override;

 private:
  std::shared_ptr<PawnBuff> _buff;
  Ref<Image> img_buff_icon;
};

// The quick bar: the page of the player's bag with the selected slot, and the buffs above it.
class DownPropertyPanel : public UIPanel {
 public:
  static constexpr int kPlacesOfAPage = 8;

  Ref<seaside::BegUIPanel> BegUIPanel() const { return _begUIPanel; }
  int ThisPage() const { return _thisPage; }
  void UpdateThisPageByUseItemIndex();

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void TurnPage(int step = 1);
  void Tap(int index);
  void CheckKeys();
  void updateUI();  // updates the buffs

  Ref<seaside::BegUIPanel> _begUIPanel;
  Ref<Label> txt_page;
  Ref<GButton> _btn_begpanel_arrow;
  Ref<AlphaGroup> _obj_begPanel;
  Vec2 _arrow_pos_right;  // the arrow's position after the bar has faded in
  Ref<Object> _buffTextRoot;
  std::vector<Ref<BuffText>> _allBuffTexts;
  int _thisPage = 0, _shownPages = 0;
  bool _wasInHand = false;  // the furniture that the pointer presses in the bar
  int _wanted = -1;         // a place that was tapped, or whose key was pressed, during a stroke or a meal
};

}  // namespace seaside
