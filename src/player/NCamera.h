#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <filesystem>
#include <functional>
#include <memory>

namespace seaside {

class Target;

// The camera that follows the player.
class NCamera : public SingletonManager<NCamera> {
 public:
  // Takes a picture of its view at the end of this frame. `done` is called in a later one, when the file is
  // written or could not be.
  void Capture(int width, int height, const std::filesystem::path& file, std::function<void()> done);
  Vec3 _setRelativePos;       // from whom it follows
  float _targetOrthSize = 0;  // half the height that it shows
  Vec2 _moveXRange;
  float shakeRange = 0;
  void ForceCamMoveToTarget() {}  // at once
  void OnChangeScene() {}         // goes on from here

 private:
  std::shared_ptr<Target> _capture;  // kept for the next time
};

}  // namespace seaside
