/*
 * Registers the hand tools and gives some of them effects of their own. The overrides call HI_Tool
 * first and then add their part: a flag on the holder, a sound, experience or a push.
 */
#include "player/HandTools.h"

#include "characters/PawnController.h"
#include "core/CommonSoundPlayer.h"
#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "player/PeopleSkillDataManager.h"

namespace seaside {

namespace {

const ComponentType types[] = {ComponentType::Of<HI_Chutou>("HI_Chutou"),
                               ComponentType::Of<HI_Liandao>("HI_Liandao"),
                               ComponentType::Of<HI_Tieqiu>("HI_Tieqiu"),
                               ComponentType::Of<HI_Futou>("HI_Futou"),
                               ComponentType::Of<HI_Gaozi>("HI_Gaozi"),
                               ComponentType::Of<HI_DaBanShou>("HI_DaBanShou"),
                               ComponentType::Of<HI_Sanchaji>("HI_Sanchaji"),
                               ComponentType::Of<HI_Buchongwang>("HI_Buchongwang"),
                               ComponentType::Of<HI_CleanTool>("HI_CleanTool"),
                               ComponentType::Of<HI_Saoba>("HI_Saoba"),
                               ComponentType::Of<HI_Yumaoqiupai>("HI_Yumaoqiupai"),
                               ComponentType::Of<HI_Book>("HI_Book"),
                               ComponentType::Of<HI_Jianshi>("HI_Jianshi"),
                               ComponentType::Of<HI_BigItem>("HI_BigItem")};

// Adds to both kinds of experience in one call, so PeopleSkillDataManager must exist before a tool
// hits something.
void Train(float red, float green) {
  PeopleSkillDataManager::instance->AddRedExp(red, false);
  PeopleSkillDataManager::instance->AddGreenExp(green, false);
}

}  // namespace

// The flag on the holder lasts as long as the tool is in hand: OnUnHanded clears it again. Both
// accept a null holder.
void HI_Chutou::OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HI_Tool::OnHand(root, ownerPawn);
  if (ownerPawn) ownerPawn->_isInUsingBigTool = true;
}

void HI_Chutou::OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HI_Tool::OnUnHanded(root, ownerPawn);
  if (ownerPawn) ownerPawn->_isInUsingBigTool = false;
}

void HI_Chutou::OnHitItem() {
  HI_Tool::OnHitItem();
  CommonSoundPlayer::instance->PlayShot("plow", 1);
}

void HI_HeavyTool::OnHitItem() {
  HI_Tool::OnHitItem();
  Train(3, 1);
}

void HI_CleanTool::Describe(Fields& fields) {
  HI_Tool::Describe(fields);
  fields("_cleanAttackVal", _cleanAttackVal);
}

void HI_Saoba::OnHitItem() {
  HI_Tool::OnHitItem();
  Train(1.5f, 1.5f);
}

void HI_Yumaoqiupai::OnHitItem(Ref<Object> beHitObj) {
  HI_Tool::OnHitItem(beHitObj);
  // The direction of the push depends on the side the holder faces, so without a holder there is
  // none.
  if (!_ownerPawn) return;
  const Vec2 up = record_pos_up->Position() - record_pos_down->Position();
  // Turns the racket's axis by a quarter, towards the side the holder faces. With `up` as (0, 1),
  // the push goes to (-1, 0) for a holder who faces left and to (1, 0) otherwise. The vector isn't
  // normalized here, so it is as long as the distance between the two points.
  Push(beHitObj, _ownerPawn->IsLeft() ? Vec2{-up.y, up.x} : Vec2{up.y, -up.x}, 9);
}

void HI_Yumaoqiupai::Describe(Fields& fields) {
  HI_Tool::Describe(fields);
  fields("record_pos_down", record_pos_down);
  fields("record_pos_up", record_pos_up);
}

std::vector<CommonOption> HI_BigItem::GetHandItemOptions() {
  return {{Word("give_up_0"), [] {}}, {Word("place_0"), [] {}}};
}

}  // namespace seaside
