#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/draw/Curve.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace seaside {

class WildAnimalPawn;

// A kind of animal that a container brings forth.
struct GenInfo {
  std::string _id;      // its template
  float _ratio = 0.5f;  // its weight among the others
  Gradient fish_color_gradient;
  Vec2 fish_size_range{0.8f, 1.2f};
  void Describe(Fields& fields);
};

// Keeps the AnimalActiveSpace on its object stocked with wild animals: full at first, then one every few
// hours.
class AnimalGeneratorContainer : public Component {
 public:
  virtual std::string ContainerID() const { return _container_id; }
  const std::vector<GenInfo>& AllGenInfoList() const { return _allGenInfoList; }
  std::vector<Ref<WildAnimalPawn>> Animals() const;

  void Init();
  void onHourUpdate();
  void onGenerateAnimal(int number);  // as far as there is room

  void Describe(Fields& fields) override;

 protected:
  virtual int FirstNumber() const { return _max_number; }
  virtual int HoursForOne() const { return _generate_per_hour; }
  virtual void OnGenerated(WildAnimalPawn& animal, const GenInfo& kind, float size) {
  }  // 0 smallest, 1 largest

 private:
  const GenInfo& DrawKind() const;

  std::string _container_id;
  int _max_number = 20, _generate_per_hour = 6, _acc_hour = 0;
  std::vector<GenInfo> _allGenInfoList;
};

// Water with fish in it; the bigger, the more stars. A save knows how many there are.
class FishContainer : public AnimalGeneratorContainer, public ArchiveInterface {
 public:
  std::string ContainerID() const override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  int FirstNumber() const override { return _fish_num; }
  int HoursForOne() const override { return _hourPreFish; }
  void OnGenerated(WildAnimalPawn& animal, const GenInfo& kind, float size) override;

  int _fish_num = 20, _hourPreFish = 6;
};

// Brings the animals to life that a place has put below it.
class MoveAnimalContainer : public Component {
 public:
  void Init();
  void OnStart() override;
};

}  // namespace seaside
