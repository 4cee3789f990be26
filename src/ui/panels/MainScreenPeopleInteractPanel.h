#pragma once
#include "ui/UIPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class FeatureSelection;
class PlayerState;

// What one can do with the person one has turned to.
class MainScreenPeopleInteractPanel : public UIPanel {
 public:
  std::vector<std::shared_ptr<FeatureSelection>> _set_featureSelections;
  Ref<PlayerState> _set_player;
};

}  // namespace seaside
