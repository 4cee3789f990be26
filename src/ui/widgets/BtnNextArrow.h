#pragma once
#include "ui/widgets/GButton.h"

namespace seaside {

// An arrow that bobs up and down until it is clicked.
class BtnNextArrow : public GButton {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  Vec2 _rest;  // its position at rest
  Sequence _bob;
};

}  // namespace seaside
