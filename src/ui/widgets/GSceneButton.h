#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

struct LandmarkConfig;

// A button on a thing in the world. The MouseInputManager tells it when the pointer is over it.
class GSceneButton : public Component {
 public:
  Event<> onClick, onEnter, onExit;

  virtual void Init();  // removes the listeners; the place calls it
};

// A place in the town that shows its name, for players who can't read the Chinese signs.
class GSceneLocalInfoButton : public GSceneButton {
 public:
  const LandmarkConfig* Landmark() const;
  void Init() override;
  void Describe(Fields& fields) override;

 private:
  std::string _mapTagId;  // an id of the landmark table
};

}  // namespace seaside
