#pragma once
#include "core/ArchiveInterface.h"

namespace seaside {

// The inspiration board: the tags that the player has found.
class InspirationTagManager : public ArchiveInterface {
 public:
  void Init() {}
  Json ArchiveSave() override {
    return Json::MakeObject({{"this_level", 0}, {"this_process", 0}, {"tag_list", Json::MakeArray()}});
  }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
