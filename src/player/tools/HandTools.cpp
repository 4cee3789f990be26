/*
 * Adds the reactions that set some hand tools apart from HI_Tool. The hoe flags its holder while
 * in the hand and plows on a swing that hits nothing else, heavy tools and the broom train the
 * player on each hit, and the racket pushes its target away. The hit overrides run the base method
 * first and then add their own effect.
 */
#include "player/tools/HandTools.h"

#include "characters/PawnController.h"
#include "core/CommonOption.h"
#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "farm/FarmLandBlock.h"
#include "player/growth/PeopleSkillDataManager.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(HI_Chutou);
REGISTER_COMPONENT(HI_Liandao);
REGISTER_COMPONENT(HI_Tieqiu);
REGISTER_COMPONENT(HI_Futou);
REGISTER_COMPONENT(HI_Gaozi);
REGISTER_COMPONENT(HI_DaBanShou);
REGISTER_COMPONENT(HI_Sanchaji);
REGISTER_COMPONENT(HI_Buchongwang);
REGISTER_COMPONENT(HI_CleanTool);
REGISTER_COMPONENT(HI_Saoba);
REGISTER_COMPONENT(HI_Yumaoqiupai);
REGISTER_COMPONENT(HI_Book);
REGISTER_COMPONENT(HI_Jianshi);
REGISTER_COMPONENT(HI_BigItem);

void Train(float red, float green) {
  PeopleSkillDataManager::instance->AddRedExp(red, /*exclude_ratio=*/false);
  PeopleSkillDataManager::instance->AddGreenExp(green, /*exclude_ratio=*/false);
}

}  // namespace

void HI_Chutou::OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HI_Tool::OnHand(root, ownerPawn);
  if (ownerPawn) ownerPawn->_isInUsingBigTool = true;
}

void HI_Chutou::OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HI_Tool::OnUnHanded(root, ownerPawn);
  if (ownerPawn) ownerPawn->_isInUsingBigTool = false;
}

// Clearing the ground keeps a swing that hit something from plowing as well, because OnMiss plows
// only where _ground is still set.
void HI_Chutou::OnHitItem() {
  HI_Tool::OnHitItem();
  _ground = nullptr;
  PlaySound("plow", 1);
}

// The base reaction is skipped only if there is ground and _whyInVain still equals the hoe's
// general reason after the ground has responded.
void HI_Chutou::OnMiss() {
  const Ref<FarmLandBlock> ground = _ground;
  if (ground) ground->OnResponse(Host(), Host().Position());
  if (!ground || _whyInVain != WhyInVain()) HI_Tool::OnMiss();
}

std::string_view HI_Chutou::WhyInVain() const { return "这里翻不动，去田里锄吧"; }

void HI_HeavyTool::OnHitItem() {
  HI_Tool::OnHitItem();
  Train(3, 1);
}

void HI_CleanTool::Describe(Fields& fields) {
  HI_Tool::Describe(fields);
  FIELDS(_cleanAttackVal);
}

void HI_Saoba::OnHitItem() {
  HI_Tool::OnHitItem();
  Train(1.5f, 1.5f);
}

void HI_Yumaoqiupai::OnHitItem(Ref<Object> beHitObj) {
  HI_Tool::OnHitItem(beHitObj);
  if (!_ownerPawn) return;
  // The push is at right angles to the racket. Held upright, up is (0, 1), which gives (-1, 0) for
  // a holder facing left, else (1, 0).
  const Vec2 up = record_pos_up->Position() - record_pos_down->Position();
  Push(beHitObj, _ownerPawn->IsLeft() ? Vec2{-up.y, up.x} : Vec2{up.y, -up.x}, 9);
}

void HI_Yumaoqiupai::Describe(Fields& fields) {
  HI_Tool::Describe(fields);
  FIELDS(record_pos_down, record_pos_up);
}

std::vector<CommonOption> HI_BigItem::GetHandItemOptions() {
  return {{Word("give_up_0"), [] {}}, {Word("place_0"), [] {}}};
}

}  // namespace seaside
