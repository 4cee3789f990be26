/*
 * Fills a space with wild animals and adds more as the hours pass. Init draws the first group and
 * onHourUpdate adds single animals later; both go through onGenerateAnimal, which draws a kind,
 * and Add, which places it and varies its size and speed. Fish containers also give colour and
 * stars, and save the kinds, which loading hands straight to Add. A separate container sets up
 * animals that are already below its object.
 */
#include "farm/animals/FishContainer.h"

#include "core/Game.h"
#include "core/save/LoadEach.h"
#include "core/time/ClockManager.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "farm/WildKinds.h"
#include "farm/animals/WildAnimalPawn.h"
#include "world/AnimalActiveSpace.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(AnimalGeneratorContainer);
REGISTER_COMPONENT(FishContainer);
REGISTER_COMPONENT(MoveAnimalContainer);

namespace {
// There can be this many of each kind that the diving club wants.
constexpr int kMostWanted = 6;
}  // namespace

void GenInfo::Describe(Fields& fields) { FIELDS(_id, _ratio, fish_color_gradient, fish_size_range); }

std::vector<Ref<WildAnimalPawn>> AnimalGeneratorContainer::Animals() const {
  // Inactive animals are included, so hidden ones are also saved and replaced on loading.
  return Host().AllBelow<WildAnimalPawn>(Inactive::Include);
}

void AnimalGeneratorContainer::Init() {
  Log::Info("Fish container init : " + Host().Name());
  // The space is set up first, because Add asks it for random positions.
  if (const Ref<AnimalActiveSpace> space = Host().Get<AnimalActiveSpace>()) space->Init();
  if (ClockManager::instance) Clock().hourUpdate.Set(this, [this] { onHourUpdate(); });
  onGenerateAnimal(FirstNumber());
}

void AnimalGeneratorContainer::onHourUpdate() {
  // With 6 hours for one, the sixth call adds an animal and the count restarts, even if there was
  // no room for it.
  if (++_acc_hour < HoursForOne()) return;
  _acc_hour = 0;
  onGenerateAnimal(1);
}

// Zero or a negative number does nothing, which ArchiveLoad relies on.
void AnimalGeneratorContainer::onGenerateAnimal(int number) {
  if (!Host().Get<AnimalActiveSpace>()) return;
  for (; number > 0; --number) {
    const GenInfo* kind =
        DrawKind(_allGenInfoList, &GenInfo::_id, Host(), static_cast<float>(_max_number), kMostWanted);
    if (!kind) return;
    Add(*kind);
  }
}

void AnimalGeneratorContainer::Add(const GenInfo& kind) {
  const Ref<AnimalActiveSpace> space = Host().Get<AnimalActiveSpace>();
  // Loading calls Add without a draw, so this limit per kind is tested here: a _max_number of 20
  // allows 20 of a kind, while 3 still allows 6.
  if (!space || CountKind(Host(), kind._id) >= std::max(_max_number, kMostWanted)) return;
  const Ref<AnimalPawn> made = AnimalPawn::Create(kind._id, Host(), Vec3(space->GetRandomPosInSpace()));
  const Ref<WildAnimalPawn> animal = made ? made->Host().Get<WildAnimalPawn>() : nullptr;
  if (!animal) return;
  animal->SetTActiveSpace(space);
  // One draw decides the scale and is handed on, so stars agree with size: 0.5 in the range 0.8 to
  // 1.2 gives scale 1 and, for fish, two stars.
  const float size = Random::Real(), scale = Lerp(kind.fish_size_range.x, kind.fish_size_range.y, size);
  animal->Host().SetLocalScale({scale, scale});
  animal->SetSpeed(animal->Speed() * Random::Real(0.8f, 1.2f));
  OnGenerated(*animal, kind, size);
}

void AnimalGeneratorContainer::Describe(Fields& fields) {
  FIELDS(_container_id, _max_number, _generate_per_hour, _allGenInfoList);
  fields.Read("animals", [this] { return Animals().size(); });
}

std::string FishContainer::ContainerID() const {
  // An id of nothing but blanks counts as empty and gets the common name.
  const std::string id(Trim(AnimalGeneratorContainer::ContainerID()));
  return id.empty() ? "fish_container" : id;
}

void FishContainer::OnGenerated(WildAnimalPawn& animal, const GenInfo& kind, float size) {
  animal.SetColor(kind.fish_color_gradient.At(Random::Real()));
  animal.star_level = size > 0.66f ? 3 : size > 0.33f ? 2 : 1;
}

Json FishContainer::ArchiveSave() {
  Json json = Json::MakeObject(
      {{"fish_num", Animals().size()}, {"fish", Json::MakeArray()}, {"container_id", ContainerID()}});
  // The object's name serves as the id of the kind. Size and colour aren't saved, so loaded fish
  // get new ones.
  for (const Ref<WildAnimalPawn>& fish : Animals()) json["fish"].Push(fish->Host().Name());
  return json;
}

void FishContainer::ArchiveLoad(const Json& json) {
  const std::vector<Ref<WildAnimalPawn>> fish = Animals();
  if (json.Has("fish")) {
    // The present fish go before the saved ones come, as they would count towards the limit in
    // Add. Saved ids that match no kind are skipped.
    for (const Ref<WildAnimalPawn>& one : fish) one->Host().DestroyNow();
    return LoadEach(json["fish"], "a saved fish can't be read", [this](const Json& id) {
      const auto kind = std::ranges::find(AllGenInfoList(), id.AsText(), &GenInfo::_id);
      if (kind != AllGenInfoList().end()) Add(*kind);
    });
  }
  // Without a list only the number is matched: with 18 there and 12 saved, six are destroyed and
  // the call with -6 adds none; with 20 saved, two are drawn. A missing number changes nothing.
  const int there = static_cast<int>(fish.size()), saved = std::max(json.Get("fish_num", there), 0);
  for (int i = 0; i < there - saved; ++i) fish[static_cast<size_t>(i)]->Host().DestroyNow();
  onGenerateAnimal(saved - there);
}

void FishContainer::Describe(Fields& fields) {
  AnimalGeneratorContainer::Describe(fields);
  FIELDS(_fish_num, _hourPreFish);
}

void MoveAnimalContainer::OnStart() {
  // The animals below are set up by this container only half a second after the start.
  Sequence().Wait(0.5f).Call(this, [this] { Init(); });
}

void MoveAnimalContainer::Init() {
  for (const Ref<AnimalPawn>& animal : Host().AllBelow<AnimalPawn>()) {
    animal->Init();
    animal->UpdateActiveSpace();
  }
}

}  // namespace seaside
