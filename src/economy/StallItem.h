#pragma once
#include "core/ArchiveInterface.h"
#include "engine/scene/Component.h"

namespace seaside {

// A market stall: what lies on it is for sale.
class StallItem : public Component, public ArchiveInterface {
 public:
  Json ArchiveSave() override { return Json::MakeObject(); }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
