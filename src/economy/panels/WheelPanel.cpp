/*
 * Runs a prize wheel that is paid for with coupons. SetWheelPrize supplies the prizes and the
 * cost; a press on the arrow then checks the conditions, takes the coupons, draws the cell and
 * turns the wheel to it. The result is fixed before the wheel moves, but the prize is given only
 * when it has stopped. Until then _isInPlay blocks another spin and keeps the panel from being
 * cancelled.
 */
#include "economy/panels/WheelPanel.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/save/ArchiveManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "engine/ui/Label.h"
#include "items/bags/FullBag.h"
#include "items/bags/TBeg.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/WheelPrizeCell.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(WheelPanel);
constexpr const char* kWheelCoupon = "houhai_coupon";
constexpr int kBlankCell = 4, kCells = 7;
constexpr float kThreeTurns = 1080;

}  // namespace

void WheelPanel::Init() {
  PhoneAppPanel::Init();
  btn_exit->onClick.Set(this, [this] { Cancel(); });
  btn_arrow->onClick.Add(this, [this] {
    PlaySound("click");
    PlaySound("select");
    BeginPlay();
  });
}

void WheelPanel::SetWheelPrize(const std::vector<std::shared_ptr<WheelPrize>>& allWheelPrizeList,
                               int needcredit) {
  _wheelPrizeList = allWheelPrizeList;
  _need_credit = needcredit;
  txt_need_credit->SetText(std::to_string(needcredit));
  ShowCoupons();
  // Stops at the shorter list, so extra prizes or extra cells are left alone.
  for (size_t i = 0; i < std::min(_wheelPrizeCellList.size(), _wheelPrizeList.size()); ++i)
    _wheelPrizeCellList[i]->SetTWheelPrize(_wheelPrizeList[i]);
}

void WheelPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  _wheel_back->SetLocalRotation(0);
}

void WheelPanel::Cancel() {
  if (!_isInPlay) Close();
}

void WheelPanel::ShowCoupons() {
  txt_has_credit->SetText(std::to_string(MainBag()->GetItemNumber(kWheelCoupon)));
}

void WheelPanel::SetIsInPlay(bool isInPlay) {
  _isInPlay = isInPlay;
  for (const Ref<GButton>& button : {btn_arrow, btn_exit}) button->SetUsable(!isInPlay);
}

// Cell 1 has a chance of 2 %, cells 3 and 6 have 4 % each, and the blank has 20 %.
int WheelPanel::DrawCell() {
  const auto heads = [] { return Random::Real() > 0.5f; };
  const float luck = Random::Real();
  if (luck >= 0.98f) return 1;
  if (luck >= 0.9f) return heads() ? 3 : 6;
  if (luck < 0.2f) return kBlankCell;
  // The remaining 70 % are split by one or two tosses: cell 0 gets 35 %, cells 2 and 5 get 17.5 %
  // each.
  if (heads()) return 0;
  return heads() ? 2 : 5;
}

void WheelPanel::BeginPlay() {
  // DrawCell returns positions up to 6, so fewer than seven prizes would not cover them all.
  if (_isInPlay || _wheelPrizeList.size() < kCells) return;
  TBeg& bag = *MainBag();
  if (bag.GetItemNumber(kWheelCoupon) < _need_credit) return CommonUIUtils::AddQuickMsg("礼券不足");
  // Checked before the coupons are taken, so a full bag costs nothing.
  if (bag.GetIsFull()) return TellBagIsFull(Word("beg_full_2"));
  bag.DeleteItem(kWheelCoupon, _need_credit);
  ShowCoupons();
  SetIsInPlay(true);

  const int cell = DrawCell();
  // An absolute angle, three turns less the cell's offset: with seven prizes, cell 3 gives 1080 -
  // 154.3 = 925.7 degrees.
  const float goal =
      kThreeTurns - 360 / static_cast<float>(_wheelPrizeList.size()) * static_cast<float>(cell);
  const Ref<Object> wheel = _wheel_back;
  // After a stop at 925.7 the wheel starts from 205.7, the same position to the eye. Without this
  // it would already be close to the next goal and hardly turn.
  wheel->SetLocalRotation(std::fmod(wheel->LocalRotation(), 360.f));  // the next spin is as long as the first
  Sequence()
      .Tween(
          this, goal, Random::Real(6, 7), [wheel] { return wheel->LocalRotation(); },
          [wheel](float angle) { wheel->SetLocalRotation(angle); }, Ease::OutBounce)
      .Wait(0.1f)
      .Call(this, [this, cell, prize = _wheelPrizeList[static_cast<size_t>(cell)]] {
        SetIsInPlay(false);
        // An empty entry in the prize list gives nothing.
        if (prize) prize->_prize_func();
        if (cell != kBlankCell) PlaySound("level_up");
        ArchiveManager::instance->HourCache();
      });
}

void WheelPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(txt_need_credit, txt_has_credit, _wheelPrizeCellList, btn_arrow, _wheel_back);
  fields.Read("_isInPlay", [this] { return _isInPlay; });
}

}  // namespace seaside
