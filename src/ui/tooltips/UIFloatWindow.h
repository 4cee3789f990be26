#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

class Rect;

// A window that appears beside what it tells about.
class UIFloatWindow : public Component {
 public:
  void updatePos(Vec2 anchorPos);
  // Whether the item lies in the safe area, and beyond which of its sides it does not.
  bool CheckItemInSafeArea(Ref<Rect> windowitem, bool& exceedRight, bool& exceedLeft, bool& exceedUp,
                           bool& exceedDown) const;

  void Describe(Fields& fields) override;

 private:
  Ref<Rect> _safe_rect;
};

}  // namespace seaside
