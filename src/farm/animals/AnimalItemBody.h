#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class AnimalPawn;
class Animator;

// The visible body of an animal, with its sounds and its collider. It exists only while the player is near.
class AnimalItemBody : public Component {
 public:
  Ref<AnimalPawn> _setAnimalPawn;

  Ref<Object> FootPos() const { return _footPos; }
  Ref<Animator> TAnimator() const { return _animator; }
  void CrossFadeInFixedTime(std::string_view state, float seconds, int layer = -1);
  virtual void PlayShout() {}

  void Describe(Fields& fields) override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnTriggerExit(Collider& mine, Collider& other) override;
  void OnCollisionEnter(const Contact& contact) override;

 protected:
  Ref<Animator> _animator;

 private:
  Ref<Object> _footPos;
};

// A body with different sounds for young and grown animals.
class BreedAnimalBody : public AnimalItemBody {
 public:
  void PlayShout() override;
  void Describe(Fields& fields) override;

 private:
  std::string _audio_shout_not_mature, _audio_shout_mature;
};

class ChickAnimalBody : public BreedAnimalBody {
 public:
  enum Look { Chick, Cock, Hen };
  void ShowLook(Look look);
  void Describe(Fields& fields) override;

 private:
  std::vector<Ref<Object>> _body_obj_list;  // one for each look; each has an Animator
};

class PetAnimalBody : public AnimalItemBody {
 public:
  void PlayShout() override;
  void Describe(Fields& fields) override;

 private:
  std::vector<std::string> _audio_clip_list;
};

}  // namespace seaside
