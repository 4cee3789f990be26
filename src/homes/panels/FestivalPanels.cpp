/*
 * Runs two festival panels: one rewards the player for answering a lantern's riddle with an item
 * from the bag, the other trades a set of five blessings for a treasure. For a riddle, SetRiddle
 * supplies the lantern and the answer, ShowPanel clears the last choice, a pick from the bag goes
 * through Choose, and TrySubmitAnswer compares, rewards and closes. The trade has two halves:
 * Exchange just starts an animation, and OnPlayFuFinished, which the animation calls, takes the
 * blessings and gives the presents. Each panel has a flag, _isHidingWithAnim or _isInPlay, that
 * keeps repeated presses from paying out twice.
 */
#include "homes/panels/FestivalPanels.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/save/ArchiveManager.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "homes/Uses.h"
#include "homes/festive/SII_LanternRiddle.h"
#include "items/Giving.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/CellParts.h"
#include "ui/widgets/GButton.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(LanternRiddlePanel);
REGISTER_COMPONENT(WufuPanel);

constexpr float kFolded = 0.94f;  // the scale that a riddle opens from
constexpr const char* kBlessings[] = {"wufu_shan", "wufu_shou", "wufu_fu", "wufu_kang", "wufu_de"};

// Ignores case, so "Fu_Bao" matches "fu_bao". The letters go through unsigned char because
// std::tolower is undefined for negative values other than EOF.
bool IsSameId(std::string_view a, std::string_view b) {
  const auto lower = [](unsigned char letter) { return std::tolower(letter); };
  return std::ranges::equal(a, b, {}, lower, lower);
}

}  // namespace

void LanternRiddlePanel::Init() {
  PhoneAppPanel::Init();
  _btnSelectItem->onClick.Add(this, [this] { OpenSelectItemPanel(); });
  _btnConfirm->onClick.Add(this, [this] { TrySubmitAnswer(); });
  _btnClose->onClick.Set(this, [this] { HideSelf(); });
}

void LanternRiddlePanel::SetRiddle(Ref<SII_LanternRiddle> targetLantern, const std::string& riddle,
                                   std::string_view answerItemId) {
  _targetLantern = targetLantern;
  // Trimmed just as Choose trims the selection, so stray spaces on either side can't spoil the
  // comparison.
  _answerItemId = Trim(answerItemId);
  _txtRiddle->SetText(ReplaceAll(GText::GetLocalizeText(riddle), "，", "，\n"));
}

void LanternRiddlePanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  _isHidingWithAnim = false;
  // Forgets the choice made for an earlier riddle, which also makes the confirm button unusable
  // until an item is picked.
  Choose("");
  _animRoot->SetLocalScale({kFolded, kFolded});
  _animCanvasGroup->SetAlpha(0);
  Animate(1, 1, _showAnimDuration, Ease::OutBack);
}

void LanternRiddlePanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  // A closing animation left running would still call Close at its end, perhaps after the panel
  // has been opened again.
  if (_animation) _animation->Kill();
}

// The first call sets the flag and later ones do nothing, so the closing animation isn't restarted
// by more presses. The panel is really closed only when the animation ends.
void LanternRiddlePanel::HideSelf() {
  if (!std::exchange(_isHidingWithAnim, true))
    Animate(kFolded, 0, _hideAnimDuration, Ease::InQuad).Call(this, [this] { Close(); });
}

// Moves scale and opacity together from their present values, so closing halfway through the
// opening doesn't jump. The returned sequence lives in _animation and is replaced by the next
// call, so add further steps to it at once.
Sequence& LanternRiddlePanel::Animate(float scale, float alpha, float seconds, Easing ease) {
  if (_animation) _animation->Kill();
  return _animation.emplace()
      .Tween(
          this, Vec2{scale, scale}, seconds, [this] { return _animRoot->LocalScale(); },
          [this](Vec2 now) { _animRoot->SetLocalScale(now); }, ease)
      .Together()
      .Tween(
          this, alpha, seconds, [this] { return _animCanvasGroup->Alpha(); },
          [this](float now) { _animCanvasGroup->SetAlpha(now); });
}

void LanternRiddlePanel::OpenSelectItemPanel() {
  uses::PickFromBag([panel = Ref(this)](const std::shared_ptr<BegItem>& item) {
    panel->Choose(item->itemId);
    panel->BeginKeys();  // the next press answers
  });
}

void LanternRiddlePanel::Choose(std::string_view itemId) {
  _selectedItemId = Trim(itemId);
  // An id without a row, such as the empty one from ShowPanel, leaves the picture without a
  // sprite.
  const ItemConfig* row = ItemConfig::GetData(_selectedItemId);
  SetSprite(_imgSelectedItem, row ? row->Sprite() : nullptr);
  SetShown(_objNoSelectedItem, _selectedItemId.empty());
  _btnConfirm->SetUsable(!_selectedItemId.empty());
}

