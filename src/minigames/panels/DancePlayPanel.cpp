/*
 * Runs a dance game in which rows of arrows must be repeated before a marker reaches its end.
 * ShowPanel starts a round at once, and later songs start and end rounds through messages. Within
 * a round, OnNewUnit lays out a row, onInput checks the arrows against it, and onSuccess or
 * onFailed ends it; EndUnit then waits and calls OnNewUnit again. _isInPlay covers the song and
 * _isInUnit the row, and arrows count only while both are set. OnFinished turns the rows and the
 * best streak into experience.
 */
#include "minigames/panels/DancePlayPanel.h"

#include "ai/MusicGoals.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/ResourceManager.h"
#include "dialog/FateManager.h"
#include "engine/animation/Animator.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "minigames/GuitarPlayManager.h"
#include "player/PlayerController.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "player/input/InputAxisManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/widgets/GButton.h"
#include "world/effects/TimingEffect.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(DancePlayCell);
REGISTER_COMPONENT(DancePlayPanel);

// The index in this list is the arrow's number throughout: kArrowAxes, the buttons and SetArrowIdx
// rely on the same order of up, right, down, left.
constexpr const char* kArrowButtons[] = {"_btn_input_up", "_btn_input_right", "_btn_input_down",
                                         "_btn_input_left"};
constexpr const char* kArrowAxes[] = {"DanceUp", "DanceRight", "DanceDown", "DanceLeft"};
// onSuccess picks from this list and HidePanel uses it to recognise a dance pose, so a new pose
// belongs here.
constexpr PawnState kPoses[] = {PawnState::buddy_0, PawnState::buddy_1, PawnState::buddy_2,
                                PawnState::buddy_3, PawnState::buddy_4};
constexpr const char *kListener = "DancePlayPanel", *kRecord = "dance_perfect_count";
constexpr float kUnitTime = 3;  // seconds

float Share(int part, float whole) { return static_cast<float>(part) / whole; }

}  // namespace

void DancePlayCell::SetArrowIdx(int index) {
  _arrowIdx = index;
  // Gives 180, 90, 0 and -90 degrees for 0 to 3, which fits a picture that points down when it
  // isn't turned.
  arrow->SetLocalRotation(180 - 90 * static_cast<float>(index));
}

void DancePlayCell::SetHasFinished(bool finished) {
  _hasFinished = finished;
  if (finished) img_white_cirlce->Play("play");
}

void DancePlayCell::OnFrame() {
  const Color now = img_back->Tint(), goal = _hasFinished ? col_finished : col_unfinished;
  const float step = Time::instance().Frame() * 10;
  img_back->SetTint(
      {Approach(now.r, goal.r, step), Approach(now.g, goal.g, step), Approach(now.b, goal.b, step)});
}

void DancePlayCell::Describe(Fields& fields) {
  FIELDS(img_back, img_white_cirlce, arrow, col_unfinished, col_finished);
}

void DancePlayPanel::Init() {
  UIPanel::Init();
  _allDancePlayCellList = Host().AllBelow<DancePlayCell>(Inactive::Include);
  btn_exit->onClick.Add(this, [this] { AskToLeave(); });
  for (int arrow = 0; const Ref<GButton>& button : _arrowButtons)
    button->onPointerDown.Add(this, [this, own = arrow++] { onInput(own); });
}

void DancePlayPanel::ShowPanel() {
  UIPanel::ShowPanel();
  ClearScreenForMusic(true);
  // ShowPanel has already begun a round, so a start message during it must not reset the counts.
  const auto begin = [this](const AH_Message&) {
    if (!_isInPlay) OnBegin();
  };
  const auto finish = [this](const AH_Message&) {
    if (_isInPlay) OnFinished();
  };
  Messages().AddListener(MESSAGE_TYPE::ON_GUITAR_SHOW_STARTED, begin, kListener, this);
  Messages().AddListener(MESSAGE_TYPE::ON_GUITAR_SHOW_FINISHED, finish, kListener, this);
  Hero().AddLockPlayerInput();
  Hero().CheckAndUnHoldItem();                 // the logs around the fire are seats
  Hero().WithDrawHandItem(/*addToBeg=*/true);  // takes it up again as soon as he can act
  _isAtCampfire = Campfire::IsOpen();
  _secondsAfterShow = 0;
  OnBegin();
}

void DancePlayPanel::HidePanel() {
  UIPanel::HidePanel();
  _isInPlay = false;
  // Else the waiting call would lay out a new row after the panel has closed.
  _gap.Kill();
  ClearScreenForMusic(false);
  Messages().removeListener(MESSAGE_TYPE::ON_GUITAR_SHOW_STARTED, kListener);
  Messages().removeListener(MESSAGE_TYPE::ON_GUITAR_SHOW_FINISHED, kListener);
  // Only a dance pose is ended; another state that the hero has entered meanwhile is left alone.
  if (Contains(kPoses, Hero().PState())) Hero().SetPState(PawnState::Idle);
  Hero().RemoveLockPlayerInput();
}

