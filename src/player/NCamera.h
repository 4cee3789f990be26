#pragma once
#include "core/Singleton.h"

#include <filesystem>

namespace seaside {

// The camera that follows the player.
class NCamera : public SingletonManager<NCamera> {
 public:
  // Writes a picture of the view at the end of this frame, then calls `done`.
  void Capture(int width, int height, const std::filesystem::path& file, std::function<void()> done);
  void ForceCamMoveToTarget() {}
};

}  // namespace seaside
