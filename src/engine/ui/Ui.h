#pragma once
#include "engine/base/Service.h"
#include "engine/ui/Pointer.h"

#include <memory>
#include <vector>

namespace seaside {

class Painter;

// The interface: finds the widgets under the pointer, keeps the selection, and draws everything over the
// world.
class Ui : public Service<Ui> {
 public:
  Ui();
  ~Ui();

  // The components at this point of the screen that use the pointer, topmost first.
  std::vector<Ref<Object>> At(Vec2 pixel) const;
  bool PointsAtWorld() const;  // the pointer is in sight, and no part of the interface is under it

  // To which side a key or the pad has moved the selection in this frame, or would have.
  Vec2 Direction() const;
  void Move();  // to that side
  Ref<Object> Selected() const;
  void Select(Ref<Object> object);
  bool IsByKeys() const;               // false if the pointer was used after the keys
  Ref<Object> SelectedByKeys() const;  // none if it was
  // Where keys come in among a widget and its siblings: at the chosen row or tab, else at the widget.
  static Ref<Object> ChosenBeside(Object& widget);

  // Between screen pixels and the interface's world units.
  Vec2 ToScreen(Vec2 world) const;
  Vec2 FromScreen(Vec2 pixel) const;
  // The middle of a widget on the screen.
  Vec2 ScreenPoint(const Object& widget) const;

  // For the engine.
  void RunFrame();  // pointer and key events, before the frame hooks
  void Draw(Painter& painter);
  void Prepare();  // creates the pictures of panels that may open soon

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
