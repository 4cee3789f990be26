#pragma once
#include "engine/scene/Component.h"
#include "engine/time/Sequence.h"

#include <string>
#include <vector>

namespace seaside {

class GButton;

// A bubble that explains a part of a panel to a newcomer, until it is closed.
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

// The bubbles of a panel. They come once each time the story switches their trigger on.
class BeginerGuideUI : public Component {
 public:
  void updateUI();  // for the panel, whenever it opens
  void Describe(Fields& fields) override;

 private:
  std::string _fateTriggerId;
  std::vector<Ref<BeginnerGuideCell>> _allBeginnerGuideCellList;
};

}  // namespace seaside
