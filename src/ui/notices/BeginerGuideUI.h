#pragma once
#include "engine/scene/Component.h"
#include "engine/time/Sequence.h"

#include <string>
#include <vector>

namespace seaside {

class GButton;

// A bubble that explains a part of a panel to a new player. It stays until the player closes it.
class BeginnerGuideCell : public Component {
 public:
  void ReShow();

  void OnStart() override;
  void Describe(Fields& fields) override;

 private:
  void Close();

  Ref<GButton> btn_cancel;
  Sequence _hide_Tween;
};

// The guide bubbles of a panel. They appear once each time the story activates their trigger.
class BeginerGuideUI : public Component {
 public:
  void updateUI();  // the panel calls it each time it opens
  void Describe(Fields& fields) override;

 private:
  std::string _fateTriggerId;
  std::vector<Ref<BeginnerGuideCell>> _allBeginnerGuideCellList;
};

}  // namespace seaside
