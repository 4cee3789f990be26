#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace seaside {

// Reads the game's own code for content checks, if its folder lies beside the content. So an id that no
// content has, and a key that no code reads, are named before a player comes upon them.
namespace SourceCode {

// Reports what looks like a mistyped id: a text in quotes that stands only once in the code and nowhere in
// the content, but is one letter, or two swapped ones, away from one that stands somewhere. And a key that
// stands only in an ArchiveLoad, so that nothing saves it. A line whose id is meant so ends with "// sic".
void CheckIds();

// Reports each text in quotes that the code gives to this function, but that isn't there. For functions that
// do nothing with an unknown id: among plain words, such as "click", CheckIds finds no slip.
void CheckCalls(const std::string& function, const std::function<bool(std::string_view)>& isThere);

// Whether the code has the text in quotes, or a described field of that name. True if there is no code.
bool Names(std::string_view text);

}  // namespace SourceCode

}  // namespace seaside
