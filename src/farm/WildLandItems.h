#pragma once
#include "farm/PlantItem.h"

namespace seaside {

class SeaAnimalPawn;

// A wild plant that can be cut. Taller ones give more.
class WeedItem : public PlantItem {
 public:
  void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) override;
  void OnDead() override;
};

// A stone that only blocks the ground.
class LandStone : public LandItem {
 public:
  void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) override;

 protected:
  virtual void OnStruck() {}
};

// A rock with minerals. It shows one child of the body's "body".
class StoneLandItem : public LandStone {
 public:
  static float GetRewardRatio();  // depends on the player's luck
  const std::vector<RipeRewardConfig>& Rewards() const { return _allRewardConfigList; }

  void UpdateSelfIsShowStatus() override;
  void OnDead() override;
  void Describe(Fields& fields) override;

 private:
  void OnStruck() override;

  std::vector<RipeRewardConfig> _allRewardConfigList;
};

// A pile of sand in which sea creatures hide. A shovel removes it.
class SandPileItem : public LandItem {
 public:
  std::vector<Ref<SeaAnimalPawn>> _allSeaAnimals;

  void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) override;

 protected:
  void InitFunc() override;
};

// Rubbish. It shows one child of its "sprite_list".
class TrashItem : public Component {
 public:
  const std::string& TrashItemId() const { return _trashItemId; }
  bool OnGet();  // the player picks it up if the energy is sufficient

  void Describe(Fields& fields) override;
  void OnStart() override;

 private:
  std::string _trashItemId;
  float _needEnergy = 1;
};

}  // namespace seaside
