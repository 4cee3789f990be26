/*
 * Makes stacks and hands them to the player, through the main bag directly or through
 * `CommonUIUtils::AddItemToPlayer`.
 */
#include "items/Giving.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "items/bags/TBeg.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

std::shared_ptr<BegItem> NewStack(std::string id, int number) {
  const auto stack = std::make_shared<BegItem>(std::move(id));
  stack->number = number;
  return stack;
}

void GiveBack(const std::shared_ptr<BegItem>& item) {
  // The second way is taken only if the bag refuses the stack.
  if (!MainBag()->AddItem(item)) CommonUIUtils::AddItemToPlayer(item);
}

void Give(const std::string& id, int number, bool isRightDownPop) {
  CommonUIUtils::AddItemToPlayer(NewStack(id, number), isRightDownPop);
}

void GivePresent(const std::string& id, int number) {
  const auto item = std::make_shared<BegItem>(id, Player());
  // Money carries its sum in `_add_intval`; other items carry theirs as the stack's number, raised
  // to at least 1.
  if (id == "xian_jin")
    item->_add_intval = number;
  else
    item->number = std::max(number, 1);
  CommonUIUtils::AddItemToPlayer(item);
}

}  // namespace seaside
