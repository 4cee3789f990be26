#pragma once
#include "engine/ui/Widget.h"

#include <memory>

namespace seaside {

class Target;

// Shows what a camera draws into a target, such as a portrait; nothing while it has none. Thumbnails and
// other pictures that come up at run time get an id with Pictures::SetFile and are shown by Image.
class PageImage : public Widget {
 public:
  void SetTarget(std::shared_ptr<Target> target) { _target = std::move(target); }
  void Draw(Painter& painter, const Box& box, const Affine& place, Color tint) override;

 private:
  std::shared_ptr<Target> _target;
};

}  // namespace seaside
