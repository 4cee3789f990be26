#pragma once
#include "core/ArchiveInterface.h"
#include "core/Singleton.h"

namespace seaside {

// The player's skill tree and its two kinds of experience.
class PeopleSkillDataManager : public SingletonManager<PeopleSkillDataManager>, public ArchiveInterface {
 public:
  Json ArchiveSave() override {
    return Json::MakeObject({{"this_red_exp", 0.f},
                             {"this_green_exp", 0.f},
                             {"this_red_count", 0},
                             {"this_green_count", 0},
                             {"ratio_add_red_exp", Json::MakeObject()},
                             {"ratio_add_green_exp", Json::MakeObject()},
                             {"unlocked_skills", Json::MakeArray()}});
  }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
