#pragma once
#include "core/Singleton.h"

#include <filesystem>
#include <memory>

namespace seaside {

class Target;

// The camera that follows the player.
class NCamera : public SingletonManager<NCamera> {
 public:
  // Writes what it sees at the end of this frame as a picture, and clears the archive's `_isInCaptureImg`
  // then.
  void Capture(std::shared_ptr<Target> target, const std::filesystem::path& file);
  void ForceCamMoveToTarget() {}
};

}  // namespace seaside
