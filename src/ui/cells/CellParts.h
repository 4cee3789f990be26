#pragma once
#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <string>
#include <string_view>

namespace seaside {

// For cells, of which any part may be missing in a template.
inline void SetShown(const Ref<Object>& part, bool isShown) {
  if (part) part->SetActive(isShown);
}
inline void SetText(const Ref<Label>& label, std::string text) {
  if (label) label->SetText(std::move(text));
}
// Without a picture nothing is seen.
inline void SetSprite(const Ref<Image>& image, const Picture* sprite) {
  if (!image) return;
  image->SetSprite(sprite);
  image->SetEnabled(sprite != nullptr);
}

// In one line, and "..." for what goes beyond so many Chinese characters; other letters are half as wide.
std::string Shorten(std::string_view text, float room);

}  // namespace seaside
