#pragma once
#include "engine/base/Owner.h"
#include "engine/scene/Object.h"

#include <functional>
#include <string>

namespace seaside {

using CommonVoidCallBack = std::function<void()>;

// Makes a callback that does nothing once `owner` is gone. An option can outlive what offered it.
inline CommonVoidCallBack While(Owner owner, CommonVoidCallBack call) {
  return [owner = std::move(owner), call = std::move(call)] {
    if (!owner.IsGone()) call();
  };
}

// An option that the player can choose, and the function that runs then.
struct CommonOption {
  CommonOption() = default;
  CommonOption(std::string name, CommonVoidCallBack callback)
      : optionName(std::move(name)), optionCallback(std::move(callback)) {}

  std::string optionName;  // translated when shown
  CommonVoidCallBack optionCallback;
  Ref<Object> reveleventItem;     // the thing that offers the option, if any
  bool isNavigationOnly = false;  // leads to other options, like "返回"
};

}  // namespace seaside
