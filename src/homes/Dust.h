#pragma once
#include "player/tools/ItemGuideManager.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class HI_CleanTool;

// Dust in a house, which saves it. A broom or a cleaning robot removes it.
class Dust : public SceneResponseItem, public ItemGuideInterface {
 public:
  bool _hasBeenGotItem = false;  // a robot has already collected its item

  float Blood() const { return _blood; }  // how much of it is left
  void SetBlood(float blood);
  void BeDamage(float change, bool isByMachine);
  std::string ResId() const;
  bool EnableArchive() const override;

  // The label above it
  bool IsEnable() override { return true; }
  std::string GetGuideName() override { return "扫把打扫"; }
  std::string GetKeyName() override;
  bool GetHasBegin() override { return _blood < 0.99f; }
  float GetProcess() override { return _blood; }
  Ref<Object> GetItemObject() override { return Host(); }
  const Picture* GetSprite() override;
  std::string GetReleventItemId() override { return "sao_ba"; }

  void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) override;
  void Describe(Fields& fields) override;

 protected:
  virtual void OnDead() {}
  virtual float SweptBy(const HI_CleanTool& broom) const;  // how much one stroke removes

  bool _lastBeDamageByMachine = false;

 private:
  float _blood = 1;
};

// Droppings. Sweeping them up gives the item with the template's id.
class AnimalDischarge : public Dust {
 protected:
  void OnDead() override;
  float SweptBy(const HI_CleanTool&) const override { return Blood(); }
};

}  // namespace seaside
