#pragma once
#include "engine/time/Sequence.h"
#include "ui/MainSubPanel.h"
#include "ui/UIPanel.h"

#include <optional>
#include <string>
#include <vector>

namespace seaside {

class GText;
class Image;
class Label;
class SkillCell;
class SkillProcessUICell;

// The character sheet's page with the skill tree.
class SkillPanel : public MainSubPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void Describe(Fields& fields) override;

 private:
  void updateUI();
  void AskToUnlock(const std::string& id);
  void Tell(const std::string& id);

  Ref<Image> fill_red_exp, fill_green_exp;
  Ref<Label> txt_red_exp_count, txt_green_exp_count;
  Ref<GText> txt_about;
  std::vector<Ref<SkillCell>> _allSkillCellList;
};

// Shows the progress of a kind of experience for a moment, each time it changes.
class SkillAddExpPanel : public UIPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  struct SkillDataCell {
    Ref<SkillProcessUICell> bar;  // the bar knows the kind of experience
    int _level = 0;
    float _exp = 0;
    bool _hasChanged = false;
    std::optional<Sequence> fade = {};
  };
  void updateAllSkillData();

  std::vector<Ref<SkillProcessUICell>> _allSkillCells;
  std::vector<SkillDataCell> _allSkillDataCells;
};

}  // namespace seaside
