/*
 * Declares a cell that shares ownership of one prize and draws it with a label and an image.
 */
#pragma once
#include "economy/WheelPrize.h"
#include "engine/scene/Component.h"

#include <memory>

namespace seaside {

class Image;
class Label;

// A field of the prize wheel.
class WheelPrizeCell : public Component {
 public:
  std::shared_ptr<WheelPrize> TWheelPrize() const { return _wheelPrize; }
  // Redraws at once. Later changes to the prize object need another call to show.
  void SetTWheelPrize(std::shared_ptr<WheelPrize> prize);

  void Describe(Fields& fields) override;

 private:
  std::shared_ptr<WheelPrize> _wheelPrize;
  Ref<Label> txt_title;
  Ref<Image> img_prize;
};

}  // namespace seaside
