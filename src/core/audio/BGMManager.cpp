/*
 * Keeps the music in step with place, hour and weather. onChangeScene finds the group of the
 * place, UpdateBGM asks MusicOf for a music id, and playBGM loads the piece whose turn it is; when
 * the clip is ready, updatePlayStatus starts it. checkBgmFinished runs with the game's minutes, or
 * with the frames while the game is paused, and moves on after a piece has ended. _leftAt links
 * stopping and starting: LeaveOff writes it before the clip changes, and updatePlayStatus uses it
 * up.
 */
#include "core/audio/BGMManager.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/AsyncHandleManager.h"
#include "core/time/ClockManager.h"
#include "dialog/ShowSystem.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "minigames/GuitarPlayManager.h"
#include "player/PlayerController.h"
#include "world/BaseSceneManager.h"
#include "world/buildings/VritualHouse.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(BGMManager);

constexpr float kNear = 15;       // units around a music source in which no other music plays
constexpr float kBehind = 0.1f;   // the volume behind other music, as a share
constexpr float kFadeSpeed = 10;  // the share of the difference to the wanted volume, per second

}  // namespace

void BGMSceneGroup::Describe(Fields& fields) { FIELDS(_bgm_scene_group_id, _scene_list); }

void BGMClipConfig::Describe(Fields& fields) { FIELDS(_clip_id, _volumn, _next); }

void BGMManager::StartUse() {
  SingletonManager::StartUse();
  SetIsInPlay(true);
  InGameManager::instance->MsgDispatcher().AddListener(
      MESSAGE_TYPE::SCENE_CHANGED, [this](const AH_Message&) { onChangeScene(); }, "bgm_manager", this);
  onChangeScene();
  G_Time& time = ClockManager::instance->G_Time();
  time.minuteUpdate.Add(this, [this] { checkBgmFinished(); });
  time.dayUpdate.Add(this, [this] { _leftAt.clear(); });  // the wedding has its tune from the beginning
}

void BGMManager::UpdateBGM() {
  if (ShowSystem::instance->IsInShow()) return;
  if (!_thisGroup) return Log::Warning("can't find bgm group in this scene");
  playBGM(MusicOf(_thisGroup->_bgm_scene_group_id, ClockManager::instance->G_Time().Hour(),
                  InGameManager::instance->WeatherMgr().TWeather()));
}

// The tests run in order. Rain silences "main" and "cape" but not "home". Hour 4 gives
// "main_morning", 11 "main_normal", 18 and 3 "main_evening". Apart from the shop and underwater, a
// group that is none of these has its own id as its music.
std::string BGMManager::MusicOf(const std::string& groupId, int hour, WeatherType weather) {
  if (groupId == "shop") return "shop_normal";
  if (groupId == "underwater") return "under_water";
  const bool isOutdoors = groupId == "main" || groupId == "cape";
  if (!isOutdoors && groupId != "home") return groupId;
  if (isOutdoors && weather == WeatherType::RAIN_) return "";
  const bool isMorning = hour >= 4 && hour < 11, isDay = hour >= 11 && hour < 18;
  return groupId + (isMorning ? "_morning" : isDay ? "_normal" : "_evening");
}

// LeaveOff needs the old clip, so it comes before SetClip(nullptr). If the same piece is chosen
// again while it plays, it goes on from the noted second.
void BGMManager::playBGM(const std::string& id) {
  // The old piece ends here; the next one begins when it is ready.
  LeaveOff();
  Source().SetClip(nullptr);
  AsyncHandleManager::instance->ReleaseAsyncRes(_bgm_handle);
  _bgm_handle = nullptr;
  _music = id;
  const BGMClipConfig* config = PieceOf(id);
  _thisClipVolumn = config ? config->_volumn : 1;
  if (!config) return;
  Source().SetVolume(_thisClipVolumn);
  _bgm_handle =
      AsyncHandleManager::instance->CreateAsyncRes(config->_clip_id, this, [this](const auto& clip) {
        Source().SetClip(clip);
        updatePlayStatus();
      });
}

