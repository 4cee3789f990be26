/*
 * Fills the widgets around a card fight from the data passed in. CardPlayerProperty spreads a
 * side's buffs over a fixed set of icons, and pointing at an icon opens the shared bubble for its
 * buff. The drawer follows the size of the opponent's hand, and the two columns set their texts
 * and start an animation. Both Init methods must run before the first update, since they collect
 * the cells that the updates fill.
 */
#include "minigames/panels/CardFightParts.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/GameDataAssetConfigFile.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "minigames/panels/CardCell.h"
#include "tables/CardBuffConfig.h"
#include "tables/WordConfig.h"

#include <utility>

namespace seaside {

namespace {

REGISTER_COMPONENT(CardBuffCell);
REGISTER_COMPONENT(CardBuffDescPanel);
REGISTER_COMPONENT(CardPlayerProperty);
REGISTER_COMPONENT(EnemyCardPanel);
REGISTER_COMPONENT(AcrossColumn);
REGISTER_COMPONENT(CardNameColumn);

constexpr int kCardsInDrawer = 6;
constexpr Vec2 kBelowTag{0, -0.3f};

}  // namespace

void CardBuffCell::SetTBuff(const CardBuff& buff) {
  _buff = buff;
  TextStyle style = txt_name->Style();
  style.outlineColor = CardBuff::IsBad(buff._buffId) ? col_red : col_green;
  txt_name->SetStyle(style);
  txt_name->SetText(GText::GetLocalizeText(CardBuffConfig::GetData(buff._buffId)->BuffName));
  txt_num->SetText(std::to_string(buff._lastRound));
}

void CardBuffCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(col_red, col_green, txt_name, txt_num);
}

void CardBuffDescPanel::ShowBuff(Ref<CardBuffCell> tag) {
  const CardBuff& buff = tag->TBuff();
  const CardBuffConfig& config = *CardBuffConfig::GetData(buff._buffId);
  _targetObj = tag;
  // The id is kept beside the icon because icons are filled by position. If the first of two buffs
  // ends, the second moves into the first icon; the icon is the same and still active, but the id
  // differs, so UpdateUI closes the bubble.
  _buffId = buff._buffId;
  _root->SetActive(true);
  _root->SetPosition(Vec2(tag->Host().Position()) + kBelowTag);
  txt_name->SetText(config.BuffName);
  txt_buff_type->SetText(WordConfig::GetData(config.BuffType ? "bad_buff" : "good_buff")->content);
  txt_desc->SetText(config.BuffDesc);
  txt_round->SetText(GText::GFormat("剩余{0}回合", {buff._lastRound}));
}

void CardBuffDescPanel::Hide() {
  _root->SetActive(false);
  _targetObj = nullptr;
}

void CardBuffDescPanel::UpdateUI() {
  if (!_targetObj || !_targetObj->Host().IsActive() || _targetObj->TBuff()._buffId != _buffId) Hide();
}

void CardBuffDescPanel::Describe(Fields& fields) {
  FIELDS(_root, txt_name, txt_buff_type, txt_desc, txt_round);
}

void CardPlayerProperty::Init(Ref<CardBuffDescPanel> bubble) {
  // Inactive icons must be found too, since UpdateUI switches them on later. Their number limits
  // how many buffs can be seen.
  _allBuffCellList = Host().AllBelow<CardBuffCell>(Inactive::Include);
  for (const Ref<CardBuffCell>& tag : _allBuffCellList) {
    tag->onEnter.Add(bubble, [bubble, tag] { bubble->ShowBuff(tag); });
    tag->onExit.Add(bubble, [bubble] { bubble->Hide(); });
  }
}

