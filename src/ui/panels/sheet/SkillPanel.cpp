/*
 * Runs the skill page and the small bars that appear when experience grows. On the page, a click
 * on a cell leads through AskToUnlock and a confirmation to UnlockSkill, and a success redraws the
 * cells and counters. The bars work in two steps: a message makes updateAllSkillData compare the
 * stored values with the current ones and mark what differs, and the next OnFrame shows the marked
 * bars and starts their fades. Both classes read their numbers from PeopleSkillDataManager, which
 * must exist before they are used.
 */
#include "ui/panels/sheet/SkillPanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/SkillCell.h"
#include "ui/notices/RedDotManager.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SkillPanel);
REGISTER_COMPONENT(SkillAddExpPanel);

constexpr const char* kSkillPageListener = "skilladdexppanel";

PeopleSkillDataManager& Skills() { return *PeopleSkillDataManager::instance; }

// The skills and points that the player lacks for a skill, as a list.
std::string Missing(const SkillData& skill) {
  std::string list;
  const auto add = [&list](const std::string& part) {
    // The separator goes before each part but the first, so one part stands alone and three parts
    // get two separators.
    list += (list.empty() ? "" : GText::GetLocalizeText("、")) + part;
  };
  for (const std::string& id : skill.need_skill_list)
    if (!Skills().CheckHasSkill(id)) add(GText::GetLocalizeText(Skills().GetSkillData(id)->skill_name));
  // Names the full cost, not the shortfall: with 2 points and a cost of 3, the text says 3.
  // Cost(0) is paid in red points and Cost(1) in green ones.
  if (Skills().ThisRedCount() < skill.Cost(0)) add(GText::GFormat("{0}点活力", {skill.Cost(0)}));
  if (Skills().ThisGreenCount() < skill.Cost(1)) add(GText::GFormat("{0}点心灵", {skill.Cost(1)}));
  return list;
}

}  // namespace

void SkillPanel::Init() {
  _allSkillCellList = Host().AllBelow<SkillCell>(Inactive::Include);
  for (const Ref<SkillCell>& cell : _allSkillCellList) {
    const std::shared_ptr<SkillData> skill = Skills().GetSkillData(cell->SkillId());
    // A cell whose id has no data gets no handlers. AskToUnlock and Tell rely on this, as they
    // dereference the data without a check.
    if (!skill) continue;
    cell->onClick.Add(this, [this, skill] { AskToUnlock(skill->skill_id); });
    cell->onSelect.Add(this, [this, skill] { Tell(skill->skill_id); });
    FloatWindowPanel::InitButtonOnEnterShowInfo(cell, [skill] {
      return FloatInfo{skill->skill_name, skill->desc};
    });
  }
}

void SkillPanel::ShowPanel() {
  updateUI();
  txt_about->SetText(Skills().HasAllSkills()
                         ? "技能已经全部解锁。"
                         : "劳动和运动积累活力，音乐、读书、手工和好心情滋养心灵。点击技能即可解锁。");
  InGameManager::instance->RedDotMgr().RemoveAllRedDot("skill_panel");
}

void SkillPanel::updateUI() {
  const PeopleSkillDataManager& skills = Skills();
  for (const Ref<SkillCell>& cell : _allSkillCellList) cell->UpdateUI();
  fill_red_exp->SetFillAmount(skills.ThisRedExp() / skills.RedExpRreUnit());
  fill_green_exp->SetFillAmount(skills.ThisGreenExp() / skills.GreenExpPreUnit());
  txt_red_exp_count->SetText(std::to_string(skills.ThisRedCount()));
  txt_green_exp_count->SetText(std::to_string(skills.ThisGreenCount()));
}

void SkillPanel::Tell(const std::string& id) {
  const SkillData& skill = *Skills().GetSkillData(id);
  txt_about->SetText(Format("<b>{0}</b>  {1}",
                            {GText::GetLocalizeText(skill.skill_name), GText::GetLocalizeText(skill.desc)}));
}

