#pragma once
#include "engine/draw/Drawable.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class Camera;
class Target;

// A pane that reflects some layers. A second camera moves with the main one, with an offset, and the pane
// shows its picture. An inactive mirror costs nothing.
class Mirror2DController : public Drawable {
 public:
  static Vec2 TextureSize(Vec2 screen, int downscale);

  Box Bounds() const override;
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLateFrame() override { SyncCameraPose(); }

  static constexpr int kOrder = 60;  // runs after the main camera has moved

 private:
  void EnsureSetup();
  void SyncCameraPose();

  Vec2 _size{1, 1};  // the pane's size; the object is its middle
  std::vector<std::string> reflectionLayer;
  Vec2 worldOffset;
  float reflectionOpacity = 0.5f;
  Color reflectionTint;
  Vec2 screenUVScale{1, 1}, screenUVOffset;
  bool useExternalCamera = false;
  Ref<Camera> externalCamera;
  int downscale = 2;

  // Set up in the first frame in which the mirror stays active, because each save activates all places for a
  // moment.
  bool _needsSetup = false;
  Ref<Camera> _mirrorCam;
  std::shared_ptr<Target> _rt;
};

// For the camera on the same object, everything in the given light looks as in full daylight.
class PreCamera : public Component {
 public:
  void Describe(Fields& fields) override;
  void OnWake() override;

 private:
  Ref<SceneLight> _spriteMat;
  Color _lightcol;  // the light's colour for all other cameras
};

}  // namespace seaside
