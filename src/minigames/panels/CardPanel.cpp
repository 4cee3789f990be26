/*
 * Shows the player's cards, filters them by tab and changes them on request. ShowPanel makes a
 * cell for each card and HidePanel destroys them, so the cells live as long as one showing. A
 * click stores the card in _card and offers actions; the chosen method runs later, works on _card
 * and calls UpdateUI once it has changed something. Points are checked before they are taken.
 */
#include "minigames/panels/CardPanel.h"

#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GlobalDefinition.h"
#include "core/InGameManager.h"
#include "core/resources/ResourceManager.h"
#include "dialog/FateManager.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "minigames/Card.h"
#include "minigames/panels/CardCell.h"
#include "tables/CardConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/notices/BeginerGuideUI.h"
#include "ui/notices/RedDotManager.h"
#include "ui/widgets/TitleToggleCell.h"

#include <utility>

namespace seaside {

namespace {

REGISTER_COMPONENT(CardPanel);

// The refusal in UnUseThisCard spells out this number in its text, so the two must change
// together.
constexpr int kSmallestDeck = 7;

std::string NameOf(const Card& card) { return GText::GetLocalizeText(card.Config().CardName); }

}  // namespace

void CardPanel::Init() {
  MainSubPanel::Init();
  for (int index = 0; const Ref<TitleToggleCell>& tab : _cardTypeToggleList) {
    tab->Init();
    // own keeps the tab's index from this pass; SetThisCardBookMark compares it with the colour of
    // the cards.
    tab->event_onSelect.Set(this, [this, own = index++] { SetThisCardBookMark(own); });
  }
}

void CardPanel::ShowPanel() {
  MainSubPanel::ShowPanel();
  InGameManager::instance->RedDotMgr().RemoveAllRedDot("card_panel");
  _guideUI->updateUI();
  for (const std::shared_ptr<Card>& card : Player()->AllPlayeCard()) {
    const Ref<CardCell> cell = Resources().InstanceObj("CardCell", _root_card_list)->Get<CardCell>();
    cell->Host().SetName("card_" + card->_cardId);
    cell->SetTCard(card);
    cell->onClick.Add(this, [this, card] { ShowActions(card); });
    _allCardList.push_back(cell);
  }
  // Comes after the loop, because choosing a tab shows or hides the cells that exist at that
  // moment.
  SetThisCardBookMark(0);
  UpdateUI();
}

void CardPanel::HidePanel() {
  MainSubPanel::HidePanel();
  for (const Ref<CardCell>& cell : std::exchange(_allCardList, {})) Resources().DestoryInstanceObj(cell);
  // No tab has this index. Without the reset, the next ShowPanel would find tab 0 already chosen
  // and SetThisCardBookMark would return before it had set up the new cells.
  _thisCardBookmark = -1;
}

void CardPanel::SetThisCardBookMark(int tab) {
  if (std::exchange(_thisCardBookmark, tab) == tab) return;
  // Tab 0 takes the place before the colours, so a colour's tab is its CardColType plus one: a
  // card of type 2 is seen under tabs 0 and 3.
  for (const Ref<CardCell>& cell : _allCardList)
    cell->Host().SetActive(tab == 0 || tab == cell->TCard()->Config().CardColType + 1);
  for (int index = 0; const Ref<TitleToggleCell>& cell : _cardTypeToggleList)
    cell->SetIsSelect(index++ == tab);
  if (const Ref<ScrollView> list = _root_card_list->GetAbove<ScrollView>()) list->ScrollTo({});
}

// Counts the player's cards themselves, not the cells, so the chosen tab has no effect on the
// result.
int CardPanel::CardsInUse() const {
  return static_cast<int>(std::ranges::count_if(Player()->AllPlayeCard(), &Card::_inUse));
}

void CardPanel::UpdateUI() {
  for (const Ref<CardCell>& cell : _allCardList) cell->SetInUse(cell->TCard()->_inUse);
  txt_val_tanpan->SetText(std::to_string(Player()->GetNegotiationVal()));
  txt_cardNumber->SetText(
      GText::GFormat("使用{0}张，共{1}张", {CardsInUse(), static_cast<int>(_allCardList.size())}));
}

void CardPanel::ShowActions(std::shared_ptr<Card> card) {
  // The actions take no arguments and run after this method has returned, so the card has to be
  // kept in the panel.
  _card = std::move(card);
  // Binds a method of this panel to an option. The Ref is copied into the option's callback, which
  // uses it to reach the panel.
  const auto offer = [self = Ref(this)](const std::string& name, void (CardPanel::*action)()) {
    return CommonOption(name, [=] { (self.Get()->*action)(); });
  };
  // Only to use the card costs neither points nor a card of the deck.
  std::vector<CommonOption> options;
  if (!_card->_hasBeenUnlocked) {
    options = {Costly(offer("解锁", &CardPanel::UnlockThisCard))};
  } else {
    options = {_card->_inUse ? Costly(offer(Word("not_use"), &CardPanel::UnUseThisCard))
                             : offer(Word("use"), &CardPanel::UseThisCard),
               Costly(offer(Word("level_up"), &CardPanel::AskToLevelUp))};
  }
  options.emplace_back("返回", nullptr);
  CommonUIUtils::ShowSelection(
      options, GText::GFormat("这张<color=yellow>[{0}]</color>，要怎么处理？", {NameOf(*_card)}));
}

void CardPanel::UseThisCard() {
  _card->_inUse = true;
  UpdateUI();
}

void CardPanel::UnUseThisCard() {
  // Tested before the card is taken out: with eight in use one may go, with seven none.
  if (CardsInUse() <= kSmallestDeck) return CommonUIUtils::AddQuickMsg("最少使用7张卡牌");
  _card->_inUse = false;
  UpdateUI();
}

void CardPanel::AskToLevelUp() {
  if (_card->_starLevel >= _card->Config().MaxLevel)
    return CommonUIUtils::AddQuickMsg("该卡牌已经满级，不能再升级");
  // The question names the price, but whether the player can pay is tested only after a yes, in
  // LevelUpThisCard.
  CommonUIUtils::ShowConfirmPanel(
      NameOf(*_card) + "\n" +
          GText::GFormat("需要消耗<color=red>{0}</color>谈判点,确定升级吗？", {_card->LevelUpPrice()}),
      [self = Ref(this)] { self->LevelUpThisCard(); });
}

void CardPanel::LevelUpThisCard() {
  if (_card->_starLevel >= GlobalDefinition::maxCardStarLevel)
    return CommonUIUtils::AddQuickMsg(Word("card_max_level"));
  if (Player()->GetNegotiationVal() < _card->LevelUpPrice())
    return CommonUIUtils::AddQuickMsg(Word("tanpan_not_enough"));
  // The price is read before the level rises, so a price that depends on the level is still the
  // one from the question.
  Player()->ChangeNegotiationVal(-_card->LevelUpPrice());
  ++_card->_starLevel;
  CommonUIUtils::AddQuickMsg(
      GText::GFormat("卡牌<color=yellow>{0}</color>升级到{1}级啦！", {NameOf(*_card), _card->_starLevel}));
  UpdateUI();
  PlaySound("level_up");
  Story().AddMark("has_level_up_card");
}

void CardPanel::UnlockThisCard() {
  const int price = _card->Config().NeedUnlockVal;
  // Having exactly the price is enough. Unlocking doesn't put the card into the deck; _inUse stays
  // as it was.
  if (Player()->GetNegotiationVal() < price) return CommonUIUtils::AddQuickMsg("您的谈判点数不够哦");
  CommonUIUtils::AddQuickMsg(
      GText::GFormat("成功领悟了新的谈判卡牌 ：<color=yellow>{0}</color>", {NameOf(*_card)}));
  Player()->ChangeNegotiationVal(-price);
  _card->_hasBeenUnlocked = true;
  UpdateUI();
}

void CardPanel::Describe(Fields& fields) {
  MainSubPanel::Describe(fields);
  FIELDS(_cardTypeToggleList, _root_card_list, txt_val_tanpan, txt_cardNumber, _guideUI);
}

}  // namespace seaside
