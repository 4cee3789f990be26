#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// A flying arrow. It sticks in the ground, where it is a CoinItem like all things that lie about.
class SII_Arrow : public Component {
 public:
  float AttackVal() const { return _attack_val; }
  void SetAttackVal(float value) { _attack_val = value; }
  int Damage() const;  // a faster arrow causes more

  void Describe(Fields& fields) override;
  void OnFrame() override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;

 private:
  bool HasLanded() const;

  float _attack_val = 2;
};

}  // namespace seaside
