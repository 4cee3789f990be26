#pragma once
#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <string>
#include <string_view>

namespace seaside {

// Helpers for cells. Any part of a cell may be missing in its template.
inline void SetText(const Ref<Label>& label, std::string text) {
  if (label) label->SetText(std::move(text));
}
// Hides the image if there is no picture.
inline void SetSprite(const Ref<Image>& image, const Picture* sprite) {
  if (!image) return;
  image->SetSprite(sprite);
  image->SetEnabled(sprite != nullptr);
}

// Puts the text on one line. "..." replaces what exceeds the width of `room` Chinese characters; other
// letters count half.
std::string Shorten(std::string_view text, float room);

}  // namespace seaside
