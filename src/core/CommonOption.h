#pragma once
#include "engine/base/Owner.h"
#include "engine/scene/Object.h"

#include <functional>
#include <string>
#include <string_view>

namespace seaside {

using CommonVoidCallBack = std::function<void()>;

// Makes a callback that does nothing once `owner` is gone. An option can outlive what offered it.
inline CommonVoidCallBack While(Owner owner, CommonVoidCallBack call) {
  return [owner = std::move(owner), call = std::move(call)] {
    if (!owner.IsGone()) call();
  };
}

// A question opens on its first wanted answer, for which a task waits; else on the first plain one. So
// whoever reads on with a key loses nothing.
enum class AnswerKind {
  Wanted,  // also every answer with a star
  Plain,
  Costly,  // takes money, goods, strength, a day or somebody's heart
};
inline AnswerKind KindOf(std::string_view text, AnswerKind kind) {
  return text.find('*') == text.npos ? kind : AnswerKind::Wanted;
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
  AnswerKind kind = AnswerKind::Plain;
  bool isWayOut = false;  // the key "Cancel" chooses it; also every option without a callback
};

inline CommonOption Costly(CommonOption option) {
  option.kind = AnswerKind::Costly;
  return option;
}

inline CommonOption WayOut(CommonOption option) {
  option.isWayOut = true;
  return option;
}

}  // namespace seaside
