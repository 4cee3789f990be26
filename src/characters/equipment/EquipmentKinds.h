#pragma once
#include "characters/equipment/PeopleEquipment.h"

namespace seaside {

// Equipment with an effect on its wearer. It has none on bodies that only show clothes.
class EffectiveEquipment : public PeopleEquipment {
 public:
  void OnEquip(Ref<Object> bone_root, std::shared_ptr<BegItem> begItem, bool rareEquip) override;
  void OnUnEquip() override;

 protected:
  // `sign` is 1 when the piece is put on, and -1 when it is taken off.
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
  float _changeSpeedRatio = 0;  // for swimming
  void Describe(Fields& fields) override;

 protected:
  void Change(PlayerState& wearer, int sign) override;
};

// Reduces the damage of attacks by this share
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
  float _toolPropertyCostRatio = 0.8f;  // the factor for the energy that tools use
  void Describe(Fields& fields) override;

 protected:
  void Change(PlayerState& wearer, int sign) override;
};

// Diving gear and the monk's hat help only the player, since nobody else dives or begins a negotiation.

// Makes the player swim faster.
class Flipper : public EffectiveEquipment {
 public:
  float _addWaterSpeedRatio = 0.3f;
  void Describe(Fields& fields) override;

 protected:
  void Change(PlayerState& wearer, int sign) override;
};

// Makes the player's breath last longer, and reduces the damage under water.
class Wetsuit : public EffectiveEquipment {
 public:
  float _deleteOxgenUseRatio = 0.3f, _deleteBeAttackInWaterRatio = 0.3f;
  void Describe(Fields& fields) override;

 protected:
  void Change(PlayerState& wearer, int sign) override;
};

// Gives the monk's eloquence at the beginning of each negotiation.
class YixiHat : public EffectiveEquipment {
 protected:
  void Change(PlayerState& wearer, int sign) override;
};

// Makes motorbikes faster.
class Helmat_jiche : public EffectiveEquipment {
 public:
  float _addMaxSpeedRatio = 0;
  void Describe(Fields& fields) override;

 protected:
  void Change(PlayerState& wearer, int sign) override;
};

class Necklace_BlueCoral : public EffectiveEquipment {  // more energy
 protected:
  void Change(PlayerState& wearer, int sign) override;
};
class Necklace_PurpleCoral : public EffectiveEquipment {  // more health
 protected:
  void Change(PlayerState& wearer, int sign) override;
};
class Necklace_RedCoral : public EffectiveEquipment {  // faster recovery of health
 protected:
  void Change(PlayerState& wearer, int sign) override;
};
class Necklace_YellowCoral : public EffectiveEquipment {  // faster recovery of energy
 protected:
  void Change(PlayerState& wearer, int sign) override;
};

}  // namespace seaside
