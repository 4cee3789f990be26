#pragma once
#include "farm/animals/AnimalPawn.h"

namespace seaside {

class FishingHook;
class SandPileItem;

enum class WildAnimalHateType { NONE, BE_ATTACKED, INITIVE };  // attacks never, after being hit, or on sight
std::vector<const char*> NamesOf(WildAnimalHateType);

// An animal that flees from people or attacks them. Killing or landing it gives its item.
class WildAnimalPawn : public AnimalPawn {
 public:
  bool _isInTank = false;  // in a tank it neither flees nor attacks

  void SetIsInTank(bool isInTank) { _isInTank = isInTank; }
  void SetColor(Color color);  // for the whole body
  bool IsInAlert() const { return _isInAlert; }
  void SetIsInAlert(bool isAlert);
  bool IsInHate() const { return _isInHate; }
  void SetIsInHate(bool isAngry);
  void StartHate();
  virtual void OnHit();

  bool IsInBite() const { return _isInBite; }
  void SetIsInBite(bool isHooked);
  bool OnFishingEnd();  // the fish was landed

  float Speed() const override;
  std::optional<CommonOption> GetAnimalOption() override;
  void OnDetectedNewObj(Ref<Object> obj, bool isAdd) override;
  void OnResponse(Ref<Object> other) override;
  void OnDead() override;
  void Describe(Fields& fields) override;
  void OnFrame() override;

 protected:
  void OnGenerateBody() override;
  virtual void onAlertStatusUpdate() { _alertAccTime = 0; }
  bool SeesDanger() const { return _beAutoAlert && !_dangerousObjs.empty(); }

 private:
  void Suffer(float damage, bool showsEffect);
  void StartBite(FishingHook& hook, Vec3 mouth);
  void LeaveItem();

  bool _isInAlert = false, _beAutoAlert = true;
  float _alertAccTime = 0, _alertMaintainTime = 0.5f, _alertSpeedRatio = 10;
  std::vector<Ref<Object>> _dangerousObjs;
  WildAnimalHateType _wildAnimalHateType = WildAnimalHateType::NONE;
  bool _isInHate = false;
  float _setHateTime = 5, _lastHateTime = 0;
  bool _canBeDirectGet = false;  // the player can pick it up
  Ref<FishingHook> _thisFishingHook;
  bool _isInBite = false, _caughtByFishing = false;
  Color _color;
};

// A fish. It only fears people in the water.
class FishPawn : public WildAnimalPawn {};

// A bird. It flies away from people.
class BirdPawn : public WildAnimalPawn {
 public:
  bool IsInFly() const { return _isInFly; }
  void SetIsInFly(bool flies);
  void Init() override;
  void Describe(Fields& fields) override;

 private:
  void onAlertStatusUpdate() override;

  bool _isInFly = false;
  Ref<Collider> _groundCollider;
  float _originGravityScale = 1;
};

// A crab or similar animal. It crawls on the sand and hides in sand piles.
class SeaAnimalPawn : public WildAnimalPawn {
 public:
  Ref<SandPileItem> TSandPileItem() const { return _thisSandPileItem; }
  void SetTSandPileItem(Ref<SandPileItem> pile);
  bool IsInSand() const { return static_cast<bool>(_thisSandPileItem); }

  bool BeAttacked(float attackVal, bool) override {
    return WildAnimalPawn::BeAttacked(attackVal, /*isSpecialAttack=*/false);
  }
  void OnDetectedNewObj(Ref<Object> obj, bool isAdd) override;
  void OnDead() override;
  void OnFrame() override;

 private:
  Ref<SandPileItem> _thisSandPileItem;
};

// The part of an animal's body that hurts.
class AttackObj : public Component {
 public:
  int AttackVal() const { return _attackVal; }
  void Describe(Fields& fields) override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;

 private:
  int _attackVal = 1;
};

}  // namespace seaside
