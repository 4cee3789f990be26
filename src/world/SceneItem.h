#pragma once
#include "core/GSceneBehaviour.h"

namespace seaside {

// An object of the world that one can do something with.
class SceneItem : public GSceneBehaviour {
 public:
  inline static int SCENEITEM_UUID = 0;  // the newest id given to one

  virtual void Init() {}
};

}  // namespace seaside
