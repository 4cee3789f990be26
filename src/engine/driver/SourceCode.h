#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Reads the game's own code for content checks, if its folder lies beside the content. So an id that no
// content has, and a key that no code reads, are named before a player comes upon them.
namespace SourceCode {

struct Id {
  std::string text;   // "*" stands for what the code inserts or adds
  std::string where;  // file and line
};
// All texts in quotes that the game gives to functions as the parameter of this name: "itemId" finds "ke_le"
// in Give("ke_le", 2), because Give is declared with an itemId. "item_id" counts as the same name.
const std::vector<Id>& IdsFor(std::string_view parameter);

// Reports each of those that is none of the `known` ids. `kind` is a word for the message.
void CheckIds(std::string_view parameter, const std::vector<std::string>& known, const char* kind);
template <class Ids>
void CheckIds(std::string_view parameter, const Ids& known, const char* kind) {
  CheckIds(parameter, std::vector<std::string>(known.begin(), known.end()), kind);
}

// Whether the code has the text in quotes, or a described field of that name. True if there is no code.
bool Names(std::string_view text);

}  // namespace SourceCode

}  // namespace seaside
