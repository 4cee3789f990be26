#pragma once
#include "ui/UIPanel.h"

namespace seaside {

// Nothing uses it.
class GuidePanel : public UIPanel {};

}  // namespace seaside
