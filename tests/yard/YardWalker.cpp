/*
 * Turns input into walking, jumping, dropping and swimming at each fixed step, and picks the
 * animation and sounds to match. Collision and trigger callbacks count the grounds and waters
 * being touched, and the step reads these counts to decide what is possible.
 */
#include "yard/YardWalker.h"

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(YardWalker);
constexpr int kDropSteps = 12;
}  // namespace

void YardWalker::Describe(Fields& fields) {
  fields("walkSpeed", _walkSpeed);
  fields("runSpeed", _runSpeed);
  fields("jump", _jump);
  fields.Read("isOnGround", [this] { return IsOnGround(); });
  fields.Read("isInWater", [this] { return _waters > 0; });
  fields.Read("shown", [this] { return _shown; });
}

void YardWalker::OnStart() {
  _body = Host().Get<Body>();
  _feet = Host().Get<BoxCollider>();
  _animator = Host().GetBelow<Animator>();
  _voice = Host().Get<AudioSource>();
}

void YardWalker::OnFixedStep() {
  const Input& input = Input::instance();
  const float side = input.Axis("Horizontal");
  const bool isRunning = input.Axis("SpeedUp") > 0;
  // Water leaves 0.4 of the speed: a walk of 1.6 becomes 0.64.
  const float speed = (isRunning ? _runSpeed : _walkSpeed) * (_waters > 0 ? 0.4f : 1);
  if (std::abs(side) > 0.1f) {
    const float step = side * speed * Time::kStep;
    const Vec3 at = Host().Position();
    Host().SetPosition(Vec3(at.x + step, at.y, at.z));
    Host().SetLocalScale({side < 0 ? -1.f : 1.f, 1});
    _walked += std::abs(step);
    // The way is also counted in the air, so a long jump is followed by a footstep at once.
    if (IsOnGround() && _walked > (isRunning ? 1.1f : 0.7f)) {
      _walked = 0;
      Play("step_grass", 0.25f);
    }
  }

  const bool jumps = input.IsAxisDown("Jump");
  if (jumps && input.Axis("Vertical") < -0.5f && IsOnGround()) {
    _droppingSteps = kDropSteps;
  } else if (jumps && (IsOnGround() || _waters > 0)) {
    // Clearing the velocity first makes a jump equally strong whether one was falling or standing.
    _body->SetVelocity({0, 0});
    _body->Hit({0, _jump});
    Play("jump", 0.5f);
  }
  // Platforms let one through from below and while dropping, and carry from above.
  if (_droppingSteps > 0) --_droppingSteps;
  _isRising = _body->Velocity().y > 0.2f;
  // The counter falls before this test, so a drop of 12 keeps the feet a trigger for 11 steps, the
  // one with the key press included.
  _feet->SetTrigger(_isRising || _droppingSteps > 0);

  const bool isMoving = std::abs(side) > 0.1f;
  if (_animator) _animator->SetFloat("InWaterBlend", _waters > 0 ? 1 : 0);
  // Order matters: rising wins over everything, and in water nobody falls, so a swimmer walks,
  // runs or idles.
  Show(_isRising                       ? "jump_up"
       : !IsOnGround() && _waters == 0 ? "jump_down"
       : isMoving                      ? (isRunning ? "run" : "walk")
                                       : "idle");
}

void YardWalker::Show(const char* state) {
  // Asking for the same state at every step would otherwise start the fade over each time.
  if (_shown == state || !_animator) return;
  _shown = state;
  _animator->CrossFade(state, 0.15f, 0);
}

void YardWalker::Play(const char* sound, float volume) {
  if (_voice) _voice->PlayOnce(Sounds::instance().Get(sound), volume);
}

void YardWalker::OnCollisionEnter(const Contact& contact) {
  if (contact.other.IsTrigger()) return;
  // Only the first ground makes a sound, so walking on to an adjoining one is silent.
  if (_grounds++ == 0) Play("land", 0.3f);
}
void YardWalker::OnCollisionExit(Collider&, Collider&) { --_grounds; }

void YardWalker::OnTriggerEnter(Collider&, Collider& other) {
  if (other.Host().Tag() == "water" && _waters++ == 0) Play("splash", 0.6f);
}
void YardWalker::OnTriggerExit(Collider&, Collider& other) {
  if (other.Host().Tag() == "water") --_waters;
}

}  // namespace seaside