void LanternRiddlePanel::TrySubmitAnswer() {
  const double now = Time::instance().RealNow();
  // Presses within 0.15 real seconds of the last accepted one are dropped. _lastSubmitTime starts
  // at -10, so the very first press gets through.
  if (now - _lastSubmitTime < 0.15 || _isHidingWithAnim) return;
  _lastSubmitTime = now;
  if (_answerItemId.empty()) return CommonUIUtils::AddQuickMsg("该谜题未配置谜底道具");
  if (_selectedItemId.empty()) return CommonUIUtils::AddQuickMsg(_msgSelectItemFirst);
  // A wrong answer costs nothing: the panel stays open with the same selection, and the player can
  // try again.
  if (!IsSameId(_selectedItemId, _answerItemId)) return CommonUIUtils::AddQuickMsg(_msgFailed);
  uses::PlaySmallBell();
  GrantRewards();
  if (_targetLantern) _targetLantern->MarkSolved();  // saves, with the rewards
  CommonUIUtils::AddQuickMsg(_msgSuccess);
  HideSelf();
}

void LanternRiddlePanel::GrantRewards() const {
  const float draw = Random::Real();
  // With an even draw from 0 to 1, one present comes in 75% of cases, two in 20% and three in 5%.
  // A draw of 0.8, for example, gives two.
  GivePresent(_rewardItemId, draw < 0.75f ? 1 : draw < 0.95f ? 2 : 3);
  if (!Random::Chance(_rareItemChance)) return;
  GivePresent(_rewardRareItemId);
  CommonUIUtils::AddQuickMsg("福运当头！额外获得了一颗<color=yellow>福宝</color>。");
}

void LanternRiddlePanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_txtRiddle, _btnSelectItem, _imgSelectedItem, _objNoSelectedItem, _btnConfirm, _btnClose, _animRoot,
         _animCanvasGroup, _msgSuccess, _msgFailed, _msgSelectItemFirst, _rewardItemId, _rewardRareItemId,
         _rareItemChance, _showAnimDuration, _hideAnimDuration);
}

// The blessings

bool WufuPanel::CanFubao() {
  return std::ranges::all_of(kBlessings, [](const char* id) { return MainBag()->GetItemNumber(id) > 0; });
}

void WufuPanel::Init() {
  PhoneAppPanel::Init();
  _btn_fubao->onClick.Add(this, [this] { Exchange(); });
}

void WufuPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  _isInPlay = false;  // the panel may have been closed during the animation
  UpdateUI();
}

void WufuPanel::UpdateUI() {
  for (const char* id : kBlessings) {
    const Object& blessing = *_blessings->Child(id);
    const int count = MainBag()->GetItemNumber(id);
    SetShown(blessing.Child("on"), count > 0);
    SetShown(blessing.Child("off"), count < 1);
    // The label is searched for among inactive objects too, since "on" has just been hidden if the
    // count is 0.
    SetText(blessing.Child("on")->GetBelow<Label>(Inactive::Include), std::to_string(count));
  }
  _fu_bao->SetTint({1, 1, 1, CanFubao() ? 1 : 0.5f});
}

void WufuPanel::Exchange() {
  if (_isInPlay) return;
  if (!CanFubao()) return CommonUIUtils::AddQuickMsg("五福不足，无法兑换福宝");
  // Nothing is taken from the bag yet, so closing the panel during the animation costs the player
  // nothing.
  _isInPlay = true;
  _animator->SetTrigger("is_play");
}

void WufuPanel::OnPlayFuFinished() {
  // Clearing the flag here makes a second event from the same animation harmless. The set is
  // counted again because the bag may have changed while the animation played.
  if (!std::exchange(_isInPlay, false) || !CanFubao()) return;
  for (const char* id : kBlessings) MainBag()->DeleteItem(id);
  GivePresent("fu_bao");
  if (Random::Chance(0.2f)) {
    GivePresent("fu_bao");
    // The second chance is drawn only if the first fails, so it comes to 0.8 × 0.05 = 4%. In 20%
    // of cases there is another fu_bao, and in 76% no extra.
    CommonUIUtils::AddQuickMsg("喜从天降！您额外获得了一颗<color=yellow>福宝</color>。");
  } else if (Random::Chance(0.05f)) {
    GivePresent("ma_shen_zhu");
    CommonUIUtils::AddQuickMsg("喜从天降！您额外获得了一颗<color=yellow>马神珠</color>。");
  }
  UpdateUI();
  ArchiveManager::instance->HourCache();
}

void WufuPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_blessings, _fu_bao, _btn_fubao, _animator);
  // The names are what the animation's events refer to, so renaming one here means changing the
  // animation too.
  fields.Call("PlayBianzhongSmall", uses::PlaySmallBell);
  fields.Call("PlayBianzhongBig", [] { PlaySound("bianzhong_big", 1); });
  fields.Call("OnPlayFuFinished", [this] { OnPlayFuFinished(); });
}

}  // namespace seaside
