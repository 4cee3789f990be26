#include "ui/cells/CellParts.h"

#include "engine/base/Text.h"

namespace seaside {

std::string Shorten(std::string_view text, float room) {
  std::u32string letters = ToUtf32(text);
  for (size_t i = 0; i < letters.size(); ++i) {
    if (const size_t end = letters[i] == U'<' ? letters.find(U'>', i) : letters.npos; end != letters.npos) {
      i = end;  // skips a tag: a part of one would be shown as text
      continue;
    }
    if (letters[i] == U'\n') letters[i] = U' ';
    room -= letters[i] < 0x1100 ? 0.5f : 1;
    if (room >= 0) continue;
    // Rather cuts after a sentence or a word
    for (const std::u32string_view end : {U". ", U"! ", U"? ", U"。", U"！", U"？", U" "})
      if (const size_t at = letters.rfind(end, i); at != letters.npos && at > i / 2) {
        i = at;
        break;
      }
    while (i > 0 && (letters[i - 1] == U' ' || letters[i - 1] == U'.' || letters[i - 1] == U',')) --i;
    return ToUtf8(letters.substr(0, i)) + "...";
  }
  return ToUtf8(letters);
}

}  // namespace seaside
