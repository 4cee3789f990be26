#pragma once
#include "engine/scene/Component.h"

namespace seaside {

class Animator;
class AudioSource;
class Body;
class BoxCollider;

// The person who tries the yard out: walks, runs and jumps by keys, drops through platforms, swims in the
// pond.
class YardWalker : public Component {
 public:
  bool IsOnGround() const { return _grounds > 0 && !_isRising; }

  void Describe(Fields& fields) override;
  void OnStart() override;
  void OnFixedStep() override;
  void OnCollisionEnter(const Contact& contact) override;
  void OnCollisionExit(Collider& mine, Collider& other) override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnTriggerExit(Collider& mine, Collider& other) override;

 private:
  void Show(const char* state);
  void Play(const char* sound, float volume);

  float _walkSpeed = 1.6f, _runSpeed = 3.6f;
  float _jump = 11000;

  Ref<Body> _body;
  Ref<BoxCollider> _feet;
  Ref<Animator> _animator;
  Ref<AudioSource> _voice;
  int _grounds = 0, _waters = 0;
  int _droppingSteps = 0;  // left of a drop through a platform
  bool _isRising = false;
  float _walked = 0;  // since the last footstep
  std::string _shown;
};

}  // namespace seaside
