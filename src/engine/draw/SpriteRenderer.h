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
  Box Local() const;  // in picture pixels, around the object's origin

  const Picture* _picture = nullptr;
  Vec2 _size;             // when set, the picture fills this many units instead of its own size
  bool _isTiled = false;  // it fills them by repeating instead of stretching
  bool _isFlippedX = false, _isFlippedY = false;
  bool _isAdditive = false;  // light instead of paint
  bool _isUnlit = false;
};

}  // namespace seaside
