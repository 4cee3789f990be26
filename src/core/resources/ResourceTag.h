#pragma once
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

// Says which template an object was made from. Every template that the resource manager makes carries one.
class ResourceTag : public Component {
 public:
  std::string RES_ID;

  const std::string& GetResId() const { return RES_ID; }
  void SetResIdByObjName();

  void Describe(Fields& fields) override;
};

}  // namespace seaside
