#pragma once
#include "engine/ui/Widget.h"

#include <memory>
#include <string_view>

namespace seaside {

class Target;

// Shows what a camera draws into a target, or a PNG such as the thumbnail of a save; nothing before it has
// either.
class PageImage : public Widget {
 public:
  void SetTarget(std::shared_ptr<Target> target);
  // False, and no picture, when these bytes are none.
  bool SetPng(std::string_view bytes);
  void Clear();

  void Draw(Painter& painter, const Box& box, const Affine& place, Color tint) override;
  void OnDestroy() override { Clear(); }

 private:
  std::shared_ptr<Target> _target;
  int _page = -1;  // of its own, for a PNG
};

}  // namespace seaside
