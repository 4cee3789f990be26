#pragma once
#include "core/Game.h"
#include "dialog/Talk.h"

#include <memory>
#include <string>
#include <string_view>

namespace seaside {

class BegItem;
class TBeg;

// Short ways to what the code around items keeps asking for.
namespace items {

std::shared_ptr<BegItem> NewStack(std::string id, int number = 1);
bool Refuse(std::string_view why);                               // tells the player, and is false
void Think(talk::Page page, const talk::Answers& answers = {});  // the player, in the dialogue box

}  // namespace items
}  // namespace seaside
