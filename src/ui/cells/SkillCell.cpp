/*
 * Draws the cells of the skill tree and the experience bars, both from PeopleSkillDataManager.
 * Nothing here listens for changes, so UpdateUI must be called after skills or experience change.
 * The bar divides its work: UpdateUI sets the texts and a target, and OnFrame moves the fill
 * towards it.
 */
#include "ui/cells/SkillCell.h"

#include "core/GText.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "ui/cells/CellParts.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SkillCell);
REGISTER_COMPONENT(SkillProcessUICell);

void ShowCost(const Ref<Object>& circle, bool isShown, int cost) {
  SetShown(circle, isShown);
  // The search includes inactive objects because the line above may have just hidden the circle
  // that holds the label.
  if (circle) SetText(circle->GetBelow<Label>(Inactive::Include), std::to_string(cost));
}

}  // namespace

void SkillCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(img_skill_sprite, _obj_circle_red, _obj_circle_green, _obj_circle_canUnlocked, img_mask_0,
         img_mask_onEnter, _skillId);
}

void SkillCell::SetSkillId(std::string id) {
  _skillId = std::move(id);
  UpdateUI();
}

void SkillCell::UpdateUI() {
  const PeopleSkillDataManager& skills = *PeopleSkillDataManager::instance;
  const std::shared_ptr<SkillData> skill = skills.GetSkillData(_skillId);
  if (!skill) return;
  // Index 0 is the red price and index 1 the green one. A short list means free: {3} costs 3 red
  // and 0 green.
  const auto cost = [&skill](size_t i) {
    return i < skill->need_exp_list.size() ? skill->need_exp_list[i] : 0;
  };
  const int red = cost(0), green = cost(1);
  const bool isNext = skills.CheckSkillPreSkill(_skillId);
  // Prices appear only between two states: the required skills are there, but this one isn't
  // learned yet.
  const bool isWanted = isNext && !skills.CheckHasSkill(_skillId);
  SetShown(img_mask_0, !isNext);
  ShowCost(_obj_circle_red, isWanted && red > 0, red);
  ShowCost(_obj_circle_green, isWanted && green > 0, green);
  // Having exactly the price is enough, and a price of 0 is met by a count of 0.
  SetShown(_obj_circle_canUnlocked,
           isWanted && skills.ThisRedCount() >= red && skills.ThisGreenCount() >= green);
}

void SkillCell::ShowEnter() {
  GButton::ShowEnter();
  SetShown(img_mask_onEnter, false);
}

void SkillCell::ShowExit() {
  GButton::ShowExit();
  SetShown(img_mask_onEnter, true);
}

void SkillProcessUICell::Describe(Fields& fields) { FIELDS(_skillId, txt_name, txt_count, img_fill); }

// SetSkillId of this class only stores the id, unlike that of SkillCell, so this has to be called
// afterwards.
void SkillProcessUICell::UpdateUI() {
  const PeopleSkillDataManager& skills = *PeopleSkillDataManager::instance;
  // Every id other than "red_exp" shows the green experience.
  const bool isRed = _skillId == "red_exp";
  _thisTargetProgress =
      isRed ? skills.ThisRedExp() / skills.RedExpRreUnit() : skills.ThisGreenExp() / skills.GreenExpPreUnit();
  SetText(txt_name, GText::GetLocalizeText(isRed ? "活力" : "心灵"));
  SetText(txt_count, std::to_string(isRed ? skills.ThisRedCount() : skills.ThisGreenCount()));
}

void SkillProcessUICell::OnFrame() {
  if (!img_fill) return;
  // The step grows with the frame time, 0.2 for a frame of 20 ms, so the fill glides to the target
  // over several frames.
  img_fill->SetFillAmount(
      Approach(img_fill->FillAmount(), _thisTargetProgress, Time::instance().Frame() * 10));
}

}  // namespace seaside
