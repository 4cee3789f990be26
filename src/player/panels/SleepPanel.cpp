/*
 * Runs the night's dream, from the roll to the fortune that the player wakes up with. ShowPanel
 * resets the reels and offers three fortunes, priced as shares of maxInspirationCount. When the
 * reels have scored, finishTotalRoll lights what the points can pay for, corrects the selection
 * and may offer an advert for more points. Confirm then adds the chosen buff and calls back. The
 * selection is kept in thisSelectBuffCell, and the points stay in the reels, which the cells'
 * prices are compared with.
 */
#include "player/panels/SleepPanel.h"

#include "characters/buffs/Buffs.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "dialog/Talk.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "front/AdManager.h"
#include "homes/Uses.h"
#include "player/growth/InspirationReels.h"
#include "tables/BuffConfig.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

REGISTER_COMPONENT(SleepPanel);
REGISTER_COMPONENT(ChoiceDayBuffCell);

void ChoiceDayBuffCell::UpdateUI(std::string buffId, int needCount, int thisCount) {
  _buffId = std::move(buffId);
  need_count = needCount;
  img_icon->SetSprite(_buffId);
  img_icon->SetTint(thisCount < need_count ? Color{0.5f, 0.5f, 0.5f} : Color{});
  txt_buffname->SetText(BuffConfig::GetData(_buffId)->TxtName);
  txt_buffname->Host().Get<Label>()->SetColor(NameColor());
  txt_inspiration_count->SetText(std::to_string(need_count));
}

// There is no colour for a level 0, so the two signs are shifted differently: levels -2, -1, 1, 2
// and 3 give the indexes 0, 1, 2, 3 and 4.
Color ChoiceDayBuffCell::NameColor() const {
  const int level = BuffConfig::GetData(_buffId)->BuffLevel;
  return col_arr.at(static_cast<size_t>(level + (level < 0 ? 2 : 1)));
}

bool ChoiceDayBuffCell::IsChosen() const {
  const SleepPanel& panel = *Host().GetAbove<SleepPanel>();
  return panel.ShowsChoice() && panel.TChoiceDayBuffCell().Get() == this;
}

void ChoiceDayBuffCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(img_icon, txt_buffname, txt_inspiration_count, col_arr);
  fields.Read("NeedCount", [this] { return need_count; });
}

void SleepPanel::Init() {
  PhoneAppPanel::Init();
  // ReRollBuff draws from these lists, so the table needs at least one buff for each of the levels
  // -2, -1, 1, 2 and 3.
  for (const BuffConfig& row : BuffConfig::Rows()) _buffIdsByLevel[row.BuffLevel].push_back(row.BuffID);
  _reels->Init();
  _reels->onScored.Add(this, [this] { finishTotalRoll(); });
  for (const Ref<ChoiceDayBuffCell>& cell : allChoiceDayBuffCellList) {
    cell->onClick.Add(this, [this, cell] {
      SetTChoiceDayBuffCell(cell);
      PlaySound("click");
      // Called for its message alone: the fortune stays selected even if the points don't suffice.
      // Before the roll is finished there is nothing to compare yet.
      if (panel_finished_roll->IsActive()) CheckPoints();
    });
    cell->SetArrowsChoose(true);
  }
  btn_rerollBuff->onClick.Add(this, [this] { AskToReRoll(); });
  btn_confirmBuff->onClick.Add(this, [this] { Confirm(); });
}

void SleepPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  maxInspirationCount = InGameManager::instance->InspirationTagMgr().ThisLevelVal() * 4;
  _reels->Reset(InspirationScene::SLEEP_, maxInspirationCount, 0);
  // After Reset, because the new cells are lit by the reels' count.
  ReRollBuff();
  btn_rerollBuff->Host().SetActive(true);
  panel_roll->SetActive(true);
  panel_finished_roll->SetActive(false);
}

// While the points are counted there is nothing to press yet.
Ref<Object> SleepPanel::FirstSelected() const {
  return _reels->State() == RollState::COMPUTE_ ? nullptr : PhoneAppPanel::FirstSelected();
}

// When only the bad fortune can be had, pressing on would lose the other dream.
bool SleepPanel::IsCostly() const {
  // The bad fortune costs 0 and can be had at any count, so it is left out here.
  const auto canBeHad = [this](const Ref<ChoiceDayBuffCell>& cell) {
    return cell->NeedCount() > 0 && cell->NeedCount() <= _reels->ThisCount();
  };
  return panel_finished_roll->IsActive() && btn_rerollBuff->IsActive() &&
         std::ranges::none_of(allChoiceDayBuffCellList, canBeHad);
}

// Rounds towards zero: a fifth of 33 is 6.6 and gives 6.
int SleepPanel::Share(float ofMax) const { return Truncate(static_cast<float>(maxInspirationCount) * ofMax); }

// Draws a bad, a good and a better fortune. With a maximum of 40 they cost 0, 16, and either 40
// for level 2 or 60 for level 3. The middle one is selected, even if it is too dear, so callers
// check that afterwards once there are points.
void SleepPanel::ReRollBuff() {
  const auto offer = [this](size_t cell, int level, float need) {
    allChoiceDayBuffCellList.at(cell)->UpdateUI(Random::OneOf(_buffIdsByLevel.at(level)), Share(need),
                                                _reels->ThisCount());
  };
  offer(0, Random::Real() > 0.5f ? -1 : -2, 0);
  offer(1, 1, 0.4f);
  if (Random::Real() > 0.5f)
    offer(2, 2, 1);
  else
    offer(2, 3, 1.5f);
  SetTChoiceDayBuffCell(allChoiceDayBuffCellList[1]);
}

