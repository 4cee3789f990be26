#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

class Rect;

// A window that appears beside the widget that it describes.
class UIFloatWindow : public Component {
 public:
  void updatePos(Vec2 anchorPos);
  // Whether the window lies in the safe area, and which edges it exceeds.
  bool CheckItemInSafeArea(Ref<Rect> windowitem, bool& exceedRight, bool& exceedLeft, bool& exceedUp,
                           bool& exceedDown) const;

  void Describe(Fields& fields) override;

 private:
  Ref<Rect> _safe_rect;
};

}  // namespace seaside
