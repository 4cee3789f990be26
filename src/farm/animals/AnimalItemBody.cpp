/*
 * Connects the visible body of an animal with the pawn that owns it. Touches go from the colliders
 * to the pawn, while animations and sounds come from the pawn to the body. The pawn sets
 * _setAnimalPawn right after it creates the body; touches before that are dropped.
 */
#include "farm/animals/AnimalItemBody.h"

#include "core/Game.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Fields.h"
#include "farm/animals/AnimalPawn.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(AnimalItemBody);
REGISTER_COMPONENT(BreedAnimalBody);
REGISTER_COMPONENT(ChickAnimalBody);
REGISTER_COMPONENT(PetAnimalBody);

constexpr float kShoutVolume = 0.4f;

}  // namespace

void AnimalItemBody::CrossFadeInFixedTime(std::string_view state, float seconds, int layer) {
  // The animator may be missing; then the call has no effect.
  if (_animator) _animator->CrossFade(state, seconds, layer);
}

void AnimalItemBody::OnTriggerEnter(Collider&, Collider& other) {
  if (_setAnimalPawn) _setAnimalPawn->OnResponse(other.Host());
}

void AnimalItemBody::OnTriggerExit(Collider&, Collider& other) {
  if (_setAnimalPawn) _setAnimalPawn->OnExitObj(other.Host());
}

void AnimalItemBody::OnCollisionEnter(const Contact& contact) {
  if (_setAnimalPawn) _setAnimalPawn->OnResponse(contact.other.Host());
}

void AnimalItemBody::Describe(Fields& fields) { FIELDS(_animator, _footPos); }

void BreedAnimalBody::PlayShout() {
  // The owner must be set by now, as its maturity chooses the sound.
  PlaySound(_setAnimalPawn->IsMature() ? _audio_shout_mature : _audio_shout_not_mature, kShoutVolume);
}

void BreedAnimalBody::Describe(Fields& fields) {
  AnimalItemBody::Describe(fields);
  FIELDS(_audio_shout_not_mature, _audio_shout_mature);
}

void ChickAnimalBody::ShowLook(Look look) {
  // The look is the index into the list, so Hen needs a third entry. A missing one throws before
  // anything is switched.
  const Ref<Object> shown = _body_obj_list.at(look);
  for (const Ref<Object>& one : _body_obj_list) one->SetActive(one == shown);
  // Later animations must go to the object that is now visible, not to the one just hidden.
  _animator = shown->Get<Animator>();
}

void ChickAnimalBody::Describe(Fields& fields) {
  BreedAnimalBody::Describe(fields);
  FIELDS(_body_obj_list);
}

void PetAnimalBody::PlayShout() {
  // A pet without clips stays silent; there would be no index to draw.
  if (_audio_clip_list.empty()) return;
  const int clip = Random::Int(0, static_cast<int>(_audio_clip_list.size()));
  PlaySound(_audio_clip_list[static_cast<size_t>(clip)], kShoutVolume);
}

void PetAnimalBody::Describe(Fields& fields) {
  AnimalItemBody::Describe(fields);
  FIELDS(_audio_clip_list);
}

}  // namespace seaside
