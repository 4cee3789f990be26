#pragma once
#include "engine/scene/Object.h"

namespace seaside {

class Camera;

// Finds a few fixed objects of the scene. They are looked up on first use, and again after they were
// destroyed.
class GlobalRefs {
 public:
  static constexpr int USE_ITEM_INDEX = -100;

  static Ref<Object> GameStone();
  static Ref<Object> PanelCanvas();  // the parent of all panels
  static Ref<Camera> SceneCam();
  static Ref<Object> ResourcePool();

 private:
  inline static Ref<Object> gameStone, panelCanvas;
  inline static Ref<Camera> sceneCam;
  inline static Ref<Object> resourcePool;
};

}  // namespace seaside
