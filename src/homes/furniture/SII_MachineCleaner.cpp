/*
 * Drives a cleaning robot as a small state machine that OnFrame advances. While it is on, Drive
 * moves it between two ends of the floor until dust is in reach, then Clean wears that dust down
 * and hands back to Drive; droppings go into the robot's own bag, and a full bag stops it. State
 * changes pass through SetThisState, which keeps animation and sound in step. UpdateActiveSpace
 * looks up the floor space and the house, and without both the robot neither moves nor cleans.
 */
#include "homes/furniture/SII_MachineCleaner.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/DurationEffectManager.h"
#include "core/time/G_Time.h"
#include "dialog/Talk.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "homes/Dust.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_CookTool.h"
#include "items/Giving.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseScene.h"
#include "world/GroundActiveSpace.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(SII_MachineCleaner);
constexpr float kFloorReach = 5, kArrived = 0.1f;  // units
}  // namespace

std::vector<const char*> NamesOf(SII_MachineCleaner::State) {
  return {"OFF", "ON", "ON_CLEANING", "FULL_SIZE"};
}

void SII_MachineCleaner::InitFunc() {
  SceneInteractItem::InitFunc();
  _shitBeg = std::make_shared<TBeg>(nullptr, "machine_cleaner_beg", _shitBegSize);
  Clock().minuteUpdate.Add(this, [this] {
    if (_housestate && IsOn()) ChargeElectricity(*this, _eletricFeePreMinute);
  });
}

// Counts single items, not used slots; the bag's size also serves as the limit for the count.
bool SII_MachineCleaner::CheckBegIsFull() const { return _shitBeg->GetAllItemTotalNumber() >= _shitBegSize; }

void SII_MachineCleaner::SetThisState(State state) {
  const bool wasOn = IsOn();
  if (std::exchange(_thisState, state) == state) return;
  SetShown(_obj_incleaning, state == State::ON_CLEANING);
  // Passing between ON and ON_CLEANING keeps it running, so the animation and the sound aren't
  // started again for each piece of dust.
  if (wasOn && IsOn()) return;
  _animator->Play(IsOn() ? "running" : state == State::OFF ? "turn_off" : "beg_full");
  UpdateSelfIsShowStatus();
}

void SII_MachineCleaner::SwitchOn() {
  UpdateActiveSpace();
  SetThisState(State::ON);
  _thisTargetPos = _targetPosMin;
}

void SII_MachineCleaner::UpdateSelfIsShowStatus() { _audio_work->SetPlaying(IsOn() && SelfIsShow()); }

// ---- Cleaning

void SII_MachineCleaner::OnPlaceFinished() {
  SceneInteractItem::OnPlaceFinished();
  UpdateActiveSpace();
}

void SII_MachineCleaner::UpdateActiveSpace() {
  // Once found, the space is kept until OnMoveFinished clears it. While it is missing, OnFrame
  // tries again in each frame in which the robot is on.
  if (_activeSpace) return;
  const Ref<BaseScene> scene = Host().GetAbove<BaseScene>();
  Vec2 onFloor;
  if (!scene || !scene->GetPosInGroundActiveSpace(Host().Position(), onFloor, _activeSpace, kFloorReach))
    return;
  Host().SetPosition(Vec3(onFloor));
  _housestate = _activeSpace->Host().GetAbove<HouseState>();
  _thisTargetPos = _targetPosMin = _activeSpace->GetPosByRatio(0.01f);
  _targetPosMax = _activeSpace->GetPosByRatio(0.99f);
}

void SII_MachineCleaner::OnFrame() {
  // It waits while the player reads a panel, but works through the night.
  const bool waits = Hero().LockPlayerInput() && !InGameManager::instance->DurationEffectMgr().IsInWork();
  if (!_shitBeg || waits) return;
  if (CheckBegIsFull()) return SetThisState(State::FULL_SIZE);
  // Also reached from FULL_SIZE once the player has taken something out of the bag: the robot then
  // turns OFF and has to be switched on again.
  if (!IsOn()) return SetThisState(State::OFF);
  UpdateActiveSpace();
  if (_activeSpace && _housestate) {
    if (_thisState == State::ON)
      Drive();
    else
      Clean();
  }
}

