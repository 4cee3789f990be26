#pragma once
#include "player/tools/HI_Tool.h"

#include <string_view>

namespace seaside {

class SceneResponseItem;
class Animator;
class AudioSource;

// A power drill. It runs while the action button is held, and hits everything in its reach again and again.
// Its energy is the durability of its item.
class HI_DianZuan : public HI_Tool {
 public:
  static constexpr const char* DrillHitIntervalKey = "drill_hit_interval";
  static constexpr const char* DrillEnergyCostKey = "drill_energy_cost";

  bool HasEnergy() const;
  bool IsEnergyUnlimited() const;
  bool NeedCharge() const;
  float GetChargeCost(float moneyPerEnergy) const;
  void RechargeFully();

  float GetConfigFloat(std::string_view key, float other) const;  // reads a property of the drill's item
  float ConfiguredHitInterval() const;                            // in seconds
  int ConfiguredEnergyCost() const;                               // for each hit

  void OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void OnHitItem() override {}

  void Describe(Fields& fields) override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  struct Target {
    Ref<SceneResponseItem> item;
    Vec2 point;
  };
  bool UsesEnergy() const;
  bool IsActionHeld() const;
  void SetWorkState(bool shouldWork);
  void Work();
  std::vector<Target> TargetsInReach() const;

  float _hitInterval = 0.08f, _noEnergyMsgCooldown = 0.5f;
  Ref<Animator> _workAnimator;
  Ref<AudioSource> _workAudio;
  Ref<Collider> _damageDetector;
  Ref<Object> _contactParticleObj;  // the sparks
  double _nextHitTime = 0, _lastNoEnergyMsgTime = -10;
  bool _isWorking = false, _wasActionHeld = false, _preAutoNormalSpeedUp = true;
};

}  // namespace seaside