// An empty turn means the chain is back at its first piece, the entry named by the id itself.
const BGMClipConfig* BGMManager::PieceOf(const std::string& id) const {
  const auto turn = _turns.find(id);
  return _audio_clip_dict.Find(turn == _turns.end() || turn->second.empty() ? id : turn->second);
}

void BGMManager::LeaveOff() {
  if (Source().IsPlaying()) _leftAt[Source().Clip()->id] = Source().Seconds();
}

void BGMManager::SetThisGroup(std::shared_ptr<BGMSceneGroup> group) {
  if (_thisGroup == group) return;
  _thisGroup = std::move(group);
  UpdateBGM();
}

void BGMManager::SetIsInPlay(bool plays) {
  if (_isInPlay == plays) return;
  _isInPlay = plays;
  LeaveOff();
  updatePlayStatus();
}

void BGMManager::OnFrame() {
  if (!_isInPlay) return;
  // Under a panel the clock's minutes don't come.
  if (ClockManager::instance->PauseGame() && Source().Clip()) checkBgmFinished();
  float target = 0;
  if (!GuitarPlayManager::instance->IsInPlay() && !_isInHideBgmMusic) {
    const bool isNear = _thisNearMusicSource &&
                        Length(_thisNearMusicSource->GetObj()->Position() - Hero().Host().Position()) < kNear;
    if (!isNear) target = (_isInOtherMusicPlaying ? kBehind : _globalBgmSoundRatio) * _thisClipVolumn;
  }
  const float volume = Source().Volume();
  // Moves by a share of the gap: a frame of 0.02 s closes 20 percent of it, and one of 0.1 s or
  // longer jumps to the target.
  Source().SetVolume(volume + (target - volume) * Clamp01(Time::instance().Frame() * kFadeSpeed));
}

void BGMManager::onChangeScene() {
  const auto scene = BaseSceneManager::instance->GetPawnScene(Hero());
  if (!scene) return;
  // Homes that were made during the game have ids of their own. The groups list the id of their template.
  const std::string id = scene->Host().Get<VritualHouse>() ? "virtual_house" : scene->SceneId();
  // The first group that lists the id wins. If none does, the old group and its music stay.
  for (const auto& group : _allBgmSceneGroups)
    if (Contains(group->_scene_list, id)) return SetThisGroup(group);
}

void BGMManager::checkBgmFinished() {
  const auto load = AsyncHandleManager::instance->FindAsyncRes(_bgm_handle);
  const bool isOnItsWay = load && !load->_handle->isDone;
  // A source that is silent because its clip is still loading has not finished.
  if (!_isInPlay || Source().IsPlaying() || isOnItsWay) return;
  if (ShowSystem::instance->IsInShow() && Source().Clip()) return Source().Play();  // a scene keeps its piece
  // If "a" names "b" as _next, the end of "a" stores "b" as the turn of "a"; the end of "b", with
  // an empty _next, brings "a" back. Without a clip, as in rain, the music is just chosen anew, so
  // it returns after the rain.
  if (Source().Clip()) _turns[_music] = PieceOf(_music)->_next;
  UpdateBGM();
}

void BGMManager::updatePlayStatus() {
  if (!_isInPlay || !Source().Clip()) return Source().Stop();
  // Reading the position also sets it to 0, so it counts once. A clip without an entry starts at
  // 0.
  const float from = std::exchange(_leftAt[Source().Clip()->id], 0.f);
  if (from > 0) Source().SetVolume(0);  // fades in
  Source().Play(from);
}

void BGMManager::Describe(Fields& fields) {
  FIELDS(_allBgmSceneGroups, _audio_clip_dict, _globalBgmSoundRatio);
  fields("IsInOtherMusicPlaying", _isInOtherMusicPlaying);
  fields("IsInHideBgmMusic", _isInHideBgmMusic);
  fields.Read("ThisGroup", [this] { return _thisGroup ? _thisGroup->_bgm_scene_group_id : ""; });
  fields.Read("IsInPlay", [this] { return _isInPlay; });
  fields.Call("UpdateBGM", [this] { UpdateBGM(); });
  fields.Call("playBGM", [this](const Json& id) { playBGM(id.AsText()); });
}

}  // namespace seaside
