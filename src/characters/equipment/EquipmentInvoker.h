#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// Hears from the clips of a body when the held tool hits, and when no longer.
class EquipmentInvoker : public Component {
 public:
  void OnEnableToolAction() { SetToolAction(true); }
  void OnDisableToolAction() { SetToolAction(false); }

  void Describe(Fields& fields) override;

 private:
  void SetToolAction(bool hits);
};

}  // namespace seaside
