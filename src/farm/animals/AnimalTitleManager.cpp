/*
 * Hands a fixed pool of labels to the detected animals in the order of their detection. When
 * OnDetectedAnimal or OnFrame changes the list of animals, updateAnimalTitles binds title i to
 * animal i again. On each frame KeepTitlesApart works out how far the bound titles must rise, and
 * OnLateFrame moves them towards that place. Init has to run first, since it creates the pool.
 */
#include "farm/animals/AnimalTitleManager.h"

#include "core/GText.h"
#include "core/Game.h"
#include "dialog/HeadGuideManager.h"
#include "dialog/ShowSystem.h"
#include "engine/assets/Templates.h"
#include "engine/base/Lists.h"
#include "engine/draw/TextRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "farm/animals/AnimalItemBody.h"
#include "farm/animals/BreedAnimalPawn.h"
#include "farm/animals/PetPawn.h"
#include "farm/animals/WildAnimalPawn.h"
#include "player/PlayerController.h"
#include "tasks/HeadArrowManager.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {
REGISTER_COMPONENT(AnimalTitleManager);
REGISTER_COMPONENT(AnimalTitle);
constexpr int kTitles = 10;
// A title thus reaches from 0.14 below its place (0.56 - 0.42) to 0.42 above it.
constexpr float kHeight = 0.56f, kTop = 0.42f;             // of a title, and its upper end above its place
constexpr float kFaceHeight = 1.35f, kFaceRadius = 0.33f;  // of the player
}  // namespace

// Copies the texts, so a change in mood or friendship shows only after the next call. Without an
// animal the old texts stay, and the caller has to hide the title.
void AnimalTitle::SetTAnimalPawn(Ref<AnimalPawn> animal) {
  _animalPawn = animal;
  if (!animal) return;
  const Ref<PetPawn> pet = animal->Host().Get<PetPawn>();
  _txt_name->SetText(animal->AnimalName());
  _obj_aixin->SetActive(static_cast<bool>(animal->Host().Get<BreedAnimalPawn>()));
  _txt_aixin->SetText(std::to_string(animal->HappyVal()));
  _obj_two_aixin->SetActive(static_cast<bool>(pet));
  if (pet) _txt_twoaixin->SetText(std::to_string(pet->FriendWithPlayer() / 10));
}

Vec3 AnimalTitle::Place() const {
  Vec3 at = _animalPawn->Host().Position();
  if (const Ref<AnimalItemBody> body = _animalPawn->TBody())
    at.y = body->Host().Get<Collider>()->Bounds().max.y;
  return at + Vec3(_posOffset) + Vec3(0, _rise);
}

void AnimalTitle::RiseAbove(const std::vector<Ref<AnimalTitle>>& others) {
  // Lifts the title to exactly `height` above `other` if they overlap. With height 0.56 and a
  // title 0.2 below the other, way.y is -0.2 and _rise grows by 0.76. The margin of 0.01 keeps a
  // rounding error from counting as a new overlap, which could repeat the loop below.
  const auto keepsOff = [this](Vec3 other, float width, float height) {
    const Vec3 way = Place() - other;
    const bool covers = std::abs(way.x) < width && std::abs(way.y) < height - 0.01f;
    if (covers) _rise += height - way.y;
    return !covers;
  };
  const float width = _txt_name->Size().x;
  const auto keepsOffHint = [&] {
    const Vec2 place(Place());
    const float step = HeadGuideManager::instance->RiseOver(
        {place - Vec2(width / 2, kHeight - kTop), place + Vec2(width / 2, kTop)});
    const bool covers = step >= 0.01f;
    if (covers) _rise += step;
    return !covers;
  };
  const Vec3 face = Hero().Host().Position() + Vec3(0, kFaceHeight);
  _rise = 0;
  for (bool isFree = false; !isFree;) {  // above one title it may meet the next
    isFree = keepsOff(face, width / 2 + kFaceRadius, kHeight / 2 + kFaceRadius);
    // &= still runs the check when an earlier one failed, so each round tests every obstacle, and
    // only a round without a lift ends the loop.
    isFree &= keepsOffHint();
    for (const Ref<AnimalTitle>& other : others)
      isFree &= keepsOff(other->Place(), (width + other->_txt_name->Size().x) / 2, kHeight);
  }
}

