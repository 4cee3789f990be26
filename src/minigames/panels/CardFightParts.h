#pragma once
#include "minigames/CardPlayer.h"
#include "ui/widgets/GButton.h"

#include <vector>

// The parts of CardFightPanel.

namespace seaside {

class Animator;
class CardCell;
class Rect;

// The icon of a buff.
class CardBuffCell : public GButton {
 public:
  const CardBuff& TBuff() const { return _buff; }
  void SetTBuff(const CardBuff& buff);
  void Describe(Fields& fields) override;

 private:
  CardBuff _buff;
  Color col_red, col_green;
  Ref<Label> txt_name, txt_num;
};

// The description of the buff under the pointer.
class CardBuffDescPanel : public Component {
 public:
  void ShowBuff(Ref<CardBuffCell> tag);
  void Hide();
  void UpdateUI();  // closes when the buff ends
  void Describe(Fields& fields) override;

 private:
  Ref<Object> _root;
  Ref<GText> txt_name, txt_buff_type, txt_desc, txt_round;
  Ref<CardBuffCell> _targetObj;
  std::string _buffId;
};

// The sense, the shield and the buffs of one side.
class CardPlayerProperty : public Component {
 public:
  void Init(Ref<CardBuffDescPanel> bubble);
  void UpdateUI(const CardPlayer& side);
  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_full;
  Ref<Label> txt_who, txt_property, txt_defense_number;
  Ref<Object> obj_defense;
  std::vector<Ref<CardBuffCell>> _allBuffCellList;
};

// A drawer with the opponent's cards. It opens as wide as they need.
class EnemyCardPanel : public Component {
 public:
  void Init();
  void UpdateCards(const CardPlayer& side);
  void SetIsShow(bool isShown);
  void Describe(Fields& fields) override;

 private:
  void Slide();

  Ref<Rect> _panel;
  Ref<Label> txt_num;
  Ref<GButton> btn_show;
  Ref<Object> _arrow;
  std::vector<Ref<CardCell>> _cardCellList;
  float panel_min_x = 0, panel_max_x = 0;
  int _cards = 0;
  bool _isShow = false;
  Sequence _posTween;
};

// The banner that moves across the screen.
class AcrossColumn : public Component {
 public:
  void Play(const std::string& text);
  void Play(const std::string& upper, const std::string& lower);
  void Describe(Fields& fields) override;

 private:
  void Show(const std::string& upper, const std::string& middle, const std::string& lower);

  Ref<Animator> _animator;
  Ref<Label> txt_up, txt_down, center;
};

// The name of the card whose effect is shown now.
class CardNameColumn : public Component {
 public:
  void PlayCard(const std::string& cardId);
  void Describe(Fields& fields) override;

 private:
  Ref<Animator> _animator;
  Ref<Label> txt_name;
  Ref<Image> img_line;
};

}  // namespace seaside
