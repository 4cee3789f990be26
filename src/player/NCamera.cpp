#include "player/NCamera.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/time/Tasks.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<NCamera>("NCamera");
}

void NCamera::Capture(int width, int height, const std::filesystem::path& file, std::function<void()> done) {
  if (!_capture || _capture->Width() != width || _capture->Height() != height)
    _capture = std::make_shared<Target>(width, height);
  Tasks::instance().AtEndOfFrame({}, [=, target = _capture, camera = Host().Get<Camera>()] {
    std::vector<uint8_t> pixels;
    if (camera) {
      Screen::instance().DrawCamera(*camera, *target);
      pixels = target->Pixels();
    }
    const auto write = [=, pixels = std::move(pixels)] {  // beside the game, since packing it takes its time
      if (pixels.empty() || !Files::Write(file, EncodePng(width, height, pixels)))
        Log::Warning("capture failed : " + file.string());
    };
    Tasks::instance().Run({}, write, done);
  });
}

}  // namespace seaside
