#pragma once
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

// Stores the id of the template from which an object was created. ResourceManager adds one to every object.
class ResourceTag : public Component {
 public:
  std::string RES_ID;

  const std::string& GetResId() const { return RES_ID; }
  void SetResIdByObjName();

  void Describe(Fields& fields) override;
};

}  // namespace seaside
