/*
 * Dresses, colours and poses a figure for a scene. Clothes are created as objects in a container
 * and then fitted by their own component, while colours are stored as indices and reach the figure
 * when UpdateCol runs. DressAsNewPlayer joins the two with the choices held by ConfigManager.
 */
#include "front/ShowPawn.h"

#include "characters/equipment/PeopleEquipment.h"
#include "core/ConfigManager.h"
#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Figure.h"
#include "engine/scene/Fields.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(ShowPawn);
constexpr float kFade = 0.2f;  // seconds from one pose to the next

Color At(const std::vector<Color>& colors, int index) {
  // The index becomes at least 0 before it turns unsigned, as -1 would otherwise become the
  // largest number and pick the last colour. In a list of four, -1 gives the first and 9 the last.
  return colors.empty() ? Color() : colors[std::clamp<size_t>(std::max(index, 0), 0, colors.size() - 1)];
}
}  // namespace

void ShowPawn::OnStart() {
  if (_autoPlay) OnPlay();
}

void ShowPawn::OnPlay() {
  // Without an animator the colours aren't applied either.
  if (!_animator) return;
  _animator->Play(_set_animation_id);
  if (!_set_second_animation_id.empty()) _animator->Play(_set_second_animation_id, 1);
  UpdateCol();
}

void ShowPawn::UpdateCol() {
  if (const Ref<Figure> figure = Host().GetBelow<Figure>()) Tint(*figure, _skinIndex, _hairCol);
}

void ShowPawn::Tint(Figure& figure, int skinIndex, int hairIndex) {
  const GameDataAssetConfigFile& data = TotalGameManager::instance->GamedataAssetConfigFile();
  figure.SetColor("skin", At(data.people_skin_col_list, skinIndex));
  figure.SetColor("hair", At(data.peole_hair_col_list, hairIndex));
}

// The second argument has no effect; the state's name decides the layer.
void ShowPawn::PlayAnimation(std::string_view state, int) {
  // All layers have a state "none"; only the one above the pose must change to it.
  constexpr int kUpper = 1, kWhereverItIs = -1;
  _animator->CrossFade(state, kFade, state == "none" ? kUpper : kWhereverItIs);
}

void ShowPawn::ShowDialogCloud(DialogType type, std::string_view text, float seconds) {
  if (_dialogCloud) _dialogCloud->Show(type, seconds, text);
}

void ShowPawn::SetPeopleEquipIdList(const std::vector<std::string>& ids) {
  // The list keeps just the ids of this call, without empty ones; earlier pieces aren't removed.
  _setPeopleEquipIdList.clear();
  for (const std::string& id : ids)
    if (!id.empty()) _setPeopleEquipIdList.push_back(id);
  for (const std::string& id : _setPeopleEquipIdList) {
    const Ref<Object> piece = Resources().InstanceObj(id, _equip_container);
    // An id that yields no object is left out, and the others still go on.
    if (!piece) continue;
    piece->SetLocalPosition({});
    piece->SetLocalScale({1, 1});
    if (const auto equipment = piece->Get<PeopleEquipment>()) equipment->OnEquipEditor(_root);
  }
  // One refresh after the loop serves all new pieces.
  if (const Ref<Figure> figure = Host().GetBelow<Figure>()) figure->RefreshSoon();
}

void ShowPawn::DressAsNewPlayer() {
  const ConfigManager& config = *ConfigManager::instance;
  _hairCol = config.hair_col_index;
  _skinIndex = config.skin_col_index;
  SetPeopleEquipIdList(config._start_equipments);
  UpdateCol();
}

void ShowPawn::Describe(Fields& fields) {
  FIELDS(_hairCol, _skinIndex, _set_animation_id, _set_second_animation_id, _animator, _autoPlay,
         _dialogCloud, _root, _equip_container, _setPeopleEquipIdList);
  fields.Call("PlayAnimation", [this](const Json& state) { PlayAnimation(state.AsText(), 0); });
}

}  // namespace seaside
