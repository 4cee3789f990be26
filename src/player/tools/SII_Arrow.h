#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// A flying arrow. It is a CoinItem like all things that lie about, but can be picked up only where it has
// stuck in the ground.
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
