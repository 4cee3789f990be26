#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/Ref.h"

#include <any>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class PawnBuff;
class PlayerState;

enum class BuffState {
  NOT_ADD,
  TO_ADD,     // will be added to its character's list
  NOT_BEGIN,  // in the list; begins with the clock's next step
  RUNNING,
  FINISHING,
  TO_DELETE  // will be removed from the list
};

using BuffFunc = std::function<void(PawnBuff&, int seconds)>;
using ConvertDescFunc = std::function<std::string(const std::string&)>;

// How the status bar shows a buff. The data is a row of BuffConfig.
struct BuffShowStruct {
  bool _isShow = false;
  std::string _showBuffId;
};

// An effect on a character, temporary or permanent: hunger, a cold, a lucky day. `Buffs` creates the kinds of
// buffs, `PawnBuffManager` runs them. Time is counted in game seconds, at most ten in each step of the clock.
class PawnBuff : public ArchiveInterface {
 public:
  static constexpr int kForever = -1;
  static std::shared_ptr<PawnBuff> CreateBuff(Ref<PlayerState> pawn, int seconds, std::any initParams = {});
  static std::shared_ptr<PawnBuff> CreateBuff(Ref<PlayerState> pawn, int seconds, BuffFunc begin,
                                              BuffFunc tick, BuffFunc end, BuffFunc dayUpdate,
                                              std::any initParams = {});
  static void emptyBuffFunc(PawnBuff&, int) {}

  // The effect: functions for the beginning and the end, for every `PreTickSeconds`, and for each new day.
  BuffFunc func_begin = emptyBuffFunc, func_tick = emptyBuffFunc, func_end = emptyBuffFunc,
           func_dayUpdate = emptyBuffFunc;
  ConvertDescFunc func_convertDesc;  // if set, fills values into the description
  std::any _init_params;             // the buff's subject, such as a piece of sheet music

  Ref<PlayerState> OwningPawn() const { return _pawn; }
  void SetOwningPawn(Ref<PlayerState> pawn) { _pawn = pawn; }
  int DuringSeconds() const { return _duringSeconds; }
  void SetDuringSeconds(int seconds) { _duringSeconds = seconds; }
  int FinishedSeconds() const { return _finshedSeconds; }
  void SetFinishedSeconds(int seconds) { _finshedSeconds = seconds; }
  bool IsForeverBuff() const { return _isForeverBuff; }
  void SetIsForeverBuff(bool isForever) { _isForeverBuff = isForever; }
  int PreTickSeconds() const { return _preTickSeconds; }
  void SetPreTickSeconds(int seconds) { _preTickSeconds = seconds; }
  bool IsArchive() const { return _isArchive; }  // whether the player's save contains it
  void SetIsArchive(bool isArchive) { _isArchive = isArchive; }
  BuffState TBuffState() const { return _buffState; }
  void SetTBuffState(BuffState state);  // calls the functions for the beginning and the end

  // These are in effect as soon as the buff is added.
  const BuffShowStruct& BuffShow() const { return _buffShowStruct; }
  void SetBuffShow(BuffShowStruct show);
  const std::vector<std::string>& TagList() const { return _buffTagList; }
  void SetBuffTagList(std::vector<std::string> tags);
  // Buffs with these tags are removed.
  const std::vector<std::string>& RejectTagList() const { return _rejectTagList; }
  void SetRejectTagList(std::vector<std::string> tags);
  int ActivityUUID() const { return _activityUUID; }  // the buff ends with this activity; -1: none
  void SetActivityUUID(int uuid);

  bool GetHasTag(std::string_view tag) const;
  const std::string& GetUniqueId() const { return _buffTagList.at(0); }

  void BeginBuff();
  void EndBuff();
  void TickBuff(int deltaSeconds);
  void OnDayUpdate() { func_dayUpdate(*this, 0); }

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  bool CanStillChange(const char* error) const;

  Ref<PlayerState> _pawn;
  int _duringSeconds = 0, _finshedSeconds = 0;
  bool _isForeverBuff = false;
  BuffState _buffState = BuffState::NOT_ADD;
  BuffShowStruct _buffShowStruct;
  std::vector<std::string> _buffTagList, _rejectTagList;
  int _activityUUID = -1;
  int _tickAccSeconds = 0, _preTickSeconds = 60;
  bool _isArchive = false;
};

}  // namespace seaside
