/*
 * Connects clicks to a lamp: Init puts a function into the ClickableItem, and each click then
 * flips _isOn and updates what is shown.
 */
#include "world/objects/ClickableItem.h"

#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(ClickableItem);
REGISTER_COMPONENT(ClickableLight);

void ClickableItem::Describe(Fields& fields) {
  fields.Call("OnClick", [this] { OnClick(); });
}

void ClickableLight::OnStart() {
  if (_autoInit) Init();
}

void ClickableLight::Init() {
  // A second call, such as from OnStart after a manual Init, changes nothing.
  if (_hasInit) return;
  _hasInit = true;
  UpdateIsOnStatus();
  // The function tests its Ref to the lamp, so a click after the lamp is gone does nothing.
  if (_clickableItem)
    _clickableItem->clickableItemFunc = [lamp = Ref<ClickableLight>(this)] {
      if (lamp) lamp->SetIsOn(!lamp->_isOn);
    };
}

void ClickableLight::SetIsOn(bool isOn) {
  _isOn = isOn;
  UpdateIsOnStatus();
}

void ClickableLight::UpdateIsOnStatus() {
  SetShown(_light2d, _isOn);
  SetShown(_sprite_on, _isOn);
  SetShown(_sprite_off, !_isOn);
}

void ClickableLight::Describe(Fields& fields) {
  FIELDS(_clickableItem, _light2d, _sprite_on, _sprite_off, _isOn, _autoInit);
}

}  // namespace seaside