void DancePlayPanel::AskToLeave() {
  if (!_isInPlay) return Close();
  // Leaving goes through Close and not OnFinished, so the song brings neither experience nor a
  // record.
  CommonUIUtils::ShowConfirmPanel("一曲尚未终了，现在退出将不会有任何收益，确定要这么做吗？",
                                  [self = Ref(this)] { self->Close(); });
}

// ---- Songs

void DancePlayPanel::OnBegin() {
  OnNewUnit();  // the length still follows from the last song
  _finished_unit = _perfect_unit = _max_perfect_unit = 0;
  _isInPlay = true;
  _song->SetActive(true);
  _finishedPanel->Host().SetActive(false);
}

void DancePlayPanel::OnFinished() {
  _isInPlay = false;
  // The song may end in the pause between two rows, and the next row must not appear under the
  // result.
  _gap.Kill();
  if (UIManager::instance->GetPanelStatus(UIPanelIndex::ConfirmPanel) == UIPanelStatus::OPEN)
    UIManager::instance->HidePanel(UIPanelIndex::ConfirmPanel);  // there is no song left to leave
  _song->SetActive(false);
  txt_finishedCount->SetText(std::to_string(_finished_unit));
  txt_perfectCount->SetText(std::to_string(_max_perfect_unit));

  FateManager& fate = Story();
  const bool isRecord = _max_perfect_unit > fate.GetCountMark(kRecord);
  if (isRecord) fate.SetCountMark(kRecord, _max_perfect_unit);
  _tag_record->SetActive(isRecord);

  // The product is clamped, not its factors, so many rows can make up for a shorter streak. 20
  // rows with a best streak of 10 give 200 * 0.5 * 0.5 = 50; 60 rows with a streak of 14 reach
  // 1.05 and give the full 200.
  const int exp = Truncate(200 * Clamp01(Share(_finished_unit, 40) * Share(_max_perfect_unit, 20)));
  for (const Ref<Label>& label : {txt_addRedExp, txt_addGreenExp})
    label->SetText((exp > 0 ? "+" : "") + std::to_string(exp));
  PeopleSkillDataManager::instance->AddRedExp(static_cast<float>(exp));
  PeopleSkillDataManager::instance->AddGreenExp(static_cast<float>(exp));

  // Made transparent before it is switched on, so that the fade starts from nothing.
  _finishedPanel->SetAlpha(0);
  _finishedPanel->Host().SetActive(true);
  Sequence().Play(
      this, 0.6f, [] {}, [this](float share) { _finishedPanel->SetAlpha(share); });
  PlaySound("new_item", 0.8f);
}

// The last result stays for a while.
bool DancePlayPanel::IsShowOver() {
  constexpr float kToRead = 8;
  // Counts only after a campfire that was open at ShowPanel has closed. Elsewhere the panel never
  // closes by itself.
  if (!_isAtCampfire || Campfire::IsOpen()) return false;
  _secondsAfterShow += Time::instance().Frame();
  return _secondsAfterShow > kToRead;
}

// ---- Rows

void DancePlayPanel::OnNewUnit() {
  // The streak lengthens the row twice, through the Lerp and through the factor below. With limits
  // of 4 and 10, a streak of 5 gives 5.5 * 1.33, cut to 7, and a streak of 10 gives 7 * 1.67,
  // capped at 10. The upper limit must not exceed the number of cells, or onInput would reach past
  // the last one.
  const float grown = Lerp<float>(_minUnitArrNumber, _maxUnitArrNumber, Clamp01(Share(_perfect_unit, 20)));
  ShowArrows(std::min(_maxUnitArrNumber, Truncate(grown * (1 + 2 * Clamp01(Share(_perfect_unit, 30))))));
  _thisUnitAccTime = 0;
  _isInUnit = true;
  _move_point->Host().SetActive(true);
}

void DancePlayPanel::ShowArrows(int count) {
  _arrows = count;
  _thisUnitIdx = 0;
  for (int index = 0; const Ref<DancePlayCell>& cell : _allDancePlayCellList) {
    const bool isShown = index++ < count;
    cell->Host().SetActive(isShown);
    cell->SetHasFinished(false);
    if (isShown) cell->SetArrowIdx(Random::Int(0, 4));
  }
}

