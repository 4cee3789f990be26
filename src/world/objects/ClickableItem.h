#pragma once
#include "engine/scene/Component.h"

#include <functional>

namespace seaside {

// Calls a function when the player clicks the object.
class ClickableItem : public Component {
 public:
  using ClickableItemFunc = std::function<void()>;
  ClickableItemFunc clickableItemFunc;

  void OnClick() {
    if (clickableItemFunc) clickableItemFunc();
  }
  void Describe(Fields& fields) override;
};

// A lamp that a click turns on and off.
class ClickableLight : public Component {
 public:
  bool IsOn() const { return _isOn; }
  void SetIsOn(bool isOn);
  void Init();
  virtual void UpdateIsOnStatus();

  void Describe(Fields& fields) override;
  void OnStart() override;

 private:
  Ref<ClickableItem> _clickableItem;
  Ref<Object> _light2d;  // the lamp's glow; may be absent
  Ref<Object> _sprite_on, _sprite_off;
  bool _isOn = false, _autoInit = false, _hasInit = false;
};

}  // namespace seaside
