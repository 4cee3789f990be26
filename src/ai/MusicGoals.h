#pragma once
#include "ai/PeopleGoal.h"
#include "core/CommonOption.h"

// Music for the town: the players and their audience.
namespace seaside {

class AudioSource;
class SII_Gangqin;
struct AsyncResHandle;

// Waits until a clip is loaded. Fails if there is no such clip.
class WaitHandlerSuccessGoal : public GoalBase {
 public:
  explicit WaitHandlerSuccessGoal(std::shared_ptr<AsyncResHandle> handler)
      : GoalBase("wait_handler_success"), _handler(std::move(handler)) {}
  void Tick(float deltaTime) override;

 private:
  std::shared_ptr<AsyncResHandle> _handler;
};

// Plays one piece on an instrument. The player hears it only in the same place, and fainter from further
// away.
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
  Ref<AudioSource> _source;  // while the piece plays
  float _ownVolume = 1;
};

// Plays a guitar and moves a little about the starting point.
class PlayGuitar : public PlayMusic {
 public:
  PlayGuitar(Ref<AIController> owner, std::string musicId)
      : PlayMusic(owner, "play_guitar", std::move(musicId)) {}
  void Schedule() override;
  void OnEnter() override;
  void Tick(float deltaTime) override;
  void OnExit() override;

 private:
  std::optional<Vec3> _start_pos;  // set after the piece has begun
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

// The evening concert at the beach.
struct Campfire {
  static constexpr const char* kActivity = "lihuawan_music_show";
  static constexpr const char* kPlace = "lihuawan_campfire";  // the id of the landmark and of the campfire
  static constexpr const char* kStage = "lihuawan_stage";     // beside the fire
  static constexpr const char* kArrival = "lihuawan_stop";    // where the musicians leave their vehicles
  static constexpr const char* kGuitar = "hand_ji_ta";

  // Lights the fire, with wood for the whole evening.
  static void Open(std::optional<CommonOption> option = {});
  static void Close();
  static bool IsOpen();
};

// Listens to the concert for a while.
class CampfireRound : public PeopleGoal {
 public:
  enum ListenType { SIT, STROLL, DANCE };  // any other value just stands

  CampfireRound(Ref<AIController> owner, int listenType)
      : PeopleGoal(owner, "campfire_round"), _listen_type(listenType) {}
  void Schedule() override;

 private:
  void FaceFire();

  int _listen_type;
};

}  // namespace seaside
