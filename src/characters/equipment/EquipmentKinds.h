#pragma once
#include "characters/equipment/PeopleEquipment.h"

namespace seaside {

// Equipment that changes its wearer for as long as it is really worn.
class EffectiveEquipment : public PeopleEquipment {
 public:
  void OnEquip(Ref<Object> bone_root, std::shared_ptr<BegItem> begItem, bool rareEquip) override;
  void OnUnEquip() override;

 protected:
  // `sign` is 1 when it is put on and -1 when it is taken off.
  virtual void Change(PlayerState& wearer, int sign) = 0;
};

class ChangeMeiliEquipment : public EffectiveEquipment {
 public:
  int _changeMeili = 0;  // charm
  void Describe(Fields& fields) override;

 protected:
  void Change(PlayerState& wearer, int sign) override;
};

class Equipment_ChangeSpeed : public EffectiveEquipment {
 public:
  float _changeSpeedRatio = 0;  // swimming
  void Describe(Fields& fields) override;

 protected:
  void Change(PlayerState& wearer, int sign) override;
};

// The share of every attack that it keeps off
class Equipment_FalinGrown : public EffectiveEquipment {
 public:
  explicit Equipment_FalinGrown(float ratio = 0.3f) : _changeBeAttackRatio(ratio) {}
  float _changeBeAttackRatio;
  void Describe(Fields& fields) override;

 protected:
  void Change(PlayerState& wearer, int sign) override;
};

class Equipment_WorksiteHelmet : public Equipment_FalinGrown {
 public:
  Equipment_WorksiteHelmet() : Equipment_FalinGrown(0.2f) {}
};

class Equipment_kang : public Equipment_FalinGrown {
 public:
  int _changeMeili = 0;
  void Describe(Fields& fields) override;

 protected:
  void Change(PlayerState& wearer, int sign) override;
};

class Equipment_WorksiteGloves : public EffectiveEquipment {
 public:
  float _toolPropertyCostRatio = 0.8f;  // what tools still cost
  void Describe(Fields& fields) override;

 protected:
  void Change(PlayerState& wearer, int sign) override;
};

// Swimming becomes faster, for the player only.
class Flipper : public PeopleEquipment {
 public:
  float _addWaterSpeedRatio = 0.3f;
  void OnEquip(Ref<Object> bone_root, std::shared_ptr<BegItem> begItem, bool rareEquip) override;
  void OnUnEquip() override;
  void Describe(Fields& fields) override;
};

// Breath lasts longer and attacks under water hurt less, for the player only.
class Wetsuit : public PeopleEquipment {
 public:
  float _deleteOxgenUseRatio = 0.3f, _deleteBeAttackInWaterRatio = 0.3f;
  void OnEquip(Ref<Object> bone_root, std::shared_ptr<BegItem> begItem, bool rareEquip) override;
  void OnUnEquip() override;
  void Describe(Fields& fields) override;

 private:
  void Change(float sign) const;
};

// The monk's eloquence, at the beginning of every negotiation.
class YixiHat : public PeopleEquipment {
 public:
  void OnEquip(Ref<Object> bone_root, std::shared_ptr<BegItem> begItem, bool rareEquip) override;
  void OnUnEquip() override;
};

// Motorbikes become faster.
class Helmat_jiche : public PeopleEquipment {
 public:
  float _addMaxSpeedRatio = 0;
  void OnEquip(Ref<Object> bone_root, std::shared_ptr<BegItem> begItem, bool rareEquip) override;
  void OnUnEquip() override;
  void Describe(Fields& fields) override;
};

class Necklace_BlueCoral : public EffectiveEquipment {  // more energy
 protected:
  void Change(PlayerState& wearer, int sign) override;
};
class Necklace_PurpleCoral : public EffectiveEquipment {  // more health
 protected:
  void Change(PlayerState& wearer, int sign) override;
};
class Necklace_RedCoral : public EffectiveEquipment {  // health returns faster
 protected:
  void Change(PlayerState& wearer, int sign) override;
};
class Necklace_YellowCoral : public EffectiveEquipment {  // energy returns faster
 protected:
  void Change(PlayerState& wearer, int sign) override;
};

}  // namespace seaside
