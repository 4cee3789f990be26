#pragma once
#include "farm/PlantItem.h"

namespace seaside {

// A plant that can be harvested once or several times. Better fertiliser gives a harvest with more stars.
class CropItem : public PlantItem {
 public:
  void GenRewardItems(std::optional<Vec3> dropPosition = std::nullopt);
  void OnReward();       // gives the other rewards of a harvest
  void OnEradication();  // a plant that isn't ripe gives a part of its harvest

  std::optional<CommonOption> GetPlantItemOption() override;
  void SetMoistVal(float value) override;
  void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) override;
  void OnDead() override;

  void DescribeSave(SaveFields fields) override;
  void Describe(Fields& fields) override;

 protected:
  bool HasStars() const override { return true; }
  bool StillGrows() const override { return !IsRipe() || _lastRewardCount > 1; }
  void OnGenerateBody() override;
  void DropYield(Vec3 at) override { GenRewardItems(at); }

 private:
  void Harvest();
  void UpdateNeedWaterEffectObj();

  int _lastRewardCount = 1;
  int _rewardDeleteHour = 48;  // a harvest sets the growth back by this many hours
};

// A bamboo shoot. It becomes a bamboo when it is grown.
class SmallBambooItem : public CropItem {
 protected:
  void OnRipe() override;
};

}  // namespace seaside
