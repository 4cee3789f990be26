#include "core/GAudioController.h"

#include "core/BGMManager.h"
#include "engine/scene/Object.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<GAudioController>("GAudioController");
}

void GAudioController::GetAudios() {
  _audioDict.clear();
  for (const Ref<AudioSource>& source : Host().AllBelow<AudioSource>(Inactive::Include))
    _audioDict.emplace_back(source, source->Volume());
}

void GAudioController::OnFrame() {
  const float setting = BGMManager::VolumeSetting();
  for (const auto& [source, volume] : _audioDict)
    if (source && source->IsPlaying()) source->SetVolume(volume * setting);
}

}  // namespace seaside
