/*
 * Gives the wearer a piece's effect when it is put on and takes the same effect back when it comes
 * off. EffectiveEquipment calls Change with 1 and later with -1, and each kind either adds its
 * amount times the sign or registers and removes an entry. Nothing remembers what was applied, so
 * a piece's amounts must stay the same while it is worn.
 */
#include "characters/equipment/EquipmentKinds.h"

#include "characters/Pawn.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "engine/scene/Fields.h"
#include "minigames/CardFightSystem.h"
#include "player/PlayerController.h"
#include "tables/CardBuffConfig.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(ChangeMeiliEquipment);
REGISTER_COMPONENT(Equipment_ChangeSpeed);
REGISTER_COMPONENT(Equipment_FalinGrown);
REGISTER_COMPONENT(Equipment_WorksiteHelmet);
REGISTER_COMPONENT(Equipment_kang);
REGISTER_COMPONENT(Equipment_WorksiteGloves);
REGISTER_COMPONENT(Flipper);
REGISTER_COMPONENT(Wetsuit);
REGISTER_COMPONENT(YixiHat);
REGISTER_COMPONENT(Helmat_jiche);
REGISTER_COMPONENT(Necklace_BlueCoral);
REGISTER_COMPONENT(Necklace_PurpleCoral);
REGISTER_COMPONENT(Necklace_RedCoral);
REGISTER_COMPONENT(Necklace_YellowCoral);

constexpr const char *kEloquence = "bian_cai_wu_ai", *kYixiHat = "YixiHat";

// The player must have a body at this time, since the pointer is followed unchecked.
Pawn& PlayerBody() { return *Hero().OwnerPawn(); }

// Removal goes by the key alone, so both calls need the same one.
void ChangeRatio(ManProperty& property, int sign, const char* key, ManProperty::RatioChange change) {
  if (sign > 0)
    property.AddRatioChange(key, change);
  else
    property.RemoveRatioChange(key);
}

}  // namespace

void EffectiveEquipment::OnEquip(Ref<Object> bone_root, std::shared_ptr<BegItem> begItem, bool rareEquip) {
  PeopleEquipment::OnEquip(bone_root, std::move(begItem), rareEquip);
  // The base call comes first because it finds the wearer and stores the flag, and both are tested
  // here.
  if (_rareEquip && OwnerPawn()) Change(*OwnerPawn(), 1);
}

void EffectiveEquipment::OnUnEquip() {
  // The effect is taken back before the base call, which clears the wearer and the flag.
  if (_rareEquip && OwnerPawn()) Change(*OwnerPawn(), -1);
  PeopleEquipment::OnUnEquip();
}

// With a value of 5, putting the piece on adds 5 and taking it off adds -5, so several pieces add
// up in any order.
void ChangeMeiliEquipment::Change(PlayerState& wearer, int sign) { wearer._thisMeili += sign * _changeMeili; }
void ChangeMeiliEquipment::Describe(Fields& fields) {
  PeopleEquipment::Describe(fields);
  FIELDS(_changeMeili);
}

void Equipment_ChangeSpeed::Change(PlayerState& wearer, int sign) {
  wearer._tempAddSpeedRatio += static_cast<float>(sign) * _changeSpeedRatio;
}
void Equipment_ChangeSpeed::Describe(Fields& fields) {
  PeopleEquipment::Describe(fields);
  FIELDS(_changeSpeedRatio);
}

void Equipment_FalinGrown::Change(PlayerState& wearer, int sign) {
  wearer._deleteAttackRatio += static_cast<float>(sign) * _changeBeAttackRatio;
}
void Equipment_FalinGrown::Describe(Fields& fields) {
  PeopleEquipment::Describe(fields);
  FIELDS(_changeBeAttackRatio);
}

void Equipment_kang::Change(PlayerState& wearer, int sign) {
  // Both effects get the same sign, so they come and go together.
  Equipment_FalinGrown::Change(wearer, sign);
  wearer._thisMeili += sign * _changeMeili;
}
void Equipment_kang::Describe(Fields& fields) {
  Equipment_FalinGrown::Describe(fields);
  FIELDS(_changeMeili);
}

