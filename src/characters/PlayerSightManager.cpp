/*
 * Dresses a second body and has a camera draw it into a texture that is published by name. Clothes
 * enter through EquipItem and leave through Remove, and both keep the list of worn pieces in step
 * with the objects on the body. Trying on hair saves the worn ids first, strips hat and hair, and
 * later puts back what is missing. Colours are set again after each piece is put on.
 */
#include "characters/PlayerSightManager.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Figure.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/panels/clothes/HairStylePanel.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(PlayerSightManager);
constexpr int kWidth = 640, kHeight = 960;  // of the portrait in pixels
}  // namespace

void PlayerSightManager::OnWake() {
  SingletonManager::OnWake();
  const auto portrait = std::make_shared<Target>(kWidth, kHeight);
  Pictures::instance().Set("player_sight", portrait);
  _obj_ui_sight_cam->Get<Camera>()->SetTarget(portrait);
  // Starts hidden, so neither the camera nor the animator works until a panel asks for the
  // portrait.
  SetIsShown(false);
}

void PlayerSightManager::SetIsShown(bool isShown) {
  _obj_ui_sight_cam->SetActive(isShown);
  _body->Get<Animator>()->SetEnabled(isShown);
}

Ref<PeopleEquipment> PlayerSightManager::GetEquipMent(std::string_view id) const {
  for (const Ref<PeopleEquipment>& equip : _equipments)
    if (equip->Host().TemplateId() == id) return equip;
  return nullptr;
}

// If several pieces cover the type, the one put on first wins.
Ref<PeopleEquipment> PlayerSightManager::GetEquipMent(EquipType type) const {
  for (const Ref<PeopleEquipment>& equip : _equipments)
    if (equip->Covers(type)) return equip;
  return nullptr;
}

// Doesn't take off a piece of the same type, so callers must do that first. An id without
// PeopleEquipment leaves the list as it was.
void PlayerSightManager::EquipItem(const std::string& itemId) {
  const Ref<Object> object = Resources().InstanceObj(itemId, _body->Child("base_sprites"));
  const Ref<PeopleEquipment> equip = object ? object->Get<PeopleEquipment>() : nullptr;
  if (!equip) return;
  object->SetLocalPosition({});
  object->SetLocalScale({1, 1});
  equip->OnEquip(_body->Child("root"), nullptr, /*rareEquip=*/false);
  _equipments.push_back(equip);
  UpdateColors();
}

void PlayerSightManager::UpdateColors() {
  const Ref<Figure> figure = _body->Get<Figure>();
  const Ref<PlayerState> player = Player();
  const auto offers = _hairStyleMode ? UIManager::instance->GetPanel<HairStylePanel>() : nullptr;
  figure->SetColor("hair", offers ? offers->ThisHairColor() : player->ThisHairColor());
  figure->SetColor("skin", player->ThisSkinColor());
}

void PlayerSightManager::Remove(Ref<PeopleEquipment> equip) {
  if (!equip) return;
  std::erase(_equipments, equip);
  equip->Host().SetActive(false);
  Resources().DestoryInstanceObj(equip);
}

void PlayerSightManager::BeginHairStyleMode() {
  if (_hairStyleMode) return;
  _hairStyleMode = true;
  // The ids must be saved before the two removals below, or hat and hair would be missing from the
  // list.
  _save_equipments.clear();
  for (const Ref<PeopleEquipment>& equip : _equipments)
    _save_equipments.push_back(equip->Host().TemplateId());
  UnEquipItem(EquipType::MAO_ZI_);
  UnEquipItem(EquipType::TOU_FA);
}

void PlayerSightManager::EndHairStyleMode() {
  if (!_hairStyleMode) return;
  // Cleared first, so that UpdateColors, called by EquipItem below, uses the player's own hair
  // colour again.
  _hairStyleMode = false;
  UnEquipItem(EquipType::TOU_FA);
  // Pieces still worn are skipped. With a coat, a hat and hair saved, the coat stays and the other
  // two are created anew.
  for (const std::string& id : _save_equipments)
    if (!GetEquipMent(id)) EquipItem(id);
  _save_equipments.clear();
}

void PlayerSightManager::Describe(Fields& fields) { FIELDS(_obj_ui_sight_cam, _body); }

}  // namespace seaside
