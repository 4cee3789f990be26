/*
 * Moves the camera after its target in fixed steps and blends between two steps for each frame.
 * OnFixedStep puts back the exact view of the last step, runs UpdatePosition and Shake, and
 * records the result; OnLateFrame shows a mix of `_before` and `_after`. Focus, LookAside and the
 * place's bounds work by changing the values from which UpdatePosition makes its goal. Capture
 * stands apart: it draws the camera into its own target at the end of the frame and writes a PNG.
 */
#include "player/NCamera.h"

#include "characters/Pawn.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "dialog/ShowSystem.h"
#include "dialog/SmallShowManager.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/time/Tasks.h"
#include "engine/time/Time.h"
#include "minigames/CardFightSystem.h"
#include "player/PlayerController.h"
#include "world/BaseSceneManager.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace seaside {

namespace {
REGISTER_COMPONENT(NCamera);
constexpr float kMostLag = 2;      // units behind a rider
constexpr float kMostSink = 0.7f;  // units above a diver who sinks; further down he would be behind the bar
constexpr float kPace = 0.1f;      // of a player who no longer stands still
}  // namespace

void NCamera::OnWake() {
  SingletonManager::OnWake();
  _camera = Host().Get<Camera>();
  SetIsBeyondMaxDelta(true);
  OnChangeScene();
  _before = _after = _shown = Now();
}

// Without a camera the distance is infinite, so nothing counts as near.
float NCamera::FromView(float x) { return instance ? std::abs(instance->Host().Position().x - x) : INFINITY; }

// Tells where x will be once the camera has arrived, not where it is now. 0 is the middle: with
// the middle at 10, size 5 and aspect 2, an x of 15 gives 0.5. `player` replaces the hero's own x
// if the camera follows the hero.
float NCamera::PlaceInView(float x, float player) const {
  float size = _targetOrthSize;
  Vec2 range = _moveXRange;
  const Ref<BaseScene> place = BaseSceneManager::instance->GetMainPlayerScene();
  if (place && place->HasCameraBounds()) range = place->FitRoomCamera(size, _camera->Aspect());
  const float target = _pawn == Ref<Object>(Hero().Host()) ? player : _pawn->Position().x;
  const float middle = std::min(std::max(target + _setRelativePos.x, range.x), range.y);
  return (x - middle) / (size * _camera->Aspect());
}

NCamera::View NCamera::Now() const { return {Host().Position(), _camera->Size()}; }

void NCamera::Show(const View& view) {
  Host().SetPosition(view.at);
  _camera->SetSize(view.size);
}

void NCamera::OnFixedStep() {
  if (TotalGameManager::instance->IsInWaitToStartGame()) return;
  if (!std::exchange(_isPlaced, true)) ForceCamMoveToTarget();
  // Steps must go on from the exact view, not from the blend that was shown, or the camera would
  // lag behind.
  if (Host().Position() == _shown.at) Show(_after);  // otherwise somebody has moved it
  _before = Now();
  UpdatePosition(Time::kStep, !_removeShake);
  if (_isInShake) Shake();
  _after = Now();
  _stepTime = Time::instance().Now();
}

void NCamera::OnLateFrame() {
  // Half a step after the last one, `share` is 0.5. If the next step is late, the view waits at
  // `_after`.
  const float share = Clamp01(static_cast<float>((Time::instance().Now() - _stepTime) / Time::kStep));
  _shown = {Lerp(_before.at, _after.at, share), Lerp(_before.size, _after.size, share)};
  Show(_shown);
}

void NCamera::ForceCamMoveToTarget() {
  // So long a time makes the share in UpdatePosition 1, and the view lands on its goal without
  // gliding.
  UpdatePosition(std::numeric_limits<float>::max(), false);
  _before = _after = _shown = Now();
  SetIsBeyondMaxDelta(true);
  // The huge time may have been added to `_levelTime`, and the target would then count as long on
  // its level.
  _levelTime = 0;
}

void NCamera::OnChangeScene() {
  _startPos = Host().Position();
  _startOrthSize = _camera->Size();
}

void NCamera::ChangeCulling(bool val) { _camera->SetCulls(val); }

void NCamera::ComputeRelativePos() { _setRelativePos = Host().Position() - _pawn->Position(); }

// While the flag is set, the camera follows the target's height. Setting it also takes the
// tolerance back to 0, from where UpdatePosition lets it grow towards `_maxYDleta`.
void NCamera::SetIsBeyondMaxDelta(bool isBeyond) {
  _isBeyondMaxYDelta = isBeyond;
  if (isBeyond) _thisMaxYDelta = 0;
}

