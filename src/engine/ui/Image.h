#pragma once
#include "engine/draw/Picture.h"
#include "engine/ui/Widget.h"

#include <string_view>

namespace seaside {

// A picture stretched over the rectangle, its border unstretched; without one, plain white to be tinted.
class Image : public Widget {
 public:
  const Picture* Sprite() const { return _picture; }
  void SetSprite(const Picture* picture) { _picture = picture; }
  void SetSprite(std::string_view id);
  // The part that is shown, 0 to 1, from the left. A picture with a border keeps its round ends and gets
  // shorter instead.
  float FillAmount() const { return _fillAmount; }
  void SetFillAmount(float amount) { _fillAmount = amount; }

  void Draw(Painter& painter, const Box& box, const Affine& place, Color tint) override;
  void Describe(Fields& fields) override;

 private:
  const Picture* _picture = nullptr;
  float _fillAmount = 1;
  bool _keepsAspect = false;
};

}  // namespace seaside
