#pragma once
#include "engine/scene/Component.h"

namespace seaside {

class PawnController;

// The state of one character: who it is, and how it feels.
class PlayerState : public Component {
 public:
  Ref<PawnController> _controller;
  Ref<PawnController> Controller() const { return _controller; }

  void Describe(Fields& fields) override;
};

}  // namespace seaside
