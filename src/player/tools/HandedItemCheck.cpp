#include "core/resources/ResourceTag.h"
#include "engine/assets/Templates.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "player/tools/HI_Tool.h"
#include "tables/ItemConfig.h"

namespace seaside {

namespace {

// Checks that everything that can be held has a template, and that every tool has an action.
const ContentCheck handedItemCheck("things in hand", [] {
  for (const std::string& id : ItemConfig::GetKeys()) {
    const std::string& hand = ItemConfig::GetData(id)->HasHandItem;
    if (hand.empty()) continue;
    const Ref<Object> made = Templates::instance().Create(hand);
    const Ref<HandedItem> held = made ? made->Get<HandedItem>() : nullptr;
    const auto* tool = dynamic_cast<HI_Tool*>(held.Get());
    if (!held || !made->Get<ResourceTag>())
      Log::Error(id + ": " + hand + " can't be held");
    else if (tool && (tool->_actionId.empty() || tool->_tool_item_id != id))
      Log::Error(id + ": " + hand + " is no tool of its own");
    if (made) made->DestroyNow();
  }
});

}  // namespace

}  // namespace seaside
