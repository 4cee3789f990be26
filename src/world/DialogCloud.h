#pragma once
#include "engine/scene/Component.h"

#include <string_view>

namespace seaside {

enum class DialogType {
  TXT_,
  AIXIN_,
  AIXIN_LIEKAI_,
  NEED_FEED_,
  AIXIN_TWO_,
  IN_DIALOG_,
  GAN_TAN_HAO_,
  ITEM_SPRITE,
  MAKE_ITEM_,
  ORDER_,
  SLEEP_,
  ANGRY_
};

// The bubble over a character, an animal or a machine.
class DialogCloud : public Component {
 public:
  // For so many seconds, in place of what it shows now.
  void Show(DialogType type, float seconds, std::string_view text = "") {}
  void Hide() {}
};

}  // namespace seaside
