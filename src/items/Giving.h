#pragma once
#include <memory>
#include <string>

namespace seaside {

class BegItem;

std::shared_ptr<BegItem> NewStack(std::string id, int number = 1);

// Puts a stack back into the player's bag without a message, unless it doesn't fit and falls to the ground.
void GiveBack(const std::shared_ptr<BegItem>& item);

// Puts a new stack into the player's bag and shows a message: at the lower right, or a quick message.
void Give(const std::string& id, int number = 1, bool isRightDownPop = false);
// The same for a stack that the player owns already, or for money ("xian_jin"), of which `number` is the sum.
void GivePresent(const std::string& id, int number = 1);

}  // namespace seaside
