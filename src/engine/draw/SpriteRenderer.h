#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Picture.h"

#include <string>

namespace seaside {

// Shows one picture.
class SpriteRenderer : public Drawable {
 public:
  const Picture* Sprite() const { return _picture; }
  void SetSprite(const Picture* picture) { _picture = picture; }
  void SetSprite(std::string_view id);
  void SetSize(Vec2 units) { _size = units; }  // (0, 0) is the picture's own size

  Box Bounds() const override;
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;

 private:
  Box Local() const;  // in picture pixels, relative to the object's origin

  const Picture* _picture = nullptr;
  Vec2 _size;             // if set, the picture is scaled to this size in units
  bool _isTiled = false;  // repeats the picture to fill the size, instead of stretching it
  bool _isFlippedX = false, _isFlippedY = false;
  bool _isAdditive = false;  // adds light instead of covering
  bool _isUnlit = false;
};

}  // namespace seaside
