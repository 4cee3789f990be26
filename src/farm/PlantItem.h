#pragma once
#include "engine/base/Numbers.h"
#include "farm/LandItem.h"
#include "farm/Yield.h"

#include <optional>

namespace seaside {

// Whatever grows. The children of its body's "sprite_list" are its stages, from young to grown.
class PlantItem : public LandItem {
 public:
  bool _isOwningByPlayer = false;

  // ---- Growing. All of these are 0 to 1.
  float Ripe() const { return _ripe; }
  void SetRipe(float value);
  virtual void AddRipe(float hours);
  float MoistVal() const { return _moistVal; }
  virtual void SetMoistVal(float value) { _moistVal = Clamp01(value); }
  float NotMoistRatio() const { return _notMoistRatio; }      // of its speed, while it is dry
  float NeedSpaceRadius() const { return _needSpaceRadius; }  // units; nearer plants crowd it
  int ThisIndex() const { return _thisIndex; }                // the stage that is shown

  // ---- Fertiliser: one of either kind a day. False, and a message, when it comes too soon.
  float NutritionRatio() const { return _nutritionRatio; }
  bool AddNutritionRatio(float val);
  float RipeAddRatio() const { return _ripeAddRatio; }  // its speed, up to 2
  bool AddRipeAddRatio(float val);

  virtual std::optional<CommonOption> GetPlantItemOption() { return std::nullopt; }
  const std::vector<RipeRewardConfig>& Rewards() const { return _ripeRewardConfigList; }

  void UpdateSelfIsShowStatus() override;
  void OnPlayerPass() override { Sway(); }
  void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) override;
  void OnDead() override;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  virtual void OnRipe() {}  // and again with each step after that
  virtual void OnGenerateBody();
  virtual void OnThisIndexUpdate() {}
  float ShareOfGrowth(float hours) const { return hours / static_cast<float>(_ripeNeedHour); }
  Ref<Object> Stage() const;  // none without a body

  std::vector<RipeRewardConfig> _ripeRewardConfigList;

 private:
  void updateRipeSprite();
  bool TakeFertiliser();
  void Sway();

  float _ripe = 0, _moistVal = 0, _notMoistRatio = 0.5f, _nutritionRatio = 0, _ripeAddRatio = 1;
  float _needSpaceRadius = 0.3f;
  int _ripeNeedHour = 72;
  int _lastAddFertTimeStamp = -10000000;
  std::vector<Ref<Object>> _ripe_obj_list;
  int _thisIndex = 0;
};

}  // namespace seaside