// Returns whether the place limits the view. On the way it can update the size, the offset and
// `_moveXRange`, so it must run before the goal is computed.
bool NCamera::AskPlace() {
  PlayerController& player = Hero();
  const Ref<BaseScene> place = BaseSceneManager::instance->GetMainPlayerScene();
  if (!place) return false;
  if (CardFightSystem::instance->IsOnStage()) return place->HasCameraBounds();  // the rest is set there
  // Talks and shows set the view themselves. The bounds must fit that view, or it would cut off people near
  // the ends of the place.
  const bool isDirected = _isInFocus || ShowSystem::instance->IsInShow() ||
                          InGameManager::instance->SmallShowMgr().IsInSmallShow() ||
                          player.Player()->IsInDialog();
  if (!isDirected) place->GetCamDataByPos(player.Host().Position(), _targetOrthSize, _setRelativePos);
  if (!place->HasCameraBounds()) return false;
  _moveXRange = place->FitRoomCamera(_targetOrthSize, _camera->Aspect());
  return true;
}

void NCamera::UpdatePosition(float seconds, bool sways) {
  if (!_pawn) return;
  const bool isBound = AskPlace();
  const Vec3 at = Host().Position();
  Vec3 goal = _pawn->Position() + _setRelativePos;
  // The look aside ends once the target has moved more than kPace: begun at x 5, it still holds at
  // 5.05 but not at 5.2.
  if (std::abs(_pawn->Position().x - _asideFrom) > kPace) _aside = 0;
  // Unlike std::clamp, this is defined even if the range is reversed: the result is then
  // `_moveXRange.y`.
  goal.x = std::min(std::max(goal.x + _aside, _moveXRange.x), _moveXRange.y);
  const Ref<PawnController> rider = _isInFocus ? nullptr : _pawn->Get<PawnController>();
  const Ref<VehicleBase> vehicle = rider ? rider->TVehicle() : nullptr;
  // With the rider at 3, the vehicle at 2 and an offset of 1, the goal goes from 4 to 3, the
  // vehicle's height plus the offset.
  if (vehicle) goal.y += vehicle->Host().Position().y - _pawn->Position().y;  // as high as for a walker

  constexpr float kLevel = 0.1f, kLevelSeconds = 1;
  _levelTime += seconds;
  // `_level` is the height around which the goal stays. A change of more than 0.1 starts the time
  // again, so the target must keep its height for a second to be on its level.
  if (std::abs(goal.y - _level) > kLevel) _level = goal.y, _levelTime = 0;

  const Ref<Pawn> body = _pawn->Get<Pawn>();
  const bool isInAir = body && body->TJumpState() != Pawn::NONE;   // it may come down where it was
  const bool isOnLevel = !isInAir && _levelTime >= kLevelSeconds;  // not on its way over a hill
  // The bar of items would cover what stands on the street.
  const bool hasComeDown = isOnLevel && at.y - goal.y > kLevel + shakeRange;

  // The sway is added after the test of the level, otherwise it could restart that time again and
  // again.
  if (sways && shakeRange != 0) goal.y += shakeRange * std::sin(_accShakeVal += shakeSpeed * seconds);
  const float above = std::abs(at.y - goal.y);
  // The height has two modes. The camera follows until it is within 0.1 of the goal and the target
  // is on its level. Then it keeps its height, so small jumps don't move the view, until the
  // difference exceeds the tolerance or the target has come down.
  if ((above > _thisMaxYDelta || hasComeDown) && !_isBeyondMaxYDelta) SetIsBeyondMaxDelta(true);
  if (above < 0.1f && isOnLevel) _isBeyondMaxYDelta = false;
  _thisMaxYDelta = Lerp(_thisMaxYDelta, _maxYDleta, Clamp01(Time::instance().Frame()));
  if (!_isBeyondMaxYDelta) goal.y = at.y;

  // The camera goes a part of the remaining way: a speed of 5 and 0.02 seconds give a tenth of it.
  const float share = Clamp01(_speed * seconds);
  View next{Lerp(at, goal, share), Lerp(_camera->Size(), _targetOrthSize, share)};
  // Keeps up with vehicles, which are faster than the camera.
  if (vehicle) next.at.x = std::clamp(next.at.x, goal.x - kMostLag, goal.x + kMostLag);
  if (rider && body && body->IsInWater()) next.at.y = std::min(next.at.y, goal.y + kMostSink);
  Show(next);
  if (!isBound) return;
  View bound = Now();  // the view can still be larger than the room
  // `_moveXRange` was made for the target size. While the size is still on its way there, the
  // current one needs its own range.
  const Vec2 range =
      BaseSceneManager::instance->GetMainPlayerScene()->FitRoomCamera(bound.size, _camera->Aspect());
  bound.at.x = std::min(std::max(bound.at.x, range.x), range.y);
  Show(bound);
}

