#pragma once
#include "core/Singleton.h"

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
  void ForceCamMoveToTarget() {}

 private:
  std::shared_ptr<Target> _capture;  // kept for the next time
};

}  // namespace seaside
