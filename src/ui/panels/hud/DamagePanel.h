#pragma once
#include "ui/UIPanel.h"

namespace seaside {

class Animator;

// The red flash when the player is hurt.
class DamagePanel : public UIPanel {
 public:
  void PlayBloodEffect();
  void Describe(Fields& fields) override;

 private:
  Ref<Animator> _animator;
};

}  // namespace seaside
