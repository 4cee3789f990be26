#pragma once
#include "core/ArchiveInterface.h"

namespace seaside {

// The bulletin board and the diving offers.
class TownTaskManager : public ArchiveInterface {
 public:
  void Init() {}
  void OnGameStart() {}
  Json ArchiveSave() override {
    return Json::MakeObject(
        {{"task_uuid", 0}, {"all_tasks", Json::MakeArray()}, {"diving_taskinfo_list", Json::MakeArray()}});
  }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
