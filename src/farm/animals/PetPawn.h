#pragma once
#include "farm/animals/AnimalPawn.h"

namespace seaside {

// A tame animal of the town. The player can stroke and feed it. Its goal list has its name, its lines and its
// tastes.
class PetPawn : public AnimalPawn {
 public:
  std::string _petId;

  int FriendWithPlayer() const { return _friendlyWithPlayer; }
  void Feed(const std::shared_ptr<BegItem>& food, int number);  // takes the food from the player's bag

  void Init() override;
  std::optional<CommonOption> GetAnimalOption() override { return InteractOption(); }
  std::string GetInteractDesc() override;
  void OnInteract() override;
  void OnNewHour() override;
  void DescribeSave(SaveFields fields) override;
  void Describe(Fields& fields) override;

 private:
  void OnGenerateBody() override;
  std::vector<std::string> Listed(std::string_view key) const;  // reads a list on the blackboard
  void Befriend(int points);

  int _friendlyWithPlayer = 0;
};

}  // namespace seaside
