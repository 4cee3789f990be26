#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <vector>

namespace seaside {

class AnimalPawn;
class TextRenderer;

// The name above an animal, with its mood or friendship at the moment when the label appeared.
class AnimalTitle : public Component {
 public:
  Ref<AnimalPawn> TAnimalPawn() const { return _animalPawn; }
  void SetTAnimalPawn(Ref<AnimalPawn> animal);
  void ForceUpdatePos();
  void RiseAbove(const std::vector<Ref<AnimalTitle>>& others);  // off the player's face and hint, too
  float Top() const;

  void Describe(Fields& fields) override;
  void OnLateFrame() override;

 private:
  Vec3 Place() const;

  Ref<AnimalPawn> _animalPawn;
  Ref<TextRenderer> _txt_name, _txt_aixin, _txt_twoaixin;
  Ref<Object> _obj_aixin, _obj_two_aixin;
  Vec2 _posOffset;  // from the top of the body
  float _rise = 0;  // above its usual place
};

// Shows the names of the first ten tame animals near the player.
class AnimalTitleManager : public SingletonManager<AnimalTitleManager> {
 public:
  void Init() override;
  void OnDetectedAnimal(Ref<AnimalPawn> animal, bool isAdd);
  Ref<AnimalTitle> TitleOf(const Object& animal) const;  // none if it isn't shown
  void OnFrame() override;

 private:
  void updateAnimalTitles();
  void KeepTitlesApart();

  std::vector<Ref<AnimalTitle>> _allAnimalTitleList;
  std::vector<Ref<AnimalPawn>> _detectedAnimals;
};

}  // namespace seaside
