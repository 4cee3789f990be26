/*
 * Marks the audio sources on its object and below, inactive ones too, as music as soon as it
 * wakes.
 */
#include "core/GAudioController.h"

#include "engine/audio/AudioSource.h"
#include "engine/scene/Object.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<GAudioController>("GAudioController");
}

void GAudioController::GetAudios() {
  for (const Ref<AudioSource>& source : Host().AllBelow<AudioSource>(Inactive::Include)) source->SetMusic(true);
}

}  // namespace seaside
