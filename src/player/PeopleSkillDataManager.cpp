/*
 * Registers the skill tree's manager as a component, binds its fields to names for Describe, and
 * answers questions about skills by their id. The prerequisite check finds a skill in the list,
 * then looks for each id that it needs among the unlocked ones.
 */
#include "player/PeopleSkillDataManager.h"

#include "engine/scene/Fields.h"

#include <algorithm>

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PeopleSkillDataManager>("PeopleSkillDataManager");
}

void SkillData::Describe(Fields& fields) {
  fields("id", skill_id);
  fields("name", skill_name);
  fields("need_skill_list", need_skill_list);
  fields("need_exp_list", need_exp_list);
}

void PeopleSkillDataManager::Describe(Fields& fields) {
  fields("skillDataList", skillDataList);
  fields("has_unlocked_skills", has_unlocked_skills);
  fields("ThisRedCount", thisRedCount);
  fields("ThisGreenCount", thisGreenCount);
}

std::shared_ptr<SkillData> PeopleSkillDataManager::GetSkillData(std::string_view id) const {
  for (const std::shared_ptr<SkillData>& skill : skillDataList)
    if (skill->skill_id == id) return skill;
  return nullptr;
}

bool PeopleSkillDataManager::CheckHasSkill(std::string_view id) const {
  return std::find(has_unlocked_skills.begin(), has_unlocked_skills.end(), id) != has_unlocked_skills.end();
}

bool PeopleSkillDataManager::CheckSkillPreSkill(std::string_view id) const {
  const std::shared_ptr<SkillData> skill = GetSkillData(id);
  // An unknown id gives false. A known skill with an empty need list gives true, since all_of
  // holds for an empty range.
  return skill && std::all_of(skill->need_skill_list.begin(), skill->need_skill_list.end(),
                              [this](const std::string& needed) { return CheckHasSkill(needed); });
}

}  // namespace seaside