void Equipment_WorksiteGloves::Change(PlayerState& wearer, int sign) {
  if (sign > 0)
    wearer.AddToolPropertyCostRatio(_toolPropertyCostRatio);
  else
    wearer.RemoveToolPropertyCostRatio(_toolPropertyCostRatio);
}
void Equipment_WorksiteGloves::Describe(Fields& fields) {
  PeopleEquipment::Describe(fields);
  FIELDS(_toolPropertyCostRatio);
}

void Flipper::Change(PlayerState& wearer, int sign) {
  // This ratio belongs to the player's body and not to the wearer's state. Without the test, a
  // townsperson in flippers would make the player faster.
  if (wearer.IsPlayer()) PlayerBody()._waterSpeedRatio += static_cast<float>(sign) * _addWaterSpeedRatio;
}
void Flipper::Describe(Fields& fields) {
  PeopleEquipment::Describe(fields);
  FIELDS(_addWaterSpeedRatio);
}

void Wetsuit::Change(PlayerState& wearer, int sign) {
  if (!wearer.IsPlayer()) return;
  // Here a positive amount lowers the ratios, so the signs are turned round: by default each falls
  // by 0.3 and rises by 0.3 again.
  PlayerBody()._oxgenUseSpeedRatio -= static_cast<float>(sign) * _deleteOxgenUseRatio;
  PlayerBody()._beAttackInWaterRatio -= static_cast<float>(sign) * _deleteBeAttackInWaterRatio;
}
void Wetsuit::Describe(Fields& fields) {
  PeopleEquipment::Describe(fields);
  FIELDS(_deleteOxgenUseRatio, _deleteBeAttackInWaterRatio);
}

// The effect is a listener and not a number: it stays registered while the hat is worn and acts
// anew each time a card fight begins. Type and key must be the same in both calls, or the listener
// would outlive the hat's use.
void YixiHat::Change(PlayerState& wearer, int sign) {
  if (!wearer.IsPlayer()) return;
  if (sign < 0) return Messages().removeListener(MESSAGE_TYPE::ON_CARD_FIGHT_BEGIN, kYixiHat);
  // Captures nothing, so it doesn't depend on the hat's own data when it runs.
  const auto speak = [](const AH_Message&) {
    CardFightSystem& fight = *CardFightSystem::instance;
    fight.AddBuffToPlayer(fight.PlayerMe(), kEloquence, 4);
    const std::string name = GText::GetLocalizeText(CardBuffConfig::GetData(kEloquence)->BuffName);
    CommonUIUtils::AddQuickMsg(GText::GFormat(
        "由于受到了一喜法师的加持，你获得了<color=yellow>{0}</color>，持续{1}回合", {name, 3}));
  };
  Messages().AddListener(MESSAGE_TYPE::ON_CARD_FIGHT_BEGIN, speak, kYixiHat, this);
}

void Helmat_jiche::Change(PlayerState& wearer, int sign) {
  wearer._ratio_jiche_maxspeed += static_cast<float>(sign) * _addMaxSpeedRatio;
}
void Helmat_jiche::Describe(Fields& fields) {
  PeopleEquipment::Describe(fields);
  FIELDS(_addMaxSpeedRatio);
}

// Each necklace has a key of its own. Two that change the same property, such as the purple and
// the red one with _val_blood, can thus be worn and taken off independently.
void Necklace_BlueCoral::Change(PlayerState& wearer, int sign) {
  ChangeRatio(wearer._val_energy, sign, "necklace_bluecoral", {0, 0, 0.15f});
}
void Necklace_PurpleCoral::Change(PlayerState& wearer, int sign) {
  ChangeRatio(wearer._val_blood, sign, "necklace_purplecoral", {0, 0, 0.2f});
}
void Necklace_RedCoral::Change(PlayerState& wearer, int sign) {
  ChangeRatio(wearer._val_blood, sign, "necklace_redcoral", {0.2f, 0, 0});
}
void Necklace_YellowCoral::Change(PlayerState& wearer, int sign) {
  ChangeRatio(wearer._val_energy, sign, "necklace_yellowcoral", {0.08f, 0, 0});
}

}  // namespace seaside