void CardPlayerProperty::UpdateUI(const CardPlayer& side) {
  txt_who->SetText(PawnManager::instance->GetPlayerByUUID(side.PlayerUUID())->PeopleName());
  txt_property->SetText(GText::GFormat("{0}/{1}", {side.Blood(), side.MaxBlood()}));
  // The casts come before the division: 15 of 30 gives 0.5, where whole numbers would give 0.
  img_full->SetFillAmount(Clamp01(static_cast<float>(side.Blood()) / static_cast<float>(side.MaxBlood())));
  obj_defense->SetActive(side.DefenseVal() > 0);
  txt_defense_number->SetText(std::to_string(side.DefenseVal()));
  const std::vector<CardBuff> buffs = side.CardBuffList();
  for (size_t i = 0; i < _allBuffCellList.size(); ++i) {
    _allBuffCellList[i]->Host().SetActive(i < buffs.size());
    if (i < buffs.size()) _allBuffCellList[i]->SetTBuff(buffs[i]);
  }
}

void CardPlayerProperty::Describe(Fields& fields) {
  FIELDS(img_full, txt_who, txt_property, txt_defense_number, obj_defense);
}

void EnemyCardPanel::Init() {
  _cardCellList = Host().AllBelow<CardCell>(Inactive::Include);
  btn_show->onClick.Add(this, [this] { SetIsShow(!_isShow); });
}

void EnemyCardPanel::UpdateCards(const CardPlayer& side) {
  for (size_t i = 0; i < _cardCellList.size(); ++i) {
    _cardCellList[i]->Host().SetActive(i < side.Hand().size());
    if (i < side.Hand().size()) _cardCellList[i]->SetTCard(side.Hand()[i]);
  }
  txt_num->SetText(GText::GFormat("{0}/{1}", {side.GetCardCount(), kCardsInDrawer}));
  // The count is stored even while the drawer is closed, so that the next opening has the right
  // width. An open drawer moves only when the count has changed.
  if (std::exchange(_cards, side.GetCardCount()) != side.GetCardCount() && _isShow) Slide();
}

void EnemyCardPanel::SetIsShow(bool isShown) {
  // A repeated call with the same value must not start the slide again.
  if (std::exchange(_isShow, isShown) == isShown) return;
  _arrow->SetLocalScale({isShown ? -1.f : 1.f, 1});
  Slide();
}

void EnemyCardPanel::Slide() {
  // Three cards open the drawer halfway from panel_min_x to panel_max_x, six or more open it
  // fully, and a closed drawer goes to panel_min_x.
  const float share = _isShow ? Clamp01(static_cast<float>(_cards) / kCardsInDrawer) : 0;
  // A slide that is still running would write the same position as the new one. The new one starts
  // from wherever the panel is now.
  _posTween.Kill();
  _posTween = Sequence().Tween(
      this, Vec2(Lerp(panel_min_x, panel_max_x, share), _panel->AnchoredPosition().y), 0.4f,
      [this] { return _panel->AnchoredPosition(); }, [this](Vec2 at) { _panel->SetAnchoredPosition(at); });
}

void EnemyCardPanel::Describe(Fields& fields) {
  FIELDS(_panel, txt_num, btn_show, _arrow, panel_min_x, panel_max_x);
}

void AcrossColumn::Play(const std::string& text) { Show("", text, ""); }

void AcrossColumn::Play(const std::string& upper, const std::string& lower) { Show(upper, "", lower); }

// Sets the three texts on each call, so that a banner with one line leaves nothing of an earlier
// one with two, and the reverse.
void AcrossColumn::Show(const std::string& upper, const std::string& middle, const std::string& lower) {
  txt_up->SetText(upper);
  center->SetText(middle);
  txt_down->SetText(lower);
  _animator->Play("play");
}

void AcrossColumn::Describe(Fields& fields) { FIELDS(_animator, txt_up, txt_down, center); }

void CardNameColumn::PlayCard(const std::string& cardId) {
  // A temporary card, made from the id just to look up its colours and name.
  const Card card(cardId);
  _animator->Play("play");
  img_line->SetTint(card.Colors().col_column);
  ShowCardName(*txt_name, card);
}

void CardNameColumn::Describe(Fields& fields) { FIELDS(_animator, txt_name, img_line); }

}  // namespace seaside
