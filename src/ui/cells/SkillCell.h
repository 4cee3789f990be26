#pragma once
#include "ui/widgets/GButton.h"

#include <string>

namespace seaside {

// A skill of the skill tree: its price, and whether the player can learn it.
class SkillCell : public GButton {
 public:
  const std::string& SkillId() const { return _skillId; }
  void SetSkillId(std::string id);
  void UpdateUI();

  void ShowEnter() override;
  void ShowExit() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_skill_sprite;
  Ref<Object> _obj_circle_red, _obj_circle_green, _obj_circle_canUnlocked;
  Ref<Object> img_mask_0;        // shown while required skills are missing
  Ref<Object> img_mask_onEnter;  // shown while the pointer isn't over the cell
  std::string _skillId;
};

// The bar of one of the two kinds of experience.
class SkillProcessUICell : public Component {
 public:
  const std::string& SkillId() const { return _skillId; }
  void SetSkillId(std::string id) { _skillId = std::move(id); }
  void UpdateUI();

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  std::string _skillId = "red_exp";  // or the green one
  Ref<Label> txt_name, txt_count;
  Ref<Image> img_fill;
  float _thisTargetProgress = 0;
};

}  // namespace seaside
