/*
 * Lets the player stroke and feed a pet, and keeps the friendship that results. The pet's lines
 * and tastes are read from its goal agent's blackboard whenever they are needed, while its id and
 * name are copied once in Init. OnInteract opens a talk whose feeding choice leads through
 * ChooseFood to Feed, and both paths raise the same saved friendship value through Befriend.
 */
#include "farm/animals/PetPawn.h"

#include "ai/GoalAgent.h"
#include "core/Game.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "world/effects/DialogCloud.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(PetPawn);

void PetPawn::Init() {
  if (TGoalAgent()) return;  // Init can be called again with its place
  AnimalPawn::Init();
  // There may still be no goal agent here. The next call of Init then passes the first check and
  // tries again.
  if (!TGoalAgent()) return;
  if (const auto* id = TGoalAgent()->GetBlackBoardVal<std::string>("pet_id")) _petId = *id;
  if (const auto* name = TGoalAgent()->GetBlackBoardVal<std::string>("pet_name")) _animalName = *name;
  UpdateActiveSpace();
}

void PetPawn::OnGenerateBody() {
  AnimalPawn::OnGenerateBody();
  UpdateBodyPos();
}

void PetPawn::OnNewHour() {
  AnimalPawn::OnNewHour();
  PassHour();
}

// Gives an empty list if there is no agent or no such key, so callers need not test for null.
std::vector<std::string> PetPawn::Listed(std::string_view key) const {
  const auto* list = TGoalAgent() ? TGoalAgent()->GetBlackBoardVal<std::vector<std::string>>(key) : nullptr;
  return list ? *list : std::vector<std::string>();
}

std::string PetPawn::GetInteractDesc() {
  const std::vector<std::string> lines = Listed("dialog_list");
  return lines.empty() ? "……" : lines[static_cast<size_t>(Random::Int(0, static_cast<int>(lines.size())))];
}

void PetPawn::Befriend(int points) {
  // The sum is made in double, so the addition itself cannot overflow an int.
  _friendlyWithPlayer = Truncate(static_cast<double>(_friendlyWithPlayer) + points);
}

void PetPawn::OnInteract() {
  if (!HasBeenCaress()) {
    Caress();
    Befriend(10);
  }
  PlayShout();
  const auto offer = [this] {
    // Asked when the choice is taken, not when the talk opens, so it uses the pet's state at that
    // moment.
    if (IsFull()) return Talk("pet_isfull", "");
    ChooseFood([this](const std::shared_ptr<BegItem>& food, int number) { Feed(food, number); });
  };
  Talk("confirm_place_animal", GetInteractDesc(), {{"投喂", offer}, {"返回", nullptr}});
}

void PetPawn::Feed(const std::shared_ptr<BegItem>& food, int number) {
  // Items, and tags of items
  if (std::ranges::none_of(Listed("love_tag_list"), [&](const std::string& loved) {
        // An entry can be an item id or a tag. With an empty list every food is refused.
        return food->itemId == loved || food->CheckHasTag(loved);
      }))
    return Talk("pet_dont_love_eat", "");
  // Friendship and the effects depend on this succeeding; otherwise a failed meal would still earn
  // 20 points.
  if (!EatFromBag(food, number)) return;
  PlayShout();
  ShowDialogCloud(DialogType::AIXIN_, "", 2);
  Befriend(20);
}

void PetPawn::DescribeSave(SaveFields fields) {
  AnimalPawn::DescribeSave(fields);
  fields.Write("pet_id", _petId);
  fields.Need("friendly_with_player", _friendlyWithPlayer);
}

void PetPawn::Describe(Fields& fields) {
  AnimalPawn::Describe(fields);
  fields.Read("FriendWithPlayer", [this] { return _friendlyWithPlayer; });
}

}  // namespace seaside
