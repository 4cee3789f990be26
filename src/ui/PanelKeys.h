#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Object.h"

namespace seaside {

class UIPanel;

// Where the keys are on a panel. They stay on what the player has framed or clicked, also while a question
// lies over the panel. When that thing has gone, as a played card has, they go on to the next one there. When
// a press on it would now undo the last one, as on a slot that was filled, they lead on: to the next such
// thing, the main button or the way out. Else they begin anew: at the panel's first thing or, if a press
// could cost something, nowhere.
class PanelKeys {
 public:
  void MoveTo(const Ref<Object>& thing);
  Ref<Object> Framed() const { return _framed; }
  void Keep(const UIPanel& panel);  // called in each frame in which the panel has the keys

 private:
  Ref<Object> Place(const UIPanel& panel) const;
  Ref<Object> Next(const UIPanel& panel) const;
  static Ref<Object> Begin(const UIPanel& panel);

  Ref<Object> _framed, _list;
  Vec2 _at;
  bool _undid = false;  // already when the keys came there
};

}  // namespace seaside
