#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/draw/Curve.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace seaside {

class WildAnimalPawn;

// A kind of animal that a container creates.
struct GenInfo {
  std::string _id;      // the template
  float _ratio = 0.5f;  // its share of the room, and its weight in the draw
  Gradient fish_color_gradient;
  Vec2 fish_size_range{0.8f, 1.2f};
  void Describe(Fields& fields);
};

// Keeps wild animals in the AnimalActiveSpace on its object. It is full at first, and later gets a new animal
// every few hours.
class AnimalGeneratorContainer : public Component {
 public:
  virtual std::string ContainerID() const { return _container_id; }
  const std::vector<GenInfo>& AllGenInfoList() const { return _allGenInfoList; }
  std::vector<Ref<WildAnimalPawn>> Animals() const;

  void Init();
  void onHourUpdate();
  void onGenerateAnimal(int number);  // up to the capacity

  void Describe(Fields& fields) override;

 protected:
  virtual int FirstNumber() const { return _max_number; }
  virtual int HoursForOne() const { return _generate_per_hour; }
  // `size` is from 0 (smallest) to 1 (largest).
  virtual void OnGenerated(WildAnimalPawn& animal, const GenInfo& kind, float size) {}
  void Add(const GenInfo& kind);  // does nothing if there are far too many, as after loading a damaged save

 private:
  std::string _container_id;
  int _max_number = 20, _generate_per_hour = 6, _acc_hour = 0;
  std::vector<GenInfo> _allGenInfoList;
};

// Water with fish in it. Larger fish have more stars. The save has the kinds of fish.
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

// Initialises the animals that the place has as its children.
class MoveAnimalContainer : public Component {
 public:
  void Init();
  void OnStart() override;
};

}  // namespace seaside
