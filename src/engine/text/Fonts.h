#pragma once
#include "engine/base/Vector.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace seaside {

// The fonts of content/settings/fonts.json, each opened when a text first needs it. Measuring needs no
// screen; shapes become pixels when they are first drawn. A size is the height of a full-width character.
class Fonts {
 public:
  // Decides how characters look that China, Japan and Korea write differently: "zh-CN", "zh-TW", "ja", "ko".
  static void SetLanguage(std::string_view language);
  static const std::string& Language();
  // Throws when one that the game can't do without is not installed.
  static void CheckInstalled();
  // The one that has coloured pictures; any thread.
  static const std::string& EmojiFile();

  // For TextLayout. What draws as one: a character, a letter with its accents, an emoji of several
  // characters.
  using Shape = uint32_t;
  static Shape ShapeOf(std::u32string_view characters);
  // Its width at size 1.
  static float Width(Shape shape, bool isBold);

  struct Image {
    int page = -1;  // -1: nothing to see
    Box uv;         // on the page, y down
    Box box;        // at size 1, from the pen on the base line, y up
    bool isColored = false;
  };
  static Image ImageOf(Shape shape, bool isBold, float size, float outline);

  // Widths or images from before a change of these are no longer good.
  static uint32_t WidthVersion();
  static uint32_t ImageVersion();
};

}  // namespace seaside
