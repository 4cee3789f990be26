#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// Receives the events of a body's animation clips: when the held tool begins to hit, and when it stops.
class EquipmentInvoker : public Component {
 public:
  void OnEnableToolAction() { SetToolAction(true); }
  void OnDisableToolAction() { SetToolAction(false); }

  void Describe(Fields& fields) override;

 private:
  void SetToolAction(bool hits);
};

}  // namespace seaside
