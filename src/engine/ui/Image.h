#pragma once
#include "engine/ui/Widget.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

struct Picture;

// From which side a picture is filled; Clockwise starts at the top.
enum class FillFrom : uint8_t { Left, Right, Bottom, Top, Clockwise };
std::vector<const char*> NamesOf(FillFrom);

// A picture stretched over the rectangle, its border unstretched; without one, plain white to be tinted.
class Image : public Widget {
 public:
  const std::string& Sprite() const { return _sprite; }
  void SetSprite(std::string_view id);
  // The part that is shown, 0 to 1. A picture with a border keeps its round ends and gets shorter instead.
  float FillAmount() const { return _fillAmount; }
  void SetFillAmount(float amount) { _fillAmount = amount; }

  void Draw(Painter& painter, const Box& box, const Affine& place, Color tint) override;
  void Describe(Fields& fields) override;

 private:
  std::string _sprite;
  const Picture* _picture = nullptr;  // looked up when first drawn
  float _fillAmount = 1;
  FillFrom _fillFrom = FillFrom::Left;
  bool _keepsAspect = false;
};

}  // namespace seaside
