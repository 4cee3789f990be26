#include "player/NCamera.h"

#include "characters/PawnManager.h"
#include "core/TotalGameManager.h"
#include "dialog/ShowSystem.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"
#include "engine/time/Tasks.h"
#include "engine/time/Time.h"
#include "world/BaseSceneManager.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<NCamera>("NCamera");
}

void NCamera::OnWake() {
  SingletonManager::OnWake();
  _camera = Host().Get<Camera>();
  OnChangeScene();
}

void NCamera::OnFixedStep() {
  if (!TotalGameManager::instance->IsInWaitToStartGame()) UpdatePosition(Time::kStep);
}

void NCamera::ForceCamMoveToTarget() { UpdatePosition(std::numeric_limits<float>::max()); }

void NCamera::OnChangeScene() {
  _startPos = Host().Position();
  _startOrthSize = _camera->Size();
}

// What the place wants to be seen from where the player is.
void NCamera::AskPlace() {
  const Ref<PlayerController> player = PawnManager::instance->MainController();
  const Ref<BaseScene> place = BaseSceneManager::instance->GetMainPlayerScene();
  if (!place || ShowSystem::instance->IsInShow() || player->Player()->IsInDialog()) return;
  place->GetCamDataByPos(player->Host().Position(), _targetOrthSize, _setRelativePos);
  _moveXRange = place->FitRoomCamera(_targetOrthSize, _camera->Aspect());
}

void NCamera::UpdatePosition(float seconds) {
  if (!_pawn) return;
  AskPlace();
  const Vec3 at = Host().Position();
  Vec3 goal = _pawn->Position() + _setRelativePos;
  goal.x = std::min(std::max(goal.x, _moveXRange.x), _moveXRange.y);

  const float above = std::abs(at.y - goal.y);
  if (above > _thisMaxYDelta && !_isBeyondMaxYDelta) {
    _isBeyondMaxYDelta = true;
    _thisMaxYDelta = 0;
  }
  if (above < 0.1f) _isBeyondMaxYDelta = false;
  _thisMaxYDelta = Approach(_thisMaxYDelta, _maxYDleta, Time::kStep);
  if (!_isBeyondMaxYDelta) goal.y = at.y;

  const float share = Clamp01(_speed * seconds);
  Host().SetPosition(Lerp(at, goal, share));
  _camera->SetSize(Lerp(_camera->Size(), _targetOrthSize, share));
}

void NCamera::Describe(Fields& fields) {
  fields("_pawn", _pawn);
  fields("_speed", _speed);
  fields("_maxYDleta", _maxYDleta);
  fields.Read("_targetOrthSize", [this] { return _targetOrthSize; });
}

void NCamera::Capture(int width, int height, const std::filesystem::path& file, std::function<void()> done) {
  if (!_capture || _capture->Width() != width || _capture->Height() != height)
    _capture = std::make_shared<Target>(width, height);
  Tasks::instance().AtEndOfFrame({}, [=, target = _capture, camera = Host().Get<Camera>()] {
    std::vector<uint8_t> pixels;
    if (camera) {
      Screen::instance().DrawCamera(*camera, *target);
      pixels = target->Pixels();
    }
    const auto write = [=, pixels = std::move(pixels)] {  // beside the game, since packing it takes its time
      if (pixels.empty() || !Files::Write(file, EncodePng(width, height, pixels)))
        Log::Warning("capture failed : " + file.string());
    };
    Tasks::instance().Run({}, write, done);
  });
}

}  // namespace seaside
