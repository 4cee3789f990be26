#pragma once
#include "engine/draw/Pixels.h"

#include <vector>

namespace seaside {

struct Picture;

// Texture pages that many small pictures share. They stand on shelves of about their height (shelf packing).
// Where free room is scarce, the atlas evicts what nobody has seen for longest (LRU): that picture is no
// longer drawn, until somebody adds it again.
class TextureAtlas {
 public:
  static constexpr int kWhite = 4;      // a white square in the corner of every shared page
  static constexpr int kLarge = 400;    // pixels; larger pictures have pages of their own
  static constexpr int64_t kKept = 60;  // frames for which a picture stays after it was last seen

  // The shared pages have these heights. They are made when they are needed.
  TextureAtlas(int width, std::vector<int> heights, Device::Use use)
      : _width(width), _heights(std::move(heights)), _use(use) {}

  struct Place {
    int page, x, y;
    Vec2 pageSize;
  };
  // What finds no room has a page of its own. Pixels without a picture are never evicted.
  Place Add(Bitmap pixels, Picture* picture = nullptr, int64_t frame = 0);
  Place AddAlone(Bitmap pixels, Picture* picture);
  void Remove(const Picture& picture);
  void EvictAlone(int64_t frame);  // shared pages need no such call
  void Clear();

  void AddPages();  // all of them at once
  int AnyPage();
  size_t PageCount() const { return _pages.size(); }
  bool IsShared(int page) const;

 private:
  static constexpr int64_t kAlways = INT64_MAX;
  // A page has shelves, and on them stand pictures; both in their order.
  struct Slot {
    int begin, end;
    Picture* picture;
    int64_t Seen() const;
  };
  struct Shelf {
    int begin, end;
    std::vector<Slot> slots;
    int64_t Seen() const { return SeenOf(slots); }
  };
  struct Page {
    int id, height;
    std::vector<Shelf> shelves;
  };
  struct Alone {
    int page;
    Picture* picture;
  };
  // Where something fits in when the parts from `first` to `last` make room.
  struct Gap {
    int begin = 0;
    size_t first = 0, last = 0;
    int64_t seen = kAlways;  // the newest of these parts; -1 without any
  };
  struct Room {
    Page* page = nullptr;
    Shelf* shelf = nullptr;  // none for a new one
    Gap gap;
  };

  template <class Parts>
  static int64_t SeenOf(const Parts& parts);
  template <class Parts>
  static Gap OldestGap(const Parts& parts, int begin, int end, int length);
  Room OldestRoom(int width, int height);
  Page& AddPage();
  static Shelf& AddShelf(Page& page, const Gap& gap, int height);
  static void Evict(Shelf& shelf, size_t first, size_t last);

  int _width;
  std::vector<int> _heights;
  Device::Use _use;
  std::vector<Page> _pages;
  std::vector<Alone> _alone;
};

}  // namespace seaside