float AnimalTitle::Top() const { return Host().Position().y + kTop; }

// Jumps there at once, or a title that was given another animal would glide across from the old
// one.
void AnimalTitle::ForceUpdatePos() { Host().SetPosition(Place()); }

void AnimalTitle::OnLateFrame() {
  if (_animalPawn) Host().SetPosition(Approach(Host().Position(), Place(), 10 * Time::instance().Frame()));
}

void AnimalTitle::Describe(Fields& fields) {
  FIELDS(_txt_name, _txt_aixin, _txt_twoaixin, _obj_aixin, _obj_two_aixin, _posOffset);
}

void AnimalTitleManager::Init() {
  while (_allAnimalTitleList.size() < kTitles)
    _allAnimalTitleList.push_back(Templates::instance().Create("AnimalTitle", Host())->Get<AnimalTitle>());
  updateAnimalTitles();
  GText::onLanguageChanged.Set(this, [this] { updateAnimalTitles(); });
}

void AnimalTitleManager::OnDetectedAnimal(Ref<AnimalPawn> animal, bool isAdd) {
  const bool isListed = Contains(_detectedAnimals, animal);
  // If both flags are equal, this is a repeated add or the removal of an unlisted animal, and
  // nothing changes.
  if (isListed == isAdd || animal->Host().Get<WildAnimalPawn>() || !animal->ShowAnimalTitle()) return;
  if (isAdd)
    _detectedAnimals.push_back(animal);
  else
    std::erase(_detectedAnimals, animal);
  updateAnimalTitles();
}

Ref<AnimalTitle> AnimalTitleManager::TitleOf(const Object& animal) const {
  for (const Ref<AnimalTitle>& title : _allAnimalTitleList)
    if (title->TAnimalPawn() && &title->TAnimalPawn()->Host() == &animal) return title;
  return nullptr;
}

// Animals that were put into a bag raise no event, so this looks for them.
void AnimalTitleManager::OnFrame() {
  // Gone animals must leave the list and the titles before KeepTitlesApart asks for their
  // positions.
  if (std::erase_if(_detectedAnimals,
                    [](const Ref<AnimalPawn>& animal) { return !animal || !animal->SelfIsShow(); }) > 0)
    updateAnimalTitles();
  KeepTitlesApart();
}

// The animals that were seen first keep their titles where they are.
void AnimalTitleManager::KeepTitlesApart() {
  std::vector<Ref<AnimalTitle>> placed;
  for (const bool hasArrow : {false, true})  // an arrow stands on the topmost
    for (const Ref<AnimalTitle>& title : _allAnimalTitleList) {
      // Titles are filled from the front, so no animal follows the first empty one.
      if (!title->TAnimalPawn()) break;
      if (HeadArrowManager::instance->PointsTo(title->TAnimalPawn()->Host()) != hasArrow) continue;
      title->Host().SetActive(!ShowSystem::instance->IsInShow());
      title->RiseAbove(placed);
      placed.push_back(title);
    }
}

void AnimalTitleManager::updateAnimalTitles() {
  // Of 12 animals the last two wait in the list without a title. When an earlier one leaves, those
  // behind it move up by one.
  for (size_t i = 0; i < _allAnimalTitleList.size(); ++i) {
    AnimalTitle& title = *_allAnimalTitleList[i];
    title.SetTAnimalPawn(i < _detectedAnimals.size() ? _detectedAnimals[i] : nullptr);
    title.Host().SetActive(static_cast<bool>(title.TAnimalPawn()));
    if (title.TAnimalPawn()) title.ForceUpdatePos();
  }
}

}  // namespace seaside
