#pragma once
#include "core/ArchiveInterface.h"
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

// The body of a pet, which people may carry.
class PetPawn : public Component, public ArchiveInterface {
 public:
  std::string _petId;

  void Init() {}
  Json ArchiveSave() override { return Json::MakeObject({{"pet_id", _petId}}); }
  void ArchiveLoad(const Json&) override {}
  void Describe(Fields& fields) override;
};

}  // namespace seaside
