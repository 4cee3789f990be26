/*
 * Gives water with fish an ID that other code can read and that is written to the save.
 */
#pragma once
#include "core/ArchiveInterface.h"
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

// Water with fish in it.
class FishContainer : public Component, public ArchiveInterface {
 public:
  const std::string& ContainerID() const { return _containerID; }
  void Init() {}
  Json ArchiveSave() override { return Json::MakeObject({{"container_id", _containerID}}); }
  // Nothing is taken from the save.
  void ArchiveLoad(const Json&) override {}
  void Describe(Fields& fields) override;

 private:
  std::string _containerID;
};

}  // namespace seaside
