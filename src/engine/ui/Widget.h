#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/ui/Rect.h"

namespace seaside {

class Painter;

inline constexpr Color kInk{0.361f, 0.271f, 0.216f, 1};  // texts on paper

// The base of everything that is drawn in its object's Rect (which it adds if necessary). Parents are drawn
// before their children, and siblings in their order.
class Widget : public Component {
 public:
  Color Tint() const { return _tint; }
  void SetTint(Color tint) { _tint = tint; }
  bool TakesPointer() const { return _takesPointer; }
  void SetTakesPointer(bool takes) { _takesPointer = takes; }
  Rect& GetRect() const;

  // `tint` is the widget's own times the alpha of the groups above.
  virtual void Draw(Painter& painter, const Box& box, const Affine& place, Color tint) = 0;
  // Texts are on other texture pages than pictures, so they are drawn together, unless something covers them.
  virtual bool IsText() const { return false; }
  // The preferred size for the layout around it; (0, 0) means none.
  virtual Vec2 PreferredSize() const { return {}; }

  void Describe(Fields& fields) override;
  void OnWake() override;

 private:
  Color _tint;
  bool _takesPointer = true;
};

}  // namespace seaside