void DancePlayPanel::onInput(int arrow) {
  // Two arrows can come in one frame. If the first completes the row, _thisUnitIdx equals _arrows
  // and may point past the cells, so the second must stop here.
  if (!_isInPlay || !_isInUnit) return;
  rhyme_scale = 1.5f;
  DancePlayCell& next = *_allDancePlayCellList.at(_thisUnitIdx);
  // A wrong arrow sends the player back to the row's first arrow. The time runs on and the streak
  // stays; only running out of time breaks it.
  if (arrow != next.ArrowIdx()) return onReverse();
  next.SetHasFinished(true);
  if (++_thisUnitIdx == _arrows) onSuccess();
}

void DancePlayPanel::onReverse() {
  _thisUnitIdx = 0;
  for (const Ref<DancePlayCell>& cell : _allDancePlayCellList) cell->SetHasFinished(false);
  PlaySound("dance_reverse");
}

void DancePlayPanel::onSuccess() {
  ++_finished_unit;
  // The streak is raised first and then compared, so this row counts toward the best. onFailed
  // clears the streak but keeps the best.
  _max_perfect_unit = std::max(_max_perfect_unit, ++_perfect_unit);
  rhyme_scale = 1.8f;
  const Ref<Object> effect = EndUnit("DancePanel_EffectPerfect");
  effect->FindBelow("txt_streak")->Get<Label>()->SetText("×" + std::to_string(std::min(_perfect_unit, 99)));
  PlaySound("dance_success", 0.2f);
  Player()->ChangeHappinessVal(0.5f, /*playEffect=*/true);
  Hero().SetPState(Random::OneOf(kPoses));
}

void DancePlayPanel::onFailed() {
  _perfect_unit = 0;
  EndUnit("DancePanel_EffectFailed");
  PlaySound("failed_0");
  Hero().SetPState(PawnState::Idle);
}

Ref<Object> DancePlayPanel::EndUnit(const char* effectId) {
  // Stops both the arrows and the marker's clock until OnNewUnit sets it again after _gapTime.
  _isInUnit = false;
  _move_point->Host().SetActive(false);
  _gap = Sequence().Wait(_gapTime).Call(this, [this] { OnNewUnit(); });
  const Ref<Object> effect = Resources().InstanceObj(effectId, Host());
  Rect::Of(*effect)->SetAnchoredPosition(_effect_pos);
  effect->Get<TimingEffect>()->PlayEffect();
  return effect;
}

void DancePlayPanel::OnFrame() {
  if (UIManager::instance->PanelWithKeys()) return;  // the rows wait for the answer
  if (InputAxisManager::instance->GetAxis("Cancel", /*onlyOneUsed=*/true)) return AskToLeave();
  if (IsShowOver()) {
    CommonUIUtils::AddQuickMsg("今晚的篝火舞会结束了");
    return Close();
  }
  for (int arrow = 0; arrow < std::ssize(kArrowAxes); ++arrow)
    if (Input::instance().IsAxisDown(kArrowAxes[arrow])) onInput(arrow);
  Pulse();
  // Tested after the input, so a row completed in its last frame is a success and can't also fail
  // below.
  if (!_isInPlay || !_isInUnit) return;
  _thisUnitAccTime += Time::instance().Frame();
  // After 1.5 of the 3 seconds the marker is halfway; the clamp keeps a long frame from carrying
  // it past the end.
  const float x = Lerp(_move_point_start_pos_x, _move_point_end_pos_x, Clamp01(_thisUnitAccTime / kUnitTime));
  _move_point->SetAnchoredPosition({x, _move_point->AnchoredPosition().y});
  if (_thisUnitAccTime >= kUnitTime) onFailed();
}

void DancePlayPanel::Pulse() {
  // With rhyme_scale at 1.5 the goal swings between 0.55 and 1.45 of the normal width.
  const float width =
      1 + 0.3f * rhyme_scale * static_cast<float>(std::sin(Time::instance().Now() * rhyme_speed));
  img_rhyme->SetLocalScale({Approach(img_rhyme->LocalScale().x, width, Time::instance().Frame() * 10), 1});
}

void DancePlayPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  // The field names come from kArrowButtons, so _arrowButtons must not hold more entries than that
  // list.
  for (size_t i = 0; i < _arrowButtons.size(); ++i) fields(kArrowButtons[i], _arrowButtons[i]);
  FIELDS(btn_exit, _song, _move_point, _move_point_start_pos_x, _move_point_end_pos_x, _effect_pos, img_rhyme,
         rhyme_speed, _finishedPanel, txt_finishedCount, txt_perfectCount, txt_addGreenExp, txt_addRedExp,
         _tag_record);
  fields.Read("_perfect_unit", [this] { return _perfect_unit; });
}

}  // namespace seaside
