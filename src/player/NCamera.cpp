#include "player/NCamera.h"

#include "core/ArchiveManager.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/time/Tasks.h"

namespace seaside {

namespace {

const ComponentType type = ComponentType::Of<NCamera>("NCamera");

bool WritePicture(const Ref<Camera>& camera, const Target& target, const Files::Path& file) {
  if (!camera) return false;
  Screen::instance().DrawCamera(*camera, target);
  return Files::Write(file, target.Png());
}

}  // namespace

void NCamera::Capture(std::shared_ptr<Target> target, const std::filesystem::path& file) {
  Tasks::instance().AtEndOfFrame({}, [camera = Host().Get<Camera>(), target, file] {
    Guarded(
        [&] {
          if (!WritePicture(camera, *target, file)) Log::Warning("capture failed : " + file.string());
        },
        [&] { return "capture failed : " + file.string(); });
    if (ArchiveManager::instance) ArchiveManager::instance->_isInCaptureImg = false;
  });
}

}  // namespace seaside
