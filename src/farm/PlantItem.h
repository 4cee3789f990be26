#pragma once
#include "engine/base/Numbers.h"
#include "farm/LandItem.h"
#include "farm/Yield.h"

#include <optional>

namespace seaside {

// Everything that grows. The children of the body's "sprite_list" are the stages, from young to grown.
class PlantItem : public LandItem {
 public:
  bool _isOwningByPlayer = false;

  // ---- Growth. Shares are from 0 to 1.
  float Ripe() const { return _ripe; }
  bool IsRipe() const { return _ripe >= 0.99f; }
  void SetRipe(float value);
  virtual void AddRipe(float hours);
  float MoistVal() const { return _moistVal; }
  virtual void SetMoistVal(float value) { _moistVal = Clamp01(value); }
  float NotMoistRatio() const { return _notMoistRatio; }      // the factor for the growth of a dry plant
  float NeedSpaceRadius() const { return _needSpaceRadius; }  // in units; plants within it slow the growth
  int ThisIndex() const { return _thisIndex; }                // the present stage

  // ---- Fertiliser: one a day, of whatever kind. Some is for a better harvest, some for faster growth.
  // Returns why it would be wasted on the plant, or null.
  const char* WhyNoFertiliser(bool isForGrowth) const;
  float NutritionRatio() const { return _nutritionRatio; }
  float RipeAddRatio() const { return _ripeAddRatio; }  // the factor for the growth, up to 2
  // Return false, with a message, if it would be wasted.
  bool AddNutritionRatio(float val);
  bool AddRipeAddRatio(float val);

  // Called before it goes with its pot. What the player has planted leaves its yield, or its seed if it is
  // young.
  void OnFlowerpotRemoved(Vec3 dropPosition);

  virtual std::optional<CommonOption> GetPlantItemOption() { return std::nullopt; }
  const std::vector<RipeRewardConfig>& Rewards() const { return _ripeRewardConfigList; }

  void UpdateSelfIsShowStatus() override;
  void OnPlayerPass() override { Sway(); }
  void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) override;
  void OnDead() override;

  void DescribeSave(SaveFields fields) override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  virtual bool HasStars() const { return false; }  // whether its harvest can be better or worse
  virtual bool StillGrows() const { return !IsRipe(); }
  virtual void OnRipe() {}  // called when the plant is ripe, and again with each later step
  virtual void OnGenerateBody();
  virtual void OnThisIndexUpdate() {}
  virtual void DropYield(Vec3) {}  // near that point
  float ShareOfGrowth(float hours) const { return hours / static_cast<float>(_ripeNeedHour); }
  Ref<Object> Stage() const;  // none if there is no body

  std::vector<RipeRewardConfig> _ripeRewardConfigList;

 private:
  void updateRipeSprite();
  bool TakeFertiliser(bool isForGrowth);
  void Sway();

  float _ripe = 0, _moistVal = 0, _notMoistRatio = 0.5f, _nutritionRatio = 0, _ripeAddRatio = 1;
  float _needSpaceRadius = 0.3f;
  int _ripeNeedHour = 72;
  int _lastAddFertTimeStamp = -10000000;
  std::vector<Ref<Object>> _ripe_obj_list;
  int _thisIndex = 0;
};

}  // namespace seaside
