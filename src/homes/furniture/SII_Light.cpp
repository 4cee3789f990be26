/*
 * Runs the switchable lamps and curtains and keeps what is drawn in step with their on/off flag.
 * Using a lamp, loading a save and taking the lamp away go through SetIsOn, which swaps the lit
 * and unlit objects and adjusts the light total of the scene above the lamp. Curtains follow a
 * similar pattern without touching a scene total, and SII_Lamp only publishes its flag as a field.
 */
#include "homes/furniture/SII_Light.h"

#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "dialog/FateManager.h"
#include "engine/scene/Fields.h"
#include "homes/Uses.h"
#include "world/BaseScene.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_Light);
REGISTER_COMPONENT(SII_Curtain);
REGISTER_COMPONENT(SII_Lamp);

}  // namespace

void SII_Light::InitFunc() {
  SceneInteractItem::InitFunc();
  ShowLight();
}

void SII_Light::SetIsOn(bool isOn) {
  // std::exchange stores the new state and returns the old one, so a repeated call ends here.
  // Otherwise switching on twice would add 0.6 to the scene twice, and switching off once would
  // take back only half.
  if (std::exchange(_isOn, isOn) == isOn) return;
  ShowLight();
  if (OwningSceneIsShow()) PlaySound("on_off");  // else all switches of the town would be heard at nightfall
  if (const Ref<BaseScene> scene = Host().GetAbove<BaseScene>())
    scene->SetLightOnCountRatio(scene->LightOnCountRatio() + (isOn ? _light_ratio : -_light_ratio));
}

void SII_Light::ShowLight() {
  SetShown(_lightObj, _isOn);
  SetShown(_lightOffObj, !_isOn);
}

void SII_Light::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  SetIsOn(!_isOn);
  Story().AddMark("has_use_light");
}

std::vector<CommonOption> SII_Light::GetMainScreenOptions(Ref<PawnController> pawn) {
  if (!_directMainScreenOptions) return SceneInteractItem::GetMainScreenOptions(pawn);
  // Several lamps can stand side by side.
  const std::string text =
      _OwnBegItemId.empty()
          ? SwitchName()
          : GText::GFormat("{0}：{1}", {GText::GetLocalizeText(SwitchName()), GetTxtName()});
  return {CommonOption(text, While(this, [this, pawn] {
                         OnSceneInteractItemSelected(pawn, /*enableDirectInvokeOption=*/false);
                       }))};
}

void SII_Light::OnRemovePlaced() {
  SceneInteractItem::OnRemovePlaced();
  // Takes the lamp's share out of the scene's total. An unlit lamp has no share, and SetIsOn
  // returns at once.
  SetIsOn(false);
}

Json SII_Light::ArchiveSave() {
  Json record = SceneInteractItem::ArchiveSave();
  record["is_on"] = _isOn;
  return record;
}

void SII_Light::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  // Goes through SetIsOn so that a lamp loaded as lit also counts in the scene's total. A record
  // without the key keeps the current state.
  SetIsOn(json.Get("is_on", _isOn));
}

void SII_Light::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_light_ratio, _isOn, _lightObj, _lightOffObj);
}

void SII_Curtain::InitFunc() {
  SceneInteractItem::InitFunc();
  ShowCloth();
}

void SII_Curtain::SetIsOn(bool isOn) {
  if (std::exchange(_isOn, isOn) == isOn) return;
  ShowCloth();
  PlaySound("on_off");
}

void SII_Curtain::ShowCloth() {
  SetShown(_obj_on, _isOn);
  SetShown(_obj_off, !_isOn);
}

void SII_Curtain::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  SetIsOn(!_isOn);
  PlaySound("curtain_0");
}

Json SII_Curtain::ArchiveSave() {
  Json record = SceneInteractItem::ArchiveSave();
  record["is_on"] = _isOn;
  return record;
}

void SII_Curtain::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  // Set directly, unlike in SII_Light, so that loading makes no switching sound.
  _isOn = json.Get("is_on", _isOn);
  ShowCloth();
}

void SII_Curtain::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_isOn, _obj_on, _obj_off);
}

void SII_Lamp::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_isOn);
}

}  // namespace seaside
