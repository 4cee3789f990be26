#include "player/input/CursorManager.h"

#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"
#include "ui/widgets/KeyCap.h"

#include <utility>

namespace seaside {

REGISTER_COMPONENT(CursorManager);

std::vector<const char*> NamesOf(CursorType) { return {"ARROW", "DIALOG", "HAND"}; }

void CursorManager::OnWake() {
  SingletonManager::OnWake();
  if (instance.Get() != this || !_image) return;
  _image->Host().SetActive(false);  // until it moves
  Screen::instance().ShowCursor(!_useCursor);
  SetTCursorType(CursorType::ARROW);
}

void CursorManager::SetTCursorType(CursorType type) {
  _cursorType = type;
  const auto index = static_cast<size_t>(type);
  if (!_useCursor || !_image || index >= _cursorTex_Arr.size() || index >= _cursorHotSpot_Arr.size()) return;
  const Picture* picture = _cursorTex_Arr[index];
  const Vec2 spot = _cursorHotSpot_Arr[index];
  _image->SetSprite(picture);
  _image->GetRect().SetSize(picture->size);
  _image->GetRect().SetPivot({spot.x / picture->size.x, 1 - spot.y / picture->size.y});
}

void CursorManager::OnLateFrame() {
  if (!_useCursor || !_image) return;
  const Input& input = Input::instance();
  const Vec2 before = std::exchange(_at, input.Pointer());
  if (input.Touches() > 0) KeyCap::SetAreShown(false);
  if (input.Touches() > 0 || input.IsPointerAway())
    _image->Host().SetActive(false);
  else if (_at != before)
    _image->Host().SetActive(true);
  _image->Host().SetPosition(Ui::instance().FromScreen(_at));
}

void CursorManager::Describe(Fields& fields) {
  FIELDS(_cursorTex_Arr, _cursorHotSpot_Arr, _image, _useCursor);
  fields("TCursorType", _cursorType);
}

}  // namespace seaside
