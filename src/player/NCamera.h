#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <filesystem>
#include <functional>
#include <limits>
#include <memory>

namespace seaside {

class Camera;
class SpriteRenderer;
class Target;

// The camera that follows the player. It keeps its height until that is far from where it should be, and its
// view to what the place allows.
class NCamera : public SingletonManager<NCamera> {
 public:
  static constexpr int kOrder = 50;  // after those whom it follows

  Ref<Object> _pawn;          // whom it follows
  Vec3 _setRelativePos;       // from there
  float _targetOrthSize = 3;  // half the height that it is to show
  Vec2 _moveXRange{std::numeric_limits<float>::lowest(), std::numeric_limits<float>::max()};

  // A place may rise and fall, like a ship. Not while things are placed.
  float shakeRange = 0, shakeSpeed = 1;
  bool _removeShake = false;

  void ForceCamMoveToTarget();  // at once
  void OnChangeScene();         // notes where it starts from in this place
  void ComputeRelativePos();    // keeps the distance that it has now
  void ChangeCulling(bool val);
  Vec3 StartPos() const { return _startPos; }
  float StartOrthSize() const { return _startOrthSize; }
  bool IsBeyondMaxDelta() const { return _isBeyondMaxYDelta; }  // moves up or down, too
  void SetIsBeyondMaxDelta(bool isBeyond);

  // Shakes by up to that many units, less and less.
  void PlayShake(float amount, float duration);
  bool IsInShake() const { return _isInShake; }

  // Shows a point from nearby, until EndFocus. It never goes further away than it was; size 0 is the usual
  // one.
  void BeginFocus(Vec3 targetPos, float orthsize);
  void EndFocus();

  Ref<SpriteRenderer> GlobalColorMask() const { return _globalColorMask; }  // colours all that it sees

  // Takes a picture of its view at the end of this frame. `done` is called in a later one, when the file is
  // written or could not be.
  void Capture(int width, int height, const std::filesystem::path& file, std::function<void()> done);

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnFixedStep() override;
  void OnLateFrame() override;

 private:
  struct View {
    Vec3 at;
    float size = 0;
  };
  View Now() const;
  void Show(const View& view);
  void UpdatePosition(float seconds, bool sways);
  bool AskPlace();  // what it wants to be seen like; whether it keeps the camera within bounds
  void Shake();

  Ref<Camera> _camera;
  Ref<SpriteRenderer> _globalColorMask;
  float _speed = 1;  // the share of its way that it goes in a second
  Vec3 _startPos;
  float _startOrthSize = 0;
  float _maxYDleta = 2;      // how far from its height it may be
  float _thisMaxYDelta = 0;  // grows back to that once it has caught up
  bool _isBeyondMaxYDelta = true;

  float _accShakeVal = 0;
  bool _isInShake = false;
  float _shakeAmount = 1, _shakeDecrease = 0.5f, _shakeDuration = 0;
  Vec3 _shakeOriginPos;

  bool _isInFocus = false;
  Vec3 _preRelativePos;  // before it
  float _preOrthSize = 0, _preSpeed = 0;
  Vec3 _setFocusRelativeOffset;
  float _setFocusOrthSize = 2, _setFocusSpeed = 1;

  // It moves in fixed steps and is drawn in between.
  View _before, _after, _shown;
  double _stepTime = 0;
  bool _isPlaced = false;            // the game has begun
  std::shared_ptr<Target> _capture;  // kept for the next time
};

}  // namespace seaside
