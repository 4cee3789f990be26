#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <filesystem>
#include <functional>
#include <limits>
#include <memory>

namespace seaside {

class Camera;
class Target;

// The camera that follows the player. It keeps its height until that is far from where it should be, and its
// view to what the place allows.
class NCamera : public SingletonManager<NCamera> {
 public:
  Ref<Object> _pawn;          // whom it follows
  Vec3 _setRelativePos;       // from there
  float _targetOrthSize = 3;  // half the height that it is to show
  Vec2 _moveXRange{std::numeric_limits<float>::lowest(), std::numeric_limits<float>::max()};
  float shakeRange = 1;

  void ForceCamMoveToTarget();  // at once
  void OnChangeScene();         // notes where it starts from in this place
  Vec3 StartPos() const { return _startPos; }
  float StartOrthSize() const { return _startOrthSize; }

  // Takes a picture of its view at the end of this frame. `done` is called in a later one, when the file is
  // written or could not be.
  void Capture(int width, int height, const std::filesystem::path& file, std::function<void()> done);

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnFixedStep() override;

 private:
  void UpdatePosition(float seconds);
  void AskPlace();

  Ref<Camera> _camera;
  float _speed = 1;  // the share of its way that it goes in a second
  Vec3 _startPos;
  float _startOrthSize = 0;
  float _maxYDleta = 2;      // how far from its height it may be
  float _thisMaxYDelta = 0;  // grows back to that once it has caught up
  bool _isBeyondMaxYDelta = true;
  std::shared_ptr<Target> _capture;  // kept for the next time
};

}  // namespace seaside
