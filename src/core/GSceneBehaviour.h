#pragma once
#include "engine/scene/Object.h"

namespace seaside {

// The base of components that are part of a scene file and have a state in the save.
class GSceneBehaviour : public Component {
 public:
  // The key of the state in the save: the id that the scene file gives the object. Empty for objects created
  // later.
  const std::string& OfflineUUID() const { return Host().SavedId(); }
  void SetOfflineUUID(std::string id) { Host().SetSavedId(std::move(id)); }
};

}  // namespace seaside
