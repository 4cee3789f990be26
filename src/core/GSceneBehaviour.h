#pragma once
#include "engine/scene/Object.h"

namespace seaside {

// The base of what stands in a scene from the beginning and is saved there.
class GSceneBehaviour : public Component {
 public:
  // The key of its saved state: the id that the scene file gives its object. Empty for what came later.
  const std::string& OfflineUUID() const { return Host().SavedId(); }
  void SetOfflineUUID(std::string id) { Host().SetSavedId(std::move(id)); }
};

}  // namespace seaside
