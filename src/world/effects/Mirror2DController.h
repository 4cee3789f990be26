#pragma once
#include "engine/draw/Drawable.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class Camera;
class Target;

// A pane that reflects some layers: a second camera goes along with the main one, a little to the side, and
// the pane shows what that sees there. It costs nothing while it is inactive.
class Mirror2DController : public Drawable {
 public:
  static Vec2 TextureSize(Vec2 screen, int downscale);

  Box Bounds() const override;
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLateFrame() override { SyncCameraPose(); }

  static constexpr int kOrder = 60;  // after the main camera has moved

 private:
  void EnsureSetup();
  void SyncCameraPose();

  Vec2 _size{1, 1};  // of the pane, around its object
  std::vector<std::string> reflectionLayer;
  Vec2 worldOffset;
  float reflectionOpacity = 0.5f;
  Color reflectionTint;
  Vec2 screenUVScale{1, 1}, screenUVOffset;
  bool useExternalCamera = false;
  Ref<Camera> externalCamera;
  int downscale = 2;

  bool _needsSetup = false;  // not at once: each save shows all places for a moment
  Ref<Camera> _mirrorCam;
  std::shared_ptr<Target> _rt;
};

// The camera on its object sees what stands in that light as in full daylight.
class PreCamera : public Component {
 public:
  void Describe(Fields& fields) override;
  void OnWake() override;

 private:
  Ref<SceneLight> _spriteMat;
  Color _lightcol;  // for all other cameras
};

}  // namespace seaside
