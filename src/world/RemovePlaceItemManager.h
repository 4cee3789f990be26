#pragma once
#include "core/Singleton.h"

namespace seaside {

// Taking placed things away again.
class RemovePlaceItemManager : public SingletonManager<RemovePlaceItemManager> {};

}  // namespace seaside
