#pragma once
#include "ui/MainSubPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class BeginerGuideUI;
class Card;
class CardCell;
class Label;
class TitleToggleCell;

// The character sheet's page with the player's cards. The player chooses the deck here and spends negotiation
// points.
class CardPanel : public MainSubPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  void UpdateUI();
  void SetThisCardBookMark(int tab);  // 0 shows all cards, the others one colour
  int CardsInUse() const;

  void ShowActions(std::shared_ptr<Card> card);
  void UseThisCard();
  void UnUseThisCard();
  void AskToLevelUp();
  void LevelUpThisCard();
  void UnlockThisCard();

  std::vector<Ref<TitleToggleCell>> _cardTypeToggleList;
  Ref<Object> _root_card_list;
  Ref<Label> txt_val_tanpan, txt_cardNumber;
  Ref<BeginerGuideUI> _guideUI;
  std::vector<Ref<CardCell>> _allCardList;
  std::shared_ptr<Card> _card;  // the card that was clicked last
  int _thisCardBookmark = -1;
};

}  // namespace seaside
