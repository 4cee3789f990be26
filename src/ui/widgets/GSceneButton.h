#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

struct LandmarkConfig;

// A button on a thing in the world. The mouse input manager tells it where the pointer is.
class GSceneButton : public Component {
 public:
  Event<> onClick, onEnter, onExit;

  virtual void Init();  // forgets its listeners; its place calls this
};

// A place in the town that tells its name to those who can't read the signs.
class GSceneLocalInfoButton : public GSceneButton {
 public:
  const LandmarkConfig* Landmark() const;
  void Init() override;
  void Describe(Fields& fields) override;

 private:
  std::string _mapTagId;  // of the landmark table
};

}  // namespace seaside
