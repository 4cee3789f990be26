/*
 * Writes a log line with the object's name whenever it enters or leaves the pool, and changes
 * nothing else.
 */
#include "core/resources/NormalPoolResourceTag.h"

#include "engine/base/Log.h"
#include "engine/scene/Object.h"

namespace seaside {

REGISTER_COMPONENT(NormalPoolResourceTag);

void NormalPoolResourceTag::InPool() { Log::Info("inpool : " + Host().Name()); }

void NormalPoolResourceTag::OutPool() { Log::Info("outpool : " + Host().Name()); }

}  // namespace seaside
