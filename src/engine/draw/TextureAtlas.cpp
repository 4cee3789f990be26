/*
 * Finds places for pictures on shared texture pages and keeps account of who stands where. Add
 * asks OldestRoom for the gap that costs least, and prefers free room, then a new page, then the
 * place of long unseen pictures, and at last a page for the picture alone. The atlas reads
 * Picture::seen to judge age, and sets Picture::page to kNotDrawn when a picture loses its place;
 * the new place is only returned to the caller. Slots and shelves must stay sorted by position,
 * since gaps are measured between neighbours.
 */
#include "engine/draw/TextureAtlas.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Screen.h"

#include <algorithm>

namespace seaside {

int64_t TextureAtlas::Slot::Seen() const { return picture ? picture->seen : kAlways; }

template <class Parts>
int64_t TextureAtlas::SeenOf(const Parts& parts) {
  // An empty shelf yields -1 and so counts as free room.
  int64_t seen = -1;
  for (const auto& part : parts) seen = std::max(seen, part.Seen());
  return seen;
}

// The gap for something of this length whose parts nobody has seen for longest.
template <class Parts>
TextureAtlas::Gap TextureAtlas::OldestGap(const Parts& parts, int begin, int end, int length) {
  // Tries a gap after each part, and widens it over the following parts until the length fits.
  // With parts 0 to 40 (seen 5) and 40 to 90 (seen 9) in a range of 100, a length of 40 replaces
  // the first part alone, with seen 5. A gap costs as much as its newest part, and the search ends
  // at the first one that costs nothing.
  Gap oldest;
  for (size_t first = 0; first <= parts.size() && oldest.seen >= 0; ++first) {
    const int from = first == 0 ? begin : parts[first - 1].end;
    int64_t seen = -1;
    // The index can't pass the last part: there the gap reaches to the end, and that is long
    // enough by the first condition. Parts seen kAlways are never below the best so far, so they
    // are never chosen.
    for (size_t last = first; from + length <= end && seen < oldest.seen; ++last) {
      if ((last == parts.size() ? end : parts[last].begin) - from >= length) {
        oldest = {from, first, last, seen};
        break;
      }
      seen = std::max(seen, parts[last].Seen());
    }
  }
  return oldest;
}

// On a shelf that is high enough but not wastefully so, or on a new one.
TextureAtlas::Room TextureAtlas::OldestRoom(int width, int height) {
  Room oldest;
  // The comparison is strict, so among equals the first one found stays. The pointers hold only
  // until pages or shelves are added.
  const auto compare = [&](Page& page, Shelf* shelf, const Gap& gap) {
    if (gap.seen < oldest.gap.seen) oldest = {&page, shelf, gap};
  };
  for (Page& page : _pages) {
    for (Shelf& shelf : page.shelves) {
      const int room = shelf.end - shelf.begin;
      // A picture 40 high accepts shelves from 40 to 58.
      if (room >= height && room <= height + height / 4 + 8)
        compare(page, &shelf, OldestGap(shelf.slots, 0, _width, width));
      if (oldest.gap.seen < 0) return oldest;
    }
    // Shelves begin below the white square, which therefore is never overwritten.
    compare(page, nullptr, OldestGap(page.shelves, kWhite, page.height, height));
  }
  return oldest;
}

TextureAtlas::Place TextureAtlas::Add(Bitmap pixels, Picture* picture, int64_t frame) {
  const int width = pixels.width, height = pixels.height;
  // Only the first height is checked, so later pages must not be lower than that one.
  if (width > _width || height > _heights.front() - kWhite) return AddAlone(std::move(pixels), picture);
  Room room = OldestRoom(width, height);
  const bool isFree = room.gap.seen < 0, mayGrow = _pages.size() < _heights.size();
  // Free room, at -1, passes at any frame. At frame 1000, pictures last seen before frame 940 may
  // go; in the first 60 frames, none may.
  const bool isLongUnseen = room.gap.seen < std::max<int64_t>(frame - kKept, 0);
  if (!mayGrow && !isLongUnseen) return AddAlone(std::move(pixels), picture);
  // As long as another page may be made, nobody is evicted. The old room is replaced as a whole,
  // because adding a page can move the others in memory.
  if (mayGrow && !isFree) room = {&AddPage(), nullptr, {kWhite, 0, 0, -1}};
  if (!room.shelf) {
    room.shelf = &AddShelf(*room.page, room.gap, height);
    // The gap described shelves until now; on the new, empty shelf the picture becomes slot 0 at x
    // = 0.
    room.gap = {};
  }
  const int x = room.gap.begin, y = room.shelf->begin;
  // Evicting first leaves gap.first as the index at which the new slot keeps the order from left
  // to right.
  Evict(*room.shelf, room.gap.first, room.gap.last);
  std::vector<Slot>& slots = room.shelf->slots;
  slots.insert(slots.begin() + static_cast<ptrdiff_t>(room.gap.first), {x, x + width, picture});
  Screen::instance().GetDevice().UpdatePage(room.page->id, x, y, width, height, pixels.pixels.data());
  return {room.page->id, x, y, {static_cast<float>(_width), static_cast<float>(room.page->height)}};
}

TextureAtlas::Place TextureAtlas::AddAlone(Bitmap pixels, Picture* picture) {
  // Taken before the pixels are moved away.
  const Vec2 size{static_cast<float>(pixels.width), static_cast<float>(pixels.height)};
  _alone.push_back({Screen::instance().GetDevice().AddPage(std::move(pixels), _use), picture});
  return {_alone.back().page, 0, 0, size};
}

TextureAtlas::Page& TextureAtlas::AddPage() {
  Device& device = Screen::instance().GetDevice();
  // Callers must make sure that a height is left, since the number of pages is the index.
  const int height = _heights[_pages.size()];
  _pages.push_back({device.AddPage(_width, height, _use), height, {}});
  const std::vector<Rgba> white(kWhite * kWhite, ~Rgba{0});
  device.UpdatePage(_pages.back().id, 0, 0, kWhite, kWhite, white.data());
  return _pages.back();
}

// In the place of those in the gap.
TextureAtlas::Shelf& TextureAtlas::AddShelf(Page& page, const Gap& gap, int height) {
  const auto begin = page.shelves.begin() + static_cast<ptrdiff_t>(gap.first),
             end = page.shelves.begin() + static_cast<ptrdiff_t>(gap.last);
  // The pictures must learn that they are no longer drawn before their shelves are erased. The new
  // shelf is just as high as its first picture, and what remains of the gap stays free.
  for (auto old = begin; old != end; ++old) Evict(*old, 0, old->slots.size());
  return *page.shelves.insert(page.shelves.erase(begin, end), {gap.begin, gap.begin + height, {}});
}

// Changes only the records: the old pixels stay on the page until something else is written over
// them.
void TextureAtlas::Evict(Shelf& shelf, size_t first, size_t last) {
  const auto begin = shelf.slots.begin() + static_cast<ptrdiff_t>(first),
             end = shelf.slots.begin() + static_cast<ptrdiff_t>(last);
  for (auto slot = begin; slot != end; ++slot)
    if (slot->picture) slot->picture->page = Picture::kNotDrawn;
  shelf.slots.erase(begin, end);
}

void TextureAtlas::Remove(const Picture& picture) {
  // A page of its own is given back to the device, while a shared page stays and merely gets a
  // free slot.
  if (const auto own = std::ranges::find(_alone, &picture, &Alone::picture); own != _alone.end()) {
    Screen::instance().RemovePage(own->page);
    own->picture->page = Picture::kNotDrawn;
    _alone.erase(own);
    return;
  }
  for (Page& page : _pages)
    for (Shelf& shelf : page.shelves)
      for (size_t i = 0; i < shelf.slots.size(); ++i)
        if (shelf.slots[i].picture == &picture) return Evict(shelf, i, i + 1);
}

// The longest unseen go first, while there are too many of them. Small ones, which found no room on the
// shared pages, all go: next time there may be some.
void TextureAtlas::EvictAlone(int64_t frame) {
  constexpr float kMostUnseen = 2 << 20;  // pixels
  // Collected first, because Remove erases from _alone.
  std::vector<const Picture*> unseen;
  for (const Alone& one : _alone)
    if (one.picture && one.picture->seen < frame - kKept) unseen.push_back(one.picture);
  // The newest come first and use up the allowance, so the oldest exceed it. Of three unseen
  // pictures of 1024 by 1024, two fill the 2097152 pixels exactly and stay, and the third goes.
  std::ranges::sort(unseen, std::greater(), &Picture::seen);
  float pixels = 0;
  for (const Picture* picture : unseen) {
    const Vec2 size = picture->size * picture->density;
    pixels += size.x * size.y;
    if (pixels > kMostUnseen || std::max(size.x, size.y) <= kLarge) Remove(*picture);
  }
}

void TextureAtlas::Clear() {
  for (Page& page : _pages) {
    for (Shelf& shelf : page.shelves) Evict(shelf, 0, shelf.slots.size());
    Screen::instance().RemovePage(page.id);
  }
  for (const Alone& one : _alone) {
    if (one.picture) one.picture->page = Picture::kNotDrawn;
    Screen::instance().RemovePage(one.page);
  }
  // With no pages left, the next one is made with the first height again.
  _pages.clear();
  _alone.clear();
}

void TextureAtlas::AddPages() {
  while (_pages.size() < _heights.size()) AddPage();
}

int TextureAtlas::AnyPage() { return _pages.empty() ? AddPage().id : _pages.back().id; }

bool TextureAtlas::IsShared(int page) const { return std::ranges::count(_pages, page, &Page::id) > 0; }

}  // namespace seaside
