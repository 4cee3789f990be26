/*
 * Plays the farewell as one timed sequence built from the list of steps, in which a step may pose
 * a figure, show a line and call a function of the scene by name. Second poses, fades and movement
 * run on sequences of their own beside it. `_running` holds them all, so leaving the scene can
 * stop them together.
 */
#include "front/PierSceneManager.h"

#include "engine/assets/Scenes.h"
#include "engine/audio/AudioSource.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "front/ShowPawn.h"
#include "ui/widgets/GButton.h"

#include <utility>

namespace seaside {

REGISTER_COMPONENT(PierSceneManager);

void PierSceneManager::OnStart() {
  startSequence();
  btn_skip->onClick.Add(this, [this] { enterNextScene(); });
}

void PierSceneManager::OnFrame() {
  if (Input::instance().IsAxisDown("Cancel")) enterNextScene();
}

void PierSceneManager::startSequence() {
  _player->DressAsNewPlayer();
  Sequence& scene = Begin().Wait(0.1f);
  // Each callback holds its own copy of the step. Waits add up: with waits of 2 and 3, the steps
  // start at 0.1 and 2.1 seconds and the scene changes at 5.1.
  for (const Step& step : _steps) scene.Call(this, [this, step] { Play(step); }).Wait(step.wait);
  scene.Call(this, [this] { enterNextScene(); });
}

void PierSceneManager::Play(const Step& step) {
  if (!step.pose.empty()) step.who->PlayAnimation(step.pose, 0);
  if (!step.line.empty()) step.who->ShowDialogCloud(DialogType::TXT_, step.line, step.seconds);
  // The second pose has its own sequence, so it doesn't delay the next step.
  if (!step.after.empty())
    Begin().Wait(step.poseSeconds).Call(this, [step] { step.who->PlayAnimation(step.after, 0); });
  if (!step.call.empty()) CallOperation(*this, step.call);
}

void PierSceneManager::FadeCover(float alpha, float seconds) {
  Begin().Tween(
      this, alpha, seconds, [this] { return _black->Tint().a; },
      [this](float now) {
        _black->SetTint({0, 0, 0, now});
      });
}

void PierSceneManager::Depart() {
  const Ref<Object> body = _xiaowan->Host();
  body->SetLocalScale({-body->LocalScale().x, body->LocalScale().y});
  Begin().Tween(
      body, Vec2(body->Position()) + Vec2(3, 0), 12, [body] { return Vec2(body->Position()); },
      [body](Vec2 at) { body->SetPosition(at); });
}

void PierSceneManager::FadeOut() {
  // The sound takes 4.9 seconds and the cover 4, so leaving the scene sooner than 4.9 seconds
  // after this cuts the sound short.
  FadeCover(1, 4);
  for (const Ref<AudioSource>& source : {_audio_wave_0, _audio_wave_1, _audio_bgm})
    Begin().Tween(
        source, 0.f, 4.9f, [source] { return source->Volume(); },
        [source](float volume) { source->SetVolume(volume); });
}

void PierSceneManager::enterNextScene() {
  // The button, "Cancel" and the last step can each get here; the first one wins.
  if (std::exchange(_isInEnterScene, true)) return;
  for (Sequence& sequence : _running) sequence.Kill();
  Scenes::instance().Switch("tilte_scene");
}

void PierSceneManager::Step::Describe(Fields& fields) {
  FIELDS(who, line, seconds, pose, after, poseSeconds, call, wait);
}

void PierSceneManager::Describe(Fields& fields) {
  FIELDS(_player, _xiaowan, _black, btn_skip, _audio_boat, _audio_wave_0, _audio_wave_1, _audio_bgm, _steps);
  fields.Call("FadeIn", [this] { FadeCover(0, 2); });
  fields.Call("SoundHorn", [this] { _audio_boat->PlayOnce(_audio_boat->Clip()); });
  fields.Call("Depart", [this] { Depart(); });
  fields.Call("FadeOut", [this] { FadeOut(); });
}

}  // namespace seaside