void SkillPanel::AskToUnlock(const std::string& id) {
  if (Skills().CheckHasSkill(id)) return;
  const SkillData& skill = *Skills().GetSkillData(id);
  if (const std::string missing = Missing(skill); !missing.empty())
    return CommonUIUtils::AddQuickMsg(GText::GFormat("还需要{0}", {missing}));
  const std::string name = GText::GetLocalizeText(skill.skill_name);
  CommonUIUtils::ShowConfirmPanel(GText::GFormat("确定要解锁技能-<color=red>{0}</color>吗？", {name}),
                                  [page = Ref(this), id] {
                                    // The manager decides again at this moment, and the page is
                                    // redrawn only if the unlocking succeeded.
                                    if (Skills().UnlockSkill(id)) page->updateUI();
                                  });
}

void SkillPanel::Describe(Fields& fields) {
  MainSubPanel::Describe(fields);
  FIELDS(fill_red_exp, fill_green_exp, txt_red_exp_count, txt_green_exp_count, txt_about);
}

void SkillAddExpPanel::Init() {
  UIPanel::Init();
  for (const Ref<SkillProcessUICell>& bar : _allSkillCells) {
    // Each record starts at level 0 with no experience, whatever the player has; ShowPanel loads
    // the real values.
    _allSkillDataCells.push_back({bar});
    bar->Host().SetActive(false);
  }
}

void SkillAddExpPanel::ShowPanel() {
  UIPanel::ShowPanel();
  // Must run before the flags are cleared. Measured against the initial 0, a level of 3 counts as
  // a change and would make the bar appear as soon as the panel opens.
  updateAllSkillData();
  for (SkillDataCell& kind : _allSkillDataCells) kind._hasChanged = false;  // only later changes are shown
  Messages().AddListener(
      MESSAGE_TYPE::PLAYER_SKILL_ADD_EXP, [this](const AH_Message&) { updateAllSkillData(); },
      kSkillPageListener, this);
}

void SkillAddExpPanel::HidePanel() {
  UIPanel::HidePanel();
  // Type and name must match those given to AddListener in ShowPanel.
  Messages().removeListener(MESSAGE_TYPE::PLAYER_SKILL_ADD_EXP, kSkillPageListener);
}

void SkillAddExpPanel::updateAllSkillData() {
  for (SkillDataCell& kind : _allSkillDataCells) {
    // Every id other than "red_exp" is treated as green experience.
    const bool isRed = kind.bar->SkillId() == "red_exp";
    const int level = isRed ? Skills().ThisRedCount() : Skills().ThisGreenCount();
    const float exp = isRed ? Skills().ThisRedExp() : Skills().ThisGreenExp();
    // Uses |= so that a change stays marked until OnFrame has shown it, even if a second message
    // in between finds no difference. Several changes before one frame lead to a single display.
    kind._hasChanged |= level != kind._level || exp != kind._exp;
    kind._level = level;
    kind._exp = exp;
  }
}

void SkillAddExpPanel::OnFrame() {
  for (SkillDataCell& kind : _allSkillDataCells) {
    if (!std::exchange(kind._hasChanged, false)) continue;
    // Without this, the older fade would go on and hide the bar too early. For changes at 0 and
    // 2.5, it would switch the bar off at 3, while the new one keeps it until 5.5.
    if (kind.fade) kind.fade->Kill();
    // The bar's own object must carry an AlphaGroup, since the result is used unchecked.
    const Ref<AlphaGroup> group = kind.bar->Host().Get<AlphaGroup>();
    group->SetAlpha(1);
    group->Host().SetActive(true);
    kind.bar->UpdateUI();
    kind.fade = Sequence()
                    .Wait(2)
                    .Play(
                        group, 1, [] {}, [group](float share) { group->SetAlpha(1 - share); })
                    .Call(group, [group] { group->Host().SetActive(false); });
  }
}

void SkillAddExpPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_allSkillCells);
}

}  // namespace seaside
