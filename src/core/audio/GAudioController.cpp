/*
 * Walks the object's tree once on waking and flags each audio source as music, even on inactive
 * objects.
 */
#include "core/audio/GAudioController.h"

#include "engine/audio/AudioSource.h"
#include "engine/scene/Object.h"

namespace seaside {

REGISTER_COMPONENT(GAudioController);

void GAudioController::GetAudios() {
  for (const Ref<AudioSource>& source : Host().AllBelow<AudioSource>(Inactive::Include))
    source->SetMusic(true);
}

}  // namespace seaside
