#pragma once
#include "characters/state/ManProperty.h"
#include "core/Singleton.h"
#include "core/save/ArchiveInterface.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// A skill of the skill tree: the skills that it requires, and its price in red and green points.
struct SkillData {
  std::string skill_id, skill_name, desc;
  std::vector<std::string> need_skill_list;
  std::vector<int> need_exp_list;

  // `kind` 0 is red.
  int Cost(size_t kind) const { return kind < need_exp_list.size() ? need_exp_list[kind] : 0; }
  void Describe(Fields& fields);
};

// The player's skill tree and the two kinds of experience: red for the body, green for the mind.
class PeopleSkillDataManager : public SingletonManager<PeopleSkillDataManager>, public ArchiveInterface {
 public:
  using OnNewSkillUnlockedFunc = std::function<void(PlayerState&)>;

  void Init() override;
  void ReparseSkillData();

  std::vector<std::shared_ptr<SkillData>> GetAllSkillData() const { return skillDataList; }
  std::shared_ptr<SkillData> GetSkillData(std::string_view id) const;  // none if there is no such skill
  bool CheckHasSkill(std::string_view skillId) const;
  bool HasAllSkills() const;
  bool CheckSkillPreSkill(std::string_view id) const;   // whether the player has all required skills
  bool CheckCanUnlockSkill(std::string_view id) const;  // whether the player has the points, too
  bool UnlockSkill(std::string_view id);

  // The unspent points, and the progress toward the next point
  int ThisRedCount() const { return _red.count; }
  int ThisGreenCount() const { return _green.count; }
  void SetThisRedCount(int count) { _red.count = count; }
  void SetThisGreenCount(int count) { _green.count = count; }
  float ThisRedExp() const { return _red.exp; }
  float ThisGreenExp() const { return _green.exp; }
  void SetThisRedExp(float exp) { _red.SetExp(exp); }  // each whole unit becomes a point
  void SetThisGreenExp(float exp) { _green.SetExp(exp); }
  float RedExpRreUnit() const { return _red.expPerUnit; }
  float GreenExpPreUnit() const { return _green.expPerUnit; }
  // Counts only half of `exp`, unless `exclude_ratio` is set.
  void AddRedExp(float changeVal, bool exclude_ratio = false) { _red.Add(changeVal, exclude_ratio); }
  void AddGreenExp(float changeVal, bool exclude_ratio = false) { _green.Add(changeVal, exclude_ratio); }

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  struct Experience {
    const char* gainMessage;
    int count = 0;
    float exp = 0, expPerUnit = 100, setRatio = 0.5f;
    ManProperty ratio{0, 1, 1};  // its maximum is a factor for every gain

    void Add(float changeVal, bool excludeRatio);
    void SetExp(float value);
  };
  void RegisterEffects();

  std::string skill_config = "skill_tree";  // the name of a file in content/texts
  std::vector<std::shared_ptr<SkillData>> skillDataList;
  OrderedMap<std::string, OnNewSkillUnlockedFunc> skillUnlockFuncDict;
  Experience _red{"获得了<color=yellow>{0}</color>点活力经验"},
      _green{"获得了<color=yellow>{0}</color>点心灵经验"};
  std::vector<std::string> has_unlocked_skills;
};

}  // namespace seaside
