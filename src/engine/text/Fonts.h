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
  // Sets the language for characters that differ between China, Japan and Korea: "zh-CN", "zh-TW", "ja",
  // "ko".
  static void SetLanguage(std::string_view language);
  static const std::string& Language();
  // Throws if a required font isn't installed.
  static void CheckInstalled();

  // For TextLayout: the characters that are drawn as one, such as a letter with its accents, or an emoji that
  // consists of several characters.
  using Shape = uint32_t;
  static Shape ShapeOf(std::u32string_view characters);
  // Its width at size 1.
  static float Width(Shape shape, bool isBold);

  struct Image {
    int page = -1;  // -1 if there is nothing to draw
    Box uv;         // on the page, y down
    Box box;        // at size 1, from the pen on the base line, y up
    bool isColored = false;
  };
  static Image ImageOf(Shape shape, bool isBold, float size, float outline);

  // Changes when earlier widths and images are no longer valid.
  static uint32_t WidthVersion();
  static uint32_t ImageVersion();
};

}  // namespace seaside
