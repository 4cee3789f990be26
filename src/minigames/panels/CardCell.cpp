/*
 * Fills the widgets of a card from its table row, its colours and its own level and lock state.
 * SetTCard and SetInUse store their value and then redraw everything through UpdateUI. The card is
 * not watched, so whoever changes its level or unlocks it has to call UpdateUI.
 */
#include "minigames/panels/CardCell.h"

#include "core/GText.h"
#include "core/GameDataAssetConfigFile.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "minigames/Card.h"
#include "tables/CardBuffConfig.h"
#include "tables/CardConfig.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(CardCell);

// Darkens the yellow of texts, which is made for a dark background.
std::string WithDarkYellow(std::string text) {
  constexpr std::string_view kYellow = "=yellow>";
  // Each pass replaces the first match that is left. The loop ends because the new text does not
  // contain the one searched for.
  for (size_t at; (at = text.find(kYellow)) != std::string::npos;)
    text.replace(at, kYellow.size(), "=#C98A12>");
  return text;
}

}  // namespace

void ShowCardName(Label& label, const Card& card) {
  // Starting from the label's present style keeps its other settings, and only the two colours
  // change.
  TextStyle style = label.Style();
  style.color = card.Colors().col_text_inner;
  style.outlineColor = card.Colors().col_text_outter;
  label.SetStyle(style);
  label.SetText(GText::GetLocalizeText(card.Config().CardName));
}

void CardCell::OnStart() {
  FloatWindowPanel::InitButtonOnEnterShowInfo(this, [this]() -> std::optional<FloatInfo> {
    // The card is looked up when the information is wanted, so a cell given another card shows the
    // right buff. Without a card or a known buff there is nothing to show.
    const CardBuffConfig* buff = _card ? CardBuffConfig::GetData(_card->Config().ReleventBuff) : nullptr;
    if (!buff) return {};
    return FloatInfo{buff->BuffName, buff->BuffDesc};
  });
}

void CardCell::SetTCard(std::shared_ptr<Card> card) {
  _card = std::move(card);
  UpdateUI();
}

void CardCell::SetInUse(bool inUse) {
  _inUse = inUse;
  UpdateUI();
}

void CardCell::UpdateUI() {
  // SetInUse may come before the card. The mark is then kept in _inUse and appears with the first
  // card.
  if (!_card) return;
  const CardConfig& config = _card->Config();
  const CardColors& colors = _card->Colors();
  const int level = _card->_starLevel;
  txt_num->SetText(std::to_string(config.CardConsume));
  txt_num->SetColor(colors.col_num);
  img_num_back->SetTint(colors.col_cirlce);
  img_line->SetTint(colors.col_line);
  img_art->SetSprite("card_art_" + config.ID);
  ShowCardName(*txt_name, *_card);
  // Levels 1 and 2 have their own texts, and any other level gets the third.
  txt_desc->SetText(WithDarkYellow(GText::GetLocalizeText(level == 1   ? config.CardDesc1
                                                          : level == 2 ? config.CardDesc2
                                                                       : config.CardDesc3)));
  for (int star = 0; const Ref<Image>& image : star_list) {
    // At level 2 the images 0 and 1 are shown and later ones hidden. Hiding them matters because a
    // cell can be given a card of a lower level.
    image->Host().SetActive(star++ < level);
    image->SetTint(colors.col_cirlce);
  }
  txt_in_use->SetActive(_inUse);
  // The mask covers a card only as long as it is locked.
  _unlocked_mask->SetActive(!_card->_hasBeenUnlocked);
  txt_unlockedval->SetText(GText::GFormat("需要谈判点领悟：{0}", {config.NeedUnlockVal}));
}

void CardCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(img_num_back, img_line, img_art, txt_num, txt_name, txt_desc, txt_unlockedval, star_list,
         _unlocked_mask, txt_in_use);
}

}  // namespace seaside
