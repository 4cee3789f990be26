#pragma once
#include "core/Game.h"
#include "dialog/Talk.h"

#include <memory>
#include <string>
#include <string_view>

namespace seaside {

class BegItem;
class TBeg;

// Short functions for what code about items needs often.
namespace items {

std::shared_ptr<BegItem> NewStack(std::string id, int number = 1);
bool Refuse(std::string_view why);  // shows the text and returns false
// Shows the player's thoughts in the dialogue box.
void Think(talk::Page page, const talk::Answers& answers = {});

}  // namespace items
}  // namespace seaside