void SII_MachineCleaner::Drive() {
  Vec3 at = Host().Position();
  for (const Ref<Dust>& dust : _housestate->DirectGetAllDust()) {
    if (!dust || dust->Blood() <= 0 || std::abs(dust->Host().Position().x - at.x) >= _shitCleanRadius ||
        std::abs(_thisTargetPos.y - at.y) >= 2 * _shitCleanRadius)
      continue;
    _thisDust = dust;
    return SetThisState(State::ON_CLEANING);
  }
  // The comparison with _targetPosMin is exact, which works because the target is copied from one
  // of the two ends.
  if (std::abs(_thisTargetPos.x - at.x) < kArrived)
    _thisTargetPos = _thisTargetPos == _targetPosMin ? _targetPosMax : _targetPosMin;
  const float way = _thisTargetPos.x - at.x, step = _moveSpeed * Time::instance().Frame();
  // Limits the move to one step either way: at speed 1 and a frame of 0.02 s, a way of -3 moves it
  // by -0.02. A way shorter than the step ends on the target and not beyond it.
  at.x += std::clamp(way, -step, step);
  Host().SetPosition(at);
  Host().SetLocalScale({way < 0 ? -1.f : 1.f, 1});  // the nozzle goes first
}

void SII_MachineCleaner::Clean() {
  if (!_thisDust || _thisDust->_hasBeenGotItem || _thisDust->Blood() <= 0) return SetThisState(State::ON);
  const std::string yield = _thisDust->Host().Get<AnimalDischarge>() ? _thisDust->ResId() : "";
  // Decided before the damage is done, as the dust may not outlast it. With 0.25 left and 0.1 per
  // frame, 0.25 and 0.15 aren't the last of it but 0.05 is, so the third frame finishes it.
  const bool isLastOfIt = _thisDust->Blood() <= _shitDamage;
  _thisDust->_hasBeenGotItem = isLastOfIt;
  _thisDust->BeDamage(-_shitDamage, /*isByMachine=*/true);
  if (!isLastOfIt) return;
  // OnFrame has checked for a full bag in this same frame, so the count is still below the limit.
  if (!yield.empty()) _shitBeg->AddItem(NewStack(yield), -1, /*canFold=*/false);
  SetThisState(State::ON);
}

// ---- The player and it

void SII_MachineCleaner::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  talk::Answers answers;
  const auto offer = [&](std::string text, void (*act)(SII_MachineCleaner&)) {
    answers.push_back(talk::Option(std::move(text), [robot = Ref<SII_MachineCleaner>(this), act] {
      if (robot) act(*robot);
    }));
  };
  // A running robot can be switched off, and a stopped one switched on or put away. A full one
  // offers only its box, because emptying that is the way out of the state.
  const bool isOff = _thisState == State::OFF;
  if (IsOn()) offer("关闭吸尘器", [](auto& robot) { robot.SetThisState(State::OFF); });
  if (isOff)
    offer("开启", [](auto& robot) {
      robot.SwitchOn();
      CommonUIUtils::AddQuickMsg("吸尘器当前正在运行中，将持续耗电。");
    });
  offer("打开废物箱", [](auto& robot) {
    CommonUIUtils::ShowBegExchangePanel(robot._shitBeg, "废物箱", nullptr, /*canPushToBeg=*/false);
  });
  if (isOff) offer("收起", [](auto& robot) { robot.PutAway(); });
  answers.push_back(talk::Option("返回"));
  const char* text = isOff    ? "欢迎使用标准版吸尘器，当前处于关闭状态"
                     : IsOn() ? "吸尘器当前正在运行中，将持续耗电。"
                              : "当前废物箱已满，请打开废物箱清空废物";
  talk::Say("吸尘器", talk::Text(text), answers);
}

bool SII_MachineCleaner::IsEmpty() const { return SceneInteractItem::IsEmpty() && _shitBeg->GetIsEmpty(); }

void SII_MachineCleaner::PutAway() {
  if (!_shitBeg->GetIsEmpty()) return CommonUIUtils::AddQuickMsg("请先清空废物箱再收起");
  TBeg& bag = *MainBag();
  // The slot is found before anything is removed; with a full main bag, the robot stays where it
  // stands.
  const int index = bag.GetFirstEmptyIndex();
  if (index < 0) return CommonUIUtils::AddQuickMsg(Word("beg_full_3"));
  bag.AddItem(OwnerBegItem(), index, /*canFold=*/false);
  bag.UseBegItem(index);
  OnRemovePlaced();
  PlaySound("click_2");
  Resources().DestoryInstanceObj(Host());
}

Json SII_MachineCleaner::ArchiveSave() {
  Json json = SceneInteractItem::ArchiveSave();
  json["shit_beg"] = _shitBeg->ToJson();
  json["is_on"] = IsOn();
  return json;
}

void SII_MachineCleaner::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  _shitBeg->FromJsonData(json["shit_beg"]);
}

void SII_MachineCleaner::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_shitBegSize, _moveSpeed, _shitDamage, _shitCleanRadius, _eletricFeePreMinute, _animator,
         _audio_work, _obj_incleaning);
  fields.Read("ThisState", [this] { return _thisState; });
}

}  // namespace seaside
