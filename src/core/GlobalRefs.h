#pragma once
#include "engine/scene/Object.h"

namespace seaside {

class Camera;

// A few fixed things of the scene, looked up when first needed and again when they are gone.
class GlobalRefs {
 public:
  static constexpr int USE_ITEM_INDEX = -100;

  static Ref<Object> GameStone();
  static Ref<Object> PanelCanvas();  // all panels stand below it
  static Ref<Camera> SceneCam();
  static Ref<Object> ResourcePool();

 private:
  inline static Ref<Object> gameStone, panelCanvas;
  inline static Ref<Camera> sceneCam;
  inline static Ref<Object> resourcePool;
};

}  // namespace seaside
