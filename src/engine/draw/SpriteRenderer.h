#pragma once
#include <string>

#include "engine/draw/Drawable.h"
#include "engine/draw/Picture.h"

namespace seaside {

// Shows one picture.
class SpriteRenderer : public Drawable {
 public:
  const Picture* Sprite() const { return _picture; }
  void SetSprite(const Picture* picture) { _picture = picture; }
  void SetSprite(std::string_view id);

  Box Bounds() const override;
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;

 private:
  const Picture* _picture = nullptr;
  Vec2 _size;                     // when set, the picture fills this many units instead of its own size
  bool _isAdditive = false;       // light instead of paint
  bool _isUnlit = false;
};

}  // namespace seaside
