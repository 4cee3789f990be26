/*
 * An empty panel that adds only its own type to UIPanel.
 */
#pragma once
#include "ui/UIPanel.h"

namespace seaside {

class GuidePanel : public UIPanel {};

}  // namespace seaside
