#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <vector>

namespace seaside {

class Image;
struct Picture;

enum class CursorType { ARROW, DIALOG, HAND };
std::vector<const char*> NamesOf(CursorType);

// The pointer's look. It is drawn over everything else, in place of the system's; a finger needs none.
class CursorManager : public SingletonManager<CursorManager> {
 public:
  CursorType TCursorType() const { return _cursorType; }
  void SetTCursorType(CursorType type);

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnLateFrame() override;

 private:
  std::vector<const Picture*> _cursorTex_Arr;  // by type, as the next
  std::vector<Vec2> _cursorHotSpot_Arr;        // where it points, in its pixels from the upper left
  Ref<Image> _image;
  CursorType _cursorType = CursorType::ARROW;
  bool _useCursor = true;
  Vec2 _at;
};

}  // namespace seaside
