#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

class GButton;
class Rect;

// A row of colours. An arrow points to the selected one.
class ColorSelectListCell : public Component {
 public:
  int ThisIndex() const { return _thisIndex; }
  void SetThisIndex(int index);

  void OnStart() override;
  void Describe(Fields& fields) override;

 private:
  std::vector<Ref<GButton>> _allColorBtns;
  Ref<Rect> _rect_arrow;
  int _thisIndex = 0;
};

}  // namespace seaside
