/*
 * Small helpers for item code: make a counted stack, show why something is refused, and pass the
 * player's thoughts to the dialogue box.
 */
#include "items/ItemTools.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/audio/CommonSoundPlayer.h"
#include "items/bags/BegItem.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"

namespace seaside::items {

std::shared_ptr<BegItem> NewStack(std::string id, int number) {
  const auto stack = std::make_shared<BegItem>(std::move(id));
  stack->number = number;
  return stack;
}

// A caller can show the reason and leave in one statement: return Refuse(why).
bool Refuse(std::string_view why) {
  CommonUIUtils::AddQuickMsg(why);
  return false;
}

void Think(talk::Page page, const talk::Answers& answers) {
  talk::Say(Word("self"), std::move(page), answers);
}

}  // namespace seaside::items
