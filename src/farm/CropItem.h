#pragma once
#include "farm/PlantItem.h"

namespace seaside {

// A plant that is harvested, once or several times. The better it was fed, the more stars its yield has.
class CropItem : public PlantItem {
 public:
  bool IsRipe() const { return Ripe() >= 0.99f; }
  void GenRewardItems(std::optional<Vec3> dropPosition = std::nullopt);
  void OnReward();                             // all else that comes of a harvest
  void OnEradication();                        // what is half grown still gives something
  void OnFlowerpotRemoved(Vec3 dropPosition);  // its yield, or else its seed

  std::optional<CommonOption> GetPlantItemOption() override;
  void SetMoistVal(float value) override;
  void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) override;
  void OnDead() override;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void OnGenerateBody() override;

 private:
  void Harvest();
  void UpdateNeedWaterEffectObj();

  int _lastRewardCount = 1;
  int _rewardDeleteHour = 48;  // of growth, that a harvest takes away
  bool _flowerpotRemovalHandled = false;
};

// A shoot: once it is grown, it is a bamboo.
class SmallBambooItem : public CropItem {
 protected:
  void OnRipe() override;
};

}  // namespace seaside
