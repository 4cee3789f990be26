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

// A skill of the tree: what must be held first, and what it costs in red and green points.
struct SkillData {
  std::string skill_id, skill_name, desc;
  std::vector<std::string> need_skill_list;
  std::vector<int> need_exp_list;

  int Cost(size_t kind) const { return kind < need_exp_list.size() ? need_exp_list[kind] : 0; }  // 0 is red
  void Describe(Fields& fields);
};

// The player's skill tree and its two kinds of experience: red of the body, green of the mind.
class PeopleSkillDataManager : public SingletonManager<PeopleSkillDataManager>, public ArchiveInterface {
 public:
  using OnNewSkillUnlockedFunc = std::function<void(PlayerState&)>;

  void Init() override;
  void ReparseSkillData();

  std::vector<std::shared_ptr<SkillData>> GetAllSkillData() const { return skillDataList; }
  std::shared_ptr<SkillData> GetSkillData(std::string_view id) const;  // none when there is no such skill
  bool CheckHasSkill(std::string_view id) const;
  bool CheckSkillPreSkill(std::string_view id) const;   // all that must be held first
  bool CheckCanUnlockSkill(std::string_view id) const;  // and the points for it
  bool UnlockSkill(std::string_view id);

  // Unspent points, and the experience toward the next one
  int ThisRedCount() const { return _red.count; }
  int ThisGreenCount() const { return _green.count; }
  void SetThisRedCount(int count) { _red.count = count; }
  void SetThisGreenCount(int count) { _green.count = count; }
  float ThisRedExp() const { return _red.exp; }
  float ThisGreenExp() const { return _green.exp; }
  void SetThisRedExp(float exp) { _red.SetExp(exp); }  // whole units become points
  void SetThisGreenExp(float exp) { _green.SetExp(exp); }
  float RedExpRreUnit() const { return _red.expPerUnit; }
  float GreenExpPreUnit() const { return _green.expPerUnit; }
  // Only half of it counts, unless `exclude_ratio`.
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
    ManProperty ratio{0, 1, 1};  // its maximum multiplies every gain

    void Add(float changeVal, bool excludeRatio);
    void SetExp(float value);
  };
  void RegisterEffects();

  std::string skill_config = "skill_tree";  // a file of content/texts
  std::vector<std::shared_ptr<SkillData>> skillDataList;
  OrderedMap<std::string, OnNewSkillUnlockedFunc> skillUnlockFuncDict;
  Experience _red{"获得了<color=yellow>{0}</color>点活力经验"},
      _green{"获得了<color=yellow>{0}</color>点心灵经验"};
  std::vector<std::string> has_unlocked_skills;
};

}  // namespace seaside