void NCamera::PlayShake(float amount, float duration) {
  _shakeAmount = amount;
  _shakeDuration = duration;
  // A shake that starts during another takes over strength and duration but keeps the origin,
  // because `_after` already contains the offset of the running one.
  if (!std::exchange(_isInShake, true)) _shakeOriginPos = _after.at;
}

void NCamera::Shake() {
  if (_shakeDuration <= 0) {
    _isInShake = false;
    return Host().SetPosition(_shakeOriginPos);  // what it was off by would stay
  }
  const float angle = Random::Real(0, 2 * std::numbers::pi_v<float>);
  // The root spreads the points evenly over the disc; without it they would crowd around the
  // middle. A random 0.25 gives half the radius.
  const float far = _shakeAmount * std::sqrt(Random::Real(0, 1));
  // Starts from the origin, so the position that UpdatePosition has just set is replaced as long
  // as the shake lasts.
  Host().SetPosition(_shakeOriginPos + Vec3(std::cos(angle) * far, std::sin(angle) * far));
  _shakeAmount = Lerp(_shakeAmount, _shakeAmount * 0.01f, Clamp01(_shakeDecrease * Time::kStep));
  _shakeDuration -= Time::kStep;
}

void NCamera::BeginFocus(Vec3 targetPos, float orthsize) {
  // A second call before EndFocus is ignored, otherwise the focused view would be saved as the one
  // to return to.
  if (std::exchange(_isInFocus, true)) return;
  _preRelativePos = _setRelativePos;
  _preOrthSize = _targetOrthSize;
  _preSpeed = _speed;
  // UpdatePosition adds the target's position to the offset, so it is taken off here: a point at x
  // 12 and a target at 10 give 2, before the focus offset.
  const Vec3 way = targetPos - _pawn->Position() + _setFocusRelativeOffset;
  _setRelativePos = Vec3(way.x, way.y, _preRelativePos.z);
  // A focus never widens the view: with a size of 5, an `orthsize` of 7 leaves 5. An `orthsize` of
  // 0 or less selects `_setFocusOrthSize`.
  _targetOrthSize = std::min(_targetOrthSize, orthsize > 0 ? orthsize : _setFocusOrthSize);
  _speed = _setFocusSpeed;
  SetIsBeyondMaxDelta(true);
}

void NCamera::EndFocus() {
  if (!std::exchange(_isInFocus, false)) return;
  _setRelativePos = _preRelativePos;
  _targetOrthSize = _preOrthSize;
  _speed = _preSpeed;
  SetIsBeyondMaxDelta(true);
}

void NCamera::LookAside(float way) {
  if (way == 0 && _aside == 0) return;
  _asideFrom = _pawn->Position().x;
  // `way` counts from where the camera is now. With the camera at 10, a way of 3, the target at 8
  // and an offset of 1, `_aside` is 4, and the goal becomes 8 + 1 + 4 = 13. A way of 0 during a
  // look aside stops the camera where it is.
  _aside = Host().Position().x + way - _asideFrom - _setRelativePos.x;
}

void NCamera::Describe(Fields& fields) {
  FIELDS(_pawn, _speed, _maxYDleta, _globalColorMask, _setFocusRelativeOffset, _setFocusOrthSize,
         _setFocusSpeed);
  fields.Call("ChangeCulling", [this](const Json& culls) { ChangeCulling(culls.AsBool()); });
  fields.Read("_targetOrthSize", [this] { return _targetOrthSize; });
}

// Fresh memory of this size costs more time than drawing on it.
struct NCamera::Captured {
  Captured(int width, int height) : target(width, height) {}
  Target target;
  std::vector<Rgba> pixels;
};

void NCamera::Capture(int width, int height, const std::filesystem::path& file, std::function<void()> done) {
  // The tasks of an earlier capture hold their own reference until they are done. A count above 1
  // means that its pixels may still be in use, so this capture gets a new buffer.
  const bool isInUse = _captured.use_count() > 1;
  if (!_captured || isInUse || _captured->target.Width() != width || _captured->target.Height() != height)
    _captured = std::make_shared<Captured>(width, height);
  Tasks::instance().AtEndOfFrame({}, [=, captured = _captured, camera = Host().Get<Camera>()] {
    // The buffer may hold the last picture. Emptied, it makes a capture whose camera is gone end
    // in the warning instead of writing the old picture again.
    captured->pixels.clear();
    if (camera) {
      Screen::instance().DrawCamera(*camera, captured->target);
      Screen::instance().GetDevice().Read(captured->target.Page(), captured->pixels);
    }
    const auto write = [=] {  // beside the game, since packing it takes its time
      const std::vector<Rgba>& pixels = captured->pixels;
      if (pixels.empty() || !Files::Write(file, EncodePng(width, height, ToRgb(pixels))))
        Log::Warning("capture failed : " + file.string());
    };
    Tasks::instance().Run({}, write, done);
  });
}

}  // namespace seaside
