/*
 * Plays a card draw in one pass: ShowPanel resets the slots and captions, BeginExtract deals a
 * card to the open slots one after another, and Judge compares the summed stars with the two
 * targets. Leave then closes the panel and reports the outcome. The targets must be set before
 * ShowPanel, which displays them. While the panel is shown it holds a lock on the player's input
 * and a pause of the game, so ShowPanel and HidePanel must be called in pairs.
 */
#include "minigames/panels/RandomExtractCardPanel.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "player/PlayerController.h"
#include "tables/CardConfig.h"
#include "ui/cells/RandomCardCell.h"
#include "ui/notices/BeginerGuideUI.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(RandomExtractCardPanel);

constexpr float kVolume = 0.55f;

// There must be at least as many numbers as icons, or at() throws. A colour with 0 stars hides its
// icon, and the label below is still found because inactive objects are included.
void ShowStars(const std::vector<Ref<Object>>& icons, const std::vector<int>& stars) {
  for (size_t i = 0; i < icons.size(); ++i) {
    icons[i]->SetActive(stars.at(i) >= 1);
    icons[i]->GetBelow<Label>(Inactive::Include)->SetText("X" + std::to_string(stars[i]));
  }
}

}  // namespace

void RandomExtractCardPanel::Init() {
  UIPanel::Init();
  _randomCardCellList = Host().AllBelow<RandomCardCell>(Inactive::Include);
  btn_extract->onClick.Add(this, [this] { BeginExtract(); });
  // Leaving without a draw counts as a failure.
  btn_exit->onClick.Add(this, [this] { Leave(onFailed); });
}

void RandomExtractCardPanel::ShowPanel() {
  UIPanel::ShowPanel();
  Host().SetActive(true);
  _guideUI->updateUI();
  for (const Ref<GButton>& button : {btn_extract, btn_exit}) button->Host().SetActive(true);
  for (const Ref<Object>& caption : {txt_bigSuccess, txt_success, txt_failed}) caption->SetActive(false);
  for (int index = 0; const Ref<RandomCardCell>& slot : _randomCardCellList) {
    slot->SetTCard(nullptr);
    // With 3 open slots, those with the indices 0, 1 and 2 are opened.
    slot->SetIsOpen(index++ < Player()->OpenRandomCardSlotNum());
  }
  ShowStars(_need_star_list, need_star_val_list);
  ShowStars(_reward_star_list, reward_star_val_list);
  Hero().AddLockPlayerInput();
  ClockManager::instance->AddPauseGame();
}

void RandomExtractCardPanel::HidePanel() {
  UIPanel::HidePanel();
  Host().SetActive(false);
  Hero().RemoveLockPlayerInput();
  ClockManager::instance->RemovePauseGame();
}

void RandomExtractCardPanel::BeginExtract() {
  // Hidden buttons prevent a second draw, or an exit, while the cards are being dealt and judged.
  for (const Ref<GButton>& button : {btn_extract, btn_exit}) button->Host().SetActive(false);
  // The draw takes cards out of this copy, so the player's own list keeps them.
  _pool = Player()->GetUsePlayerCardListCopy();
  _stars = {};
  Sequence dealing;
  for (const Ref<RandomCardCell>& slot : _randomCardCellList)
    if (slot->IsOpen()) dealing.Call(this, [this, slot] { Deal(*slot); }).Wait(0.5f);
  dealing.Call(this, [this] { Judge(); });
}

void RandomExtractCardPanel::Deal(RandomCardCell& slot) {
  // With fewer cards than open slots, the remaining slots stay empty and add no stars.
  if (_pool.empty()) return;
  const std::shared_ptr<Card> card = Random::OneOf(_pool);
  // The card leaves the pool so that it can't be drawn twice. The local pointer keeps it alive for
  // the lines below.
  std::erase(_pool, card);
  slot.SetTCard(card);
  _stars.at(card->Config().CardColType) += card->_starLevel;
  PlaySound(_clip_card, kVolume);
}

bool RandomExtractCardPanel::Reaches(const std::vector<int>& stars) const {
  // The number of targets must equal the number of colours, since equal() returns false for
  // different lengths. Then each sum must be at least its target: 3 stars against 2 pass, but 1
  // against 2 in another colour fails the whole comparison.
  return std::ranges::equal(_stars, stars, std::greater_equal());
}

void RandomExtractCardPanel::Judge() {
  // The big target is tested first and wins by itself, even if the normal one isn't reached.
  const bool isBig = Reaches(reward_star_val_list), isWon = isBig || Reaches(need_star_val_list);
  (isBig ? txt_bigSuccess : isWon ? txt_success : txt_failed)->SetActive(true);
  PlaySound(isWon ? _clip_success : _clip_failed, kVolume);
  Sequence().Wait(1.5f).Call(this, [=, this] { Leave(isBig ? onBigSuccess : isWon ? onSuccess : onFailed); });
}

// UIManager doesn't know this panel, so it hides itself.
void RandomExtractCardPanel::Leave(std::function<void()> outcome) {
  // The panel closes first, so the callback runs with the input lock and the pause already
  // released. The outcome is a copy, so the callback may replace the member that it came from.
  HidePanel();
  if (outcome) outcome();
}

void RandomExtractCardPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(need_star_val_list, reward_star_val_list, _need_star_list, _reward_star_list, txt_bigSuccess,
         txt_success, txt_failed, btn_extract, btn_exit, _guideUI, _clip_card, _clip_success, _clip_failed);
}

}  // namespace seaside
