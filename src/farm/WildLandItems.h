#pragma once
#include "farm/PlantItem.h"

namespace seaside {

class SeaAnimalPawn;

// What grows by itself and is cut. The taller it is, the more it gives.
class WeedItem : public PlantItem {
 public:
  void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) override;
  void OnDead() override;
};

// A stone that is only in the way.
class LandStone : public LandItem {
 public:
  void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) override;

 protected:
  virtual void OnStruck() {}
};

// A rock with something in it. It shows one of the children of its body's "body".
class StoneLandItem : public LandStone {
 public:
  static float GetRewardRatio();  // the player's luck
  const std::vector<RipeRewardConfig>& Rewards() const { return _allRewardConfigList; }

  void UpdateSelfIsShowStatus() override;
  void OnDead() override;
  void Describe(Fields& fields) override;

 private:
  void OnStruck() override;

  std::vector<RipeRewardConfig> _allRewardConfigList;
};

// A heap of sand that sea creatures hide in, until a shovel takes it away.
class SandPileItem : public LandItem {
 public:
  std::vector<Ref<SeaAnimalPawn>> _allSeaAnimals;

  void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) override;

 protected:
  void InitFunc() override;
};

// Litter. It shows one of the children of its "sprite_list", as a sand pile does.
class TrashItem : public Component {
 public:
  const std::string& TrashItemId() const { return _trashItemId; }
  bool OnGet();  // the player picks it up, if it has the strength

  void Describe(Fields& fields) override;
  void OnStart() override;

 private:
  std::string _trashItemId;
  float _needEnergy = 1;
};

}  // namespace seaside
