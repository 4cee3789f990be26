/*
 * Lays a picture and its smaller copies out in one bitmap, and later turns their places on a
 * texture page into the shares that drawing uses. The constructor fixes the layout and copies the
 * pixels; Show needs only the layout, so the pixels may have been moved away by then. Trim comes
 * before both: it cuts off empty edges, and the share it returns belongs in `painted`, from which
 * Show finds where the uncut picture would lie.
 */
#include "engine/draw/Mipmaps.h"

#include "engine/draw/Picture.h"

#include <algorithm>

namespace seaside {

Mipmaps::Mipmaps(Bitmap picture, Vec2 size, bool isLarge)
    : density(static_cast<float>(picture.width) / size.x) {
  const bool isWide = picture.width > picture.height;
  std::vector<Bitmap> copies{std::move(picture)};
  while (!isLarge && copies.size() < Picture::kCopies) copies.push_back(copies.back().Half());
  // A picture of 256 by 128 lies at (2, 2) and its first copy below it at (2, 134), because y
  // grows by 128 + 2 * 2. Further copies follow to the right.
  int x = kBleed, y = kBleed, width = 0, height = 0;
  for (size_t copy = 0; copy < copies.size(); ++copy) {
    const Bitmap& one = copies[copy];
    width = std::max(width, x + one.width + kBleed);
    height = std::max(height, y + one.height + kBleed);
    levels.push_back({x, y, one.width, one.height});
    // The first mipmap lies beside the picture, the others go on from there in a row.
    if ((copy == 0) == isWide)
      y += one.height + 2 * kBleed;
    else
      x += one.width + 2 * kBleed;
  }
  pixels = Bitmap(width, height);
  for (size_t copy = 0; copy < copies.size(); ++copy)
    pixels.PutWithBleed(copies[copy], levels[copy].x, levels[copy].y, kBleed);
}

void Mipmaps::Show(Picture& picture, const TextureAtlas::Place& place) const {
  picture.page = place.page;
  picture.density = density;
  picture.painted = painted;
  const auto share = [&place](int right, int down) {
    return Vec2{static_cast<float>(place.x + right) / place.pageSize.x,
                static_cast<float>(place.y + down) / place.pageSize.y};
  };
  for (size_t i = 0; i < Picture::kCopies; ++i) {
    // A large picture has a single level, which then serves for the smaller copies too.
    const Level& level = levels[std::min(i, levels.size() - 1)];
    Box& uv = i == 0 ? picture.uv : picture.smaller[i - 1];
    uv = Box{share(level.x, level.y), share(level.x + level.width, level.y + level.height)};
    // Where the whole would lie
    const Vec2 size = painted.Size(), whole{uv.Size().x / size.x, uv.Size().y / size.y};
    // If 0.25 to 0.75 is painted and lies at 0.1 to 0.2 of the page, the whole is 0.2 long and
    // runs from 0.05 to 0.25.
    uv.min = uv.min - painted.min * whole;
    uv.max = uv.min + whole;
  }
}

// It begins and ends where the pixels of all mipmaps do.
Box Trim(Bitmap& pixels) {
  constexpr int kStep = 1 << (Picture::kCopies - 1);
  int left = pixels.width, top = pixels.height, right = 0, bottom = 0;
  for (int y = 0; y < pixels.height; ++y) {
    for (int x = 0; x < pixels.width; ++x) {
      if (pixels.At(x, y) == 0) continue;
      left = std::min(left, x), right = std::max(right, x + 1);
      top = std::min(top, y), bottom = y + 1;
    }
  }
  left = std::min(left, right) / kStep * kStep, top = std::min(top, bottom) / kStep * kStep;
  // With a step of 4, a right edge at 21 moves to 24, and so does one at 20, which leaves an empty
  // margin where the picture has room for it. A picture without any paint keeps one step.
  right = std::min((right / kStep + 1) * kStep, pixels.width);
  bottom = std::min((bottom / kStep + 1) * kStep, pixels.height);
  Bitmap part(right - left, bottom - top);
  for (int y = 0; y < part.height; ++y)
    for (int x = 0; x < part.width; ++x) part.At(x, y) = pixels.At(left + x, top + y);
  const auto width = static_cast<float>(pixels.width), height = static_cast<float>(pixels.height);
  pixels = std::move(part);
  return {{static_cast<float>(left) / width, static_cast<float>(top) / height},
          {static_cast<float>(right) / width, static_cast<float>(bottom) / height}};
}

}  // namespace seaside
