#pragma once
#include "engine/scene/Object.h"

#include <functional>
#include <string>

namespace seaside {

using CommonVoidCallBack = std::function<void()>;

// Something the player can choose to do.
struct CommonOption {
  CommonOption() = default;
  CommonOption(std::string name, CommonVoidCallBack callback)
      : optionName(std::move(name)), optionCallback(std::move(callback)) {}

  std::string optionName;  // translated when shown
  CommonVoidCallBack optionCallback;
  Ref<Object> reveleventItem;     // the thing it belongs to, if any
  bool isNavigationOnly = false;  // leads to other options, like "返回"
};

}  // namespace seaside
