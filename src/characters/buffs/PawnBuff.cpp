/*
 * Takes one timed or permanent effect through its life and calls its stored functions at each
 * turn. CreateBuff makes it, the setters fill in tags, display and activity while it is still
 * NOT_ADD, and from then on SetTBuffState moves it along and runs the begin and end functions.
 * TickBuff counts the time and sets FINISHING itself when a temporary buff runs out; taking it off
 * the list is left to the list's owner.
 */
#include "characters/buffs/PawnBuff.h"

#include "characters/PawnActivity.h"
#include "characters/PawnController.h"
#include "characters/state/PlayerState.h"
#include "core/save/DataTranslateTool.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"

#include <algorithm>
#include <limits>

namespace seaside {

std::shared_ptr<PawnBuff> PawnBuff::CreateBuff(Ref<PlayerState> pawn, int seconds, std::any initParams) {
  const auto buff = std::make_shared<PawnBuff>();
  buff->_pawn = pawn;
  // A permanent buff gets the largest int as its length, so code that reads DuringSeconds never
  // meets the -1.
  buff->_isForeverBuff = seconds == kForever;
  buff->_duringSeconds = buff->_isForeverBuff ? std::numeric_limits<int>::max() : seconds;
  buff->_init_params = std::move(initParams);
  return buff;
}

std::shared_ptr<PawnBuff> PawnBuff::CreateBuff(Ref<PlayerState> pawn, int seconds, BuffFunc begin,
                                               BuffFunc tick, BuffFunc end, BuffFunc dayUpdate,
                                               std::any initParams) {
  const auto buff = CreateBuff(pawn, seconds, std::move(initParams));
  buff->func_begin = std::move(begin);
  buff->func_tick = std::move(tick);
  buff->func_end = std::move(end);
  buff->func_dayUpdate = std::move(dayUpdate);
  return buff;
}

// The new state is stored before a function runs. A callback that reads the state sees the new
// one, and setting the same state again from inside it does nothing, so the end function isn't
// entered twice.
void PawnBuff::SetTBuffState(BuffState state) {
  const BuffState old = std::exchange(_buffState, state);
  if (state == old) return;
  if (state < old) Log::Error("buff生命周期不可逆转");
  if (state == BuffState::FINISHING) EndBuff();
  if (state == BuffState::RUNNING) BeginBuff();
}

bool PawnBuff::CanStillChange(const char* error) const {
  if (_buffState != BuffState::NOT_ADD) Log::Error(error);
  return _buffState == BuffState::NOT_ADD;
}
void PawnBuff::SetBuffShow(BuffShowStruct show) {
  if (CanStillChange("buff has added should not change show struct")) _buffShowStruct = std::move(show);
}
void PawnBuff::SetBuffTagList(std::vector<std::string> tags) {
  if (CanStillChange("buff has added should not change tag list")) _buffTagList = std::move(tags);
}
void PawnBuff::SetRejectTagList(std::vector<std::string> tags) {
  if (CanStillChange("buff has added should not change reject tag list")) _rejectTagList = std::move(tags);
}
void PawnBuff::SetActivityUUID(int uuid) {
  if (CanStillChange("buff has added ,activity uuid should not changed")) _activityUUID = uuid;
}

bool PawnBuff::GetHasTag(std::string_view tag) const { return Contains(_buffTagList, tag); }

void PawnBuff::BeginBuff() {
  _finshedSeconds = 0;
  func_begin(*this, 0);
}

// The effect's own end function runs first, even without a pawn or controller. Then the linked
// activity is killed, whether it is the controller's first or second one.
void PawnBuff::EndBuff() {
  func_end(*this, 0);
  const Ref<PawnController> controller = _pawn ? _pawn->Controller() : nullptr;
  if (!controller) return;
  const auto endLinked = [&](const std::shared_ptr<PawnActivity>& activity) {
    if (!activity || activity->UUID() != _activityUUID) return;
    activity->Kill(controller);
    controller->NotifyActityIsFinished(activity);
  };
  endLinked(controller->TActivity());
  endLinked(controller->TSecondActivity());
}

void PawnBuff::TickBuff(int deltaSeconds) {
  // A permanent buff counts on without end, so the sum is formed in 64 bits before it goes back
  // into an int.
  _finshedSeconds = Wrap32(int64_t{_finshedSeconds} + deltaSeconds);
  if (_finshedSeconds >= _duringSeconds && !_isForeverBuff) SetTBuffState(BuffState::FINISHING);
  _tickAccSeconds += deltaSeconds;
  if (_tickAccSeconds < _preTickSeconds) return;
  // The tick function gets all the seconds gathered, and no remainder is carried over: with steps
  // of 7 and the default of 60, it runs in the ninth step and receives 63.
  func_tick(*this, _tickAccSeconds);
  _tickAccSeconds = 0;
}

Json PawnBuff::ArchiveSave() {
  return Json::MakeObject({{"during_seconds", _duringSeconds},
                           {"finish_seconds", _finshedSeconds},
                           {"is_forever_buff", _isForeverBuff},
                           {"buff_state", static_cast<int>(_buffState)},
                           {"buff_is_show", _buffShowStruct._isShow},
                           {"buff_show_id", _buffShowStruct._showBuffId},
                           {"buff_tag_list", DataTranslateTool::StrListToJson(_buffTagList)},
                           {"reject_tag_list", DataTranslateTool::StrListToJson(_rejectTagList)},
                           {"activity_uuid", _activityUUID}});
}

// Writes the state directly instead of through SetTBuffState, so a buff saved while RUNNING goes
// on from its finished seconds without beginning again. The functions are not in the save: the
// buff must have been created with them before.
void PawnBuff::ArchiveLoad(const Json& json) {
  _duringSeconds = json.At("during_seconds").AsInt();
  _finshedSeconds = json.At("finish_seconds").AsInt();
  _isForeverBuff = json.At("is_forever_buff").AsBool();
  _buffState = static_cast<BuffState>(json.At("buff_state").AsInt());
  _buffShowStruct = {json.At("buff_is_show").AsBool(), json.At("buff_show_id").AsText()};
  DataTranslateTool::JsonToStrList(_buffTagList, json.At("buff_tag_list"));
  DataTranslateTool::JsonToStrList(_rejectTagList, json.At("reject_tag_list"));
  _activityUUID = json.At("activity_uuid").AsInt();
}

}  // namespace seaside
