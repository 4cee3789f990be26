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

// The camera that follows the player. It changes its height only when the player is far above or below, and
// stays within the limits of the place.
class NCamera : public SingletonManager<NCamera> {
 public:
  static constexpr int kOrder = 50;  // after the character that it follows has moved

  Ref<Object> _pawn;          // the object that it follows
  Vec3 _setRelativePos;       // the camera's position relative to `_pawn`
  float _targetOrthSize = 3;  // half the height of the view that the camera moves toward
  Vec2 _moveXRange{std::numeric_limits<float>::lowest(), std::numeric_limits<float>::max()};

  // Moves the view up and down all the time, as on a ship. `_removeShake` stops that while things are placed.
  float shakeRange = 0, shakeSpeed = 1;
  bool _removeShake = false;

  void ForceCamMoveToTarget();  // jumps to the target
  void OnChangeScene();         // keeps the present height as the starting point in the new place
  void ComputeRelativePos();    // keeps the present distance
  void ChangeCulling(bool val);
  // How far a place is from the middle of the view, which stops where the player can still go on. Infinite if
  // there is no view.
  static float FromView(float x);
  // Where a place will be in the view, from -1 at the left edge to 1, once the player stands at `player` and
  // the camera has followed.
  float PlaceInView(float x, float player) const;
  Vec3 StartPos() const { return _startPos; }
  float StartOrthSize() const { return _startOrthSize; }
  bool IsBeyondMaxDelta() const { return _isBeyondMaxYDelta; }  // it follows the target's height, too
  void SetIsBeyondMaxDelta(bool isBeyond);

  // Shakes the camera by up to `amount` units, with decreasing strength.
  void PlayShake(float amount, float duration);
  bool IsInShake() const { return _isInShake; }

  // Moves close to a point, until EndFocus. It never zooms out; size 0 uses the usual close-up.
  void BeginFocus(Vec3 targetPos, float orthsize);
  void EndFocus();

  // Goes on to look at what lies that many units beside its middle; 0 stops it there. It returns to the
  // player when he walks.
  void LookAside(float way);
  void LookBack() { _aside = 0; }

  Ref<SpriteRenderer> GlobalColorMask() const { return _globalColorMask; }  // tints the whole picture

  // Saves a picture of the view at the end of this frame. `done` is called in a later frame, when the file
  // was written or writing failed.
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
  bool AskPlace();  // reads how the place wants to be shown; returns whether it limits the camera
  void Shake();

  Ref<Camera> _camera;
  Ref<SpriteRenderer> _globalColorMask;
  float _speed = 1;  // the share of the distance that it moves in a second
  Vec3 _startPos;
  float _startOrthSize = 0;
  float _maxYDleta = 2;  // how far the target may be above or below without moving the camera
  // The present allowance; grows back to _maxYDleta after the camera has reached the target.
  float _thisMaxYDelta = 0;
  float _level = 0, _levelTime = 0;  // where the target moves neither up nor down, and for how many seconds
  bool _isBeyondMaxYDelta = true;

  float _accShakeVal = 0;
  bool _isInShake = false;
  float _shakeAmount = 1, _shakeDecrease = 0.5f, _shakeDuration = 0;
  Vec3 _shakeOriginPos;

  float _aside = 0, _asideFrom = 0;  // from the player, and where he was then

  bool _isInFocus = false;
  Vec3 _preRelativePos;  // the value before the focus
  float _preOrthSize = 0, _preSpeed = 0;
  Vec3 _setFocusRelativeOffset;
  float _setFocusOrthSize = 2, _setFocusSpeed = 1;

  // The camera moves in fixed steps and is drawn at positions in between.
  View _before, _after, _shown;
  double _stepTime = 0;
  bool _isPlaced = false;  // the game has begun
  struct Captured;
  std::shared_ptr<Captured> _captured;  // reused for the next picture
};

}  // namespace seaside
