#pragma once
#include "engine/base/Vector.h"
#include "ui/UIPanel.h"

namespace seaside {

// The hairdresser's offers.
class HairStylePanel : public UIPanel {
 public:
  Color ThisHairColor() const { return {}; }  // the one that is tried on
};

}  // namespace seaside
