#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <vector>

namespace seaside {

class Image;
struct Picture;

enum class CursorType { ARROW, DIALOG, HAND };
std::vector<const char*> NamesOf(CursorType);

// Draws the mouse pointer over everything else. The system's pointer is hidden, and a finger has none.
class CursorManager : public SingletonManager<CursorManager> {
 public:
  CursorType TCursorType() const { return _cursorType; }
  void SetTCursorType(CursorType type);

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnLateFrame() override;

 private:
  void SteerByPad();

  std::vector<const Picture*> _cursorTex_Arr;  // the index is the pointer's type
  // The point of the picture that clicks, in pixels from the upper left corner.
  std::vector<Vec2> _cursorHotSpot_Arr;
  Ref<Image> _image;
  CursorType _cursorType = CursorType::ARROW;
  bool _useCursor = true;
  bool _isPadPressed = false, _wasAway = true;
  Vec2 _at;
};

}  // namespace seaside
