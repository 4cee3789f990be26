#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// An arrow that flies, and then sticks in the ground until the player takes it.
class SII_Arrow : public Component {
 public:
  float AttackVal() const { return _attack_val; }
  int Damage() const;  // more for a fast one

  void Describe(Fields& fields) override;
  void OnFrame() override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;

 private:
  float _attack_val = 2;
  bool _hasOnGround = false;
};

}  // namespace seaside
