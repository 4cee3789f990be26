#pragma once
#include "ai/PeopleGoal.h"
#include "core/CommonOption.h"

// Playing for the town, and what its audience does.
namespace seaside {

class AudioSource;
class SII_Gangqin;
struct AsyncResHandle;

// Waits for a clip. Fails when there is none of that name.
class WaitHandlerSuccessGoal : public GoalBase {
 public:
  explicit WaitHandlerSuccessGoal(std::shared_ptr<AsyncResHandle> handler)
      : GoalBase("wait_handler_success"), _handler(std::move(handler)) {}
  void Tick(float deltaTime) override;

 private:
  std::shared_ptr<AsyncResHandle> _handler;
};

// One piece on an instrument. The player hears it in the same place only, and less from afar.
class PlayMusic : public PeopleGoal {
 public:
  void Tick(float deltaTime) override;
  void OnExit() override;
  void OnFailed() override { OnExit(); }

 protected:
  PlayMusic(Ref<AIController> owner, std::string goalId, std::string musicId)
      : PeopleGoal(owner, std::move(goalId)), _music_id(std::move(musicId)) {}
  void PlanPiece(Ref<Object> instrument, float secondsBeyondItsEnd);

 private:
  float Loudness();

  std::string _music_id;
  std::shared_ptr<AsyncResHandle> _music_handle;
  Ref<AudioSource> _source;  // while it plays
  float _ownVolume = 1;
};

// On the guitar that it holds, swaying about the spot.
class PlayGuitar : public PlayMusic {
 public:
  PlayGuitar(Ref<AIController> owner, std::string musicId)
      : PlayMusic(owner, "play_guitar", std::move(musicId)) {}
  void Schedule() override;
  void OnEnter() override;
  void Tick(float deltaTime) override;
  void OnExit() override;

 private:
  std::optional<Vec3> _start_pos;  // once it has begun
  float acc_tick_time = 0;
};

class PlayPiano : public PlayMusic {
 public:
  PlayPiano(Ref<AIController> owner, Ref<SII_Gangqin> piano, std::string musicId)
      : PlayMusic(owner, "play_piano", std::move(musicId)), _gangQin(piano) {}
  void Schedule() override;

 private:
  Ref<SII_Gangqin> _gangQin;
};

// The evening show at the beach.
struct Campfire {
  static constexpr const char* kActivity = "lihuawan_music_show";
  static constexpr const char* kPlace = "lihuawan_campfire";  // the landmark, and the fire
  static constexpr const char* kArrival = "lihuawan_stop";    // where vehicles are left
  static constexpr const char* kGuitar = "hand_ji_ta";

  static void Open(std::optional<CommonOption> option = {});  // with wood for the whole evening
  static void Close();
  static bool IsOpen();
};

// A while in its audience.
class CampfireRound : public PeopleGoal {
 public:
  enum ListenType { SIT, STROLL, DANCE };  // whoever has another one just stands

  CampfireRound(Ref<AIController> owner, int listenType)
      : PeopleGoal(owner, "campfire_round"), _listen_type(listenType) {}
  void Schedule() override;

 private:
  void FaceFire();

  int _listen_type;
};

}  // namespace seaside
