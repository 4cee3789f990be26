#pragma once
#include "ui/widgets/GToggle.h"

namespace seaside {

// A guide, and the function that shows it.
struct GuideCell {
  std::string guide_id;
  Ref<Object> root;
};

// One guide in a list. It slides out while it is selected.
class GuideChoiceCell : public GToggle {
 public:
  const std::string& GuideId() const { return _guideId; }
  void beSelect(bool select) override;
  void Describe(Fields& fields) override;

 private:
  std::string _guideId;
  Ref<Image> _body;
  Sequence _tween;
  Color col_unselect, col_select;
};

}  // namespace seaside
