#pragma once
#include "core/ArchiveInterface.h"
#include "core/Singleton.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// A skill of the tree: what must be held first, and what it costs in red and green points.
struct SkillData {
  std::string skill_id, skill_name;
  std::vector<std::string> need_skill_list;
  std::vector<int> need_exp_list;
  void Describe(Fields& fields);
};

// The player's skill tree and its two kinds of experience.
class PeopleSkillDataManager : public SingletonManager<PeopleSkillDataManager>, public ArchiveInterface {
 public:
  std::shared_ptr<SkillData> GetSkillData(std::string_view id) const;  // none when there is no such skill
  bool CheckHasSkill(std::string_view id) const;
  bool CheckSkillPreSkill(std::string_view id) const;  // all that must be held first

  // Unspent points, and the experience toward the next one
  int ThisRedCount() const { return thisRedCount; }
  int ThisGreenCount() const { return thisGreenCount; }
  void SetThisRedCount(int count) { thisRedCount = count; }
  void SetThisGreenCount(int count) { thisGreenCount = count; }
  float ThisRedExp() const { return thisRedExp; }
  float ThisGreenExp() const { return thisGreenExp; }
  float RedExpRreUnit() const { return redExpPreUnit; }
  float GreenExpPreUnit() const { return greenExpPreUnit; }
  void AddRedExp(float, bool = false) {}    // of the body
  void AddGreenExp(float, bool = false) {}  // of the mind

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

  void Describe(Fields& fields) override;

 private:
  std::vector<std::shared_ptr<SkillData>> skillDataList;
  std::vector<std::string> has_unlocked_skills;
  int thisRedCount = 0, thisGreenCount = 0;
  float thisRedExp = 0, thisGreenExp = 0;
  float redExpPreUnit = 100, greenExpPreUnit = 100;
};

}  // namespace seaside
