#pragma once
#include "engine/base/Vector.h"
#include "ui/UIPanel.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class AcrossColumn;
class BeginerGuideUI;
class Card;
class CardBuffDescPanel;
class CardCell;
class CardNameColumn;
class CardPlayer;
class CardPlayerProperty;
class EnemyCardPanel;
class GButton;
class GText;
class Label;

// The screen of a negotiation. It stores no state of the fight: CardFightSystem reports each change.
class CardFightPanel : public UIPanel {
 public:
  void NotifiyBeginFight();
  void NotifyFinishFight();
  void OnUpdateState();
  void OnAddCard(const CardPlayer& side, const std::shared_ptr<Card>& card);
  void onDeleteCard(const std::shared_ptr<Card>& card);
  void OnPlayerPropertyChanged() { updateUI(); }
  void PlayCard(const std::string& cardId);

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  bool TakesKeys() const override { return true; }
  Ref<Object> FirstSelected() const override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void updateUI();
  void updateCardCellPos();
  void onClickCard(const CardCell& cell);
  void AskToLeave();
  void Announce(const char* word);

  Ref<CardPlayerProperty> _meProperty, _enemyProperty;
  Ref<CardNameColumn> _cardNameColumn;
  Ref<AcrossColumn> _acrossColumn;
  Ref<EnemyCardPanel> _enemyCardPanel;
  Ref<CardBuffDescPanel> _cardBuffDescPanel;
  Ref<BeginerGuideUI> _guideUI;
  Ref<GText> txt_fightName;
  Ref<Label> txt_round, txt_activecount;
  Ref<GButton> btn_finishRound, btn_back, btn_forceCancel;

  // The cards in the hand
  Ref<Object> _cardContainer;
  std::vector<Ref<CardCell>> _allCardCellList;
  Ref<CardCell> _selectCardCell;  // the raised card
  Ref<CardCell> _draggedCard;
  Vec2 card_init_pos, card_pos_center;
  float card_pos_select_y = 0, card_speed = 1, card_scale = 1;
  float card_pos_delta = 0, _handWidth = 0;  // the room for one card and for all; too many get smaller
};

}  // namespace seaside
