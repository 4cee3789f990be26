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
  TO_ADD,     // waits to come into the list of its character
  NOT_BEGIN,  // there, and begins with the next step of the clock
  RUNNING,
  FINISHING,
  TO_DELETE  // waits to leave the list
};

using BuffFunc = std::function<void(PawnBuff&, int seconds)>;
using ConvertDescFunc = std::function<std::string(const std::string&)>;

// How the status bar shows a buff: a row of BuffConfig.
struct BuffShowStruct {
  bool _isShow = false;
  std::string _showBuffId;
};

// Something that a character is under for a while or for good: hunger, a cold, a lucky day. `Buffs` makes the
// kinds of them, `PawnBuffManager` runs them. It counts game seconds, at most ten for each step of its clock.
class PawnBuff : public ArchiveInterface {
 public:
  static constexpr int kForever = -1;
  static std::shared_ptr<PawnBuff> CreateBuff(Ref<PlayerState> pawn, int seconds, std::any initParams = {});
  static std::shared_ptr<PawnBuff> CreateBuff(Ref<PlayerState> pawn, int seconds, BuffFunc begin,
                                              BuffFunc tick, BuffFunc end, BuffFunc dayUpdate,
                                              std::any initParams = {});
  static void emptyBuffFunc(PawnBuff&, int) {}

  // What it does: once at either end, each time `PreTickSeconds` have gathered, and at each new day.
  BuffFunc func_begin = emptyBuffFunc, func_tick = emptyBuffFunc, func_end = emptyBuffFunc,
           func_dayUpdate = emptyBuffFunc;
  ConvertDescFunc func_convertDesc;  // fills values into the description, if set
  std::any _init_params;             // what it was made for, such as a sheet of music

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
  bool IsArchive() const { return _isArchive; }  // saved with the player
  void SetIsArchive(bool isArchive) { _isArchive = isArchive; }
  BuffState TBuffState() const { return _buffState; }
  void SetTBuffState(BuffState state);  // also begins and ends it

  // These hold from the moment it is added.
  const BuffShowStruct& BuffShow() const { return _buffShowStruct; }
  void SetBuffShow(BuffShowStruct show);
  const std::vector<std::string>& TagList() const { return _buffTagList; }
  void SetBuffTagList(std::vector<std::string> tags);
  const std::vector<std::string>& RejectTagList() const { return _rejectTagList; }  // these leave for it
  void SetRejectTagList(std::vector<std::string> tags);
  int ActivityUUID() const { return _activityUUID; }  // the activity that ends with it; -1: none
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