void SleepPanel::SetTChoiceDayBuffCell(Ref<ChoiceDayBuffCell> cell) {
  thisSelectBuffCell = cell;
  obj_arrow->SetPosition(Vec2(cell->Host().Position().x, obj_arrow->Position().y));
  const BuffConfig& row = *BuffConfig::GetData(cell->SetBuffID());
  txt_info_name->SetText(row.TxtName);
  txt_info_name->Host().Get<Label>()->SetColor(cell->NameColor());
  txt_info_desc->SetText(row.Desc);
}

void SleepPanel::finishTotalRoll() {
  LightChoices();
  ChooseWhatCanBeHad();
  panel_roll->SetActive(false);
  panel_finished_roll->SetActive(true);
  BeginKeys();
  const std::shared_ptr<AdManager> adverts = TotalGameManager::instance->TAdManager();
  // Makes no offer once the points reach the maximum, or while the AdManager has to wait. If there
  // is no AdManager, the offer is still made.
  if (_reels->ThisCount() >= maxInspirationCount || (adverts && adverts->HasToWait())) return;
  OfferAdvert(GText::GFormat("通过进入更深层次的梦境，可以获得更多的灵感<color=yellow>(+{0} ~ +{1})</color>",
                             {Share(0.2f), Share(0.5f)}) +
                  "\n" + GText::GetLocalizeText("醒来后的三个状态会重新抽取。"),
              "进入(观看一段广告)", [this] { DreamDeeper(); });
}

void SleepPanel::ChooseWhatCanBeHad() {
  if (_reels->ThisCount() < thisSelectBuffCell->NeedCount())
    SetTChoiceDayBuffCell(allChoiceDayBuffCellList.front());  // it costs nothing
}

// Hands each cell its own id and price back with the new count. UpdateUI takes the id by value, so
// the copy exists before _buffId is overwritten.
void SleepPanel::LightChoices() {
  for (const Ref<ChoiceDayBuffCell>& cell : allChoiceDayBuffCellList)
    cell->UpdateUI(cell->SetBuffID(), cell->NeedCount(), _reels->ThisCount());
}

// Yes leads to the advert, and its reward hides the reroll button until the next ShowPanel. The
// last argument of WatchAdvert asks the same question again.
void SleepPanel::OfferAdvert(const std::string& question, const char* yes, std::function<void()> reward) {
  const auto watch = [=, this] {
    const auto take = [this, reward] {
      reward();
      btn_rerollBuff->Host().SetActive(false);
    };
    uses::WatchAdvert(this, take, While(this, [=, this] { OfferAdvert(question, yes, reward); }));
  };
  // Costly: it takes the three fortunes away.
  CommonUIUtils::ShowSelection({Costly({yes, While(this, watch)}), uses::Nothing("不了")}, question);
}

void SleepPanel::DreamDeeper() {
  const int more = Random::Int(Share(0.2f), Share(0.5f));
  talk::Say("",
            GText::GFormat("通过进入更深层次的梦境，你获得了额外的灵感<color=yellow>(+{0})</color>", {more}));
  // The points are added first, since ReRollBuff lights the new cells by them. It also selects the
  // middle cell again, so the check of the price comes last. With a maximum of 40, the bounds of
  // the gift are 8 and 20.
  _reels->AddCount(more);
  ReRollBuff();
  ChooseWhatCanBeHad();
}

void SleepPanel::AskToReRoll() {
  // Nothing is redrawn while the reels are in any other state, such as COMPUTE_.
  if (_reels->State() != RollState::WAIT_ && _reels->State() != RollState::FINIHSED_) return;
  OfferAdvert("通过进入另一层梦境,可以刷新当前的三个状态,确定要进入吗?", "进入（观看一段广告）", [this] {
    talk::Say("", "你进入了另一层梦境，状态刷新了");
    ReRollBuff();
    // Before the roll is finished the middle fortune stays selected, whatever it costs.
    if (panel_finished_roll->IsActive()) ChooseWhatCanBeHad();
  });
}

bool SleepPanel::CheckPoints() const {
  if (_reels->ThisCount() >= thisSelectBuffCell->NeedCount()) return true;
  CommonUIUtils::AddQuickMsg("所需灵感点不足,请选择另一个状态");
  return false;
}

void SleepPanel::Confirm() {
  if (!CheckPoints()) return;
  PlayerState& player = *Player();
  player.BuffMgr()->AddBuff(DayBuffs::CommonCreateDayBuff(&player, thisSelectBuffCell->SetBuffID()));
  Close();
  // Emptied before the call, so that one night wakes the player once, and after Close, so that the
  // callback can show this panel again.
  if (const OnFinishedSleepFunc wake = std::exchange(_onFinishedSleep, nullptr)) wake();
}

void SleepPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_reels, panel_roll, panel_finished_roll, obj_arrow, btn_rerollBuff, btn_confirmBuff,
         allChoiceDayBuffCellList, txt_info_name, txt_info_desc);
}

}  // namespace seaside
