#include "engine/draw/Picture.h"

#include "engine/base/Log.h"
#include "engine/draw/PictureCatalogue.h"
#include "engine/draw/PictureComposer.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Screen.h"
#include "engine/time/Crew.h"
#include "engine/time/Tasks.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <atomic>
#include <cmath>
#include <cstring>
#include <ctime>
#include <deque>
#include <limits>
#include <set>
#include <thread>
#include <unordered_set>

namespace seaside {

namespace {

constexpr int kPageWidth = 2048;
// Of the shared pages (the texture atlas), 8 KB a row. Few large ones need few draw calls. What finds no room
// has a page of its own.
constexpr int kPageHeights[] = {2048, 2048, 1024};
constexpr size_t kMostPages = std::size(kPageHeights);
constexpr int kMostUnseen = 4 << 20;   // pixels of large pictures that nobody sees any more
constexpr int64_t kKept = 60;          // frames for which a picture stays after it was last seen or expected
constexpr int kMostInWork = 2;         // tasks at a time, so that others needn't wait
constexpr float kMostATask = 1 << 18;  // picture pixels after which a task takes no more pictures
constexpr int kMostAFrame = 1 << 18;   // pixels after which a frame puts no more onto pages
constexpr int kBleed = 2;              // repeated edge pixels, so that neighbours never show
constexpr int kLarge = 400;            // page pixels; larger pictures have pages of their own
constexpr int kWhite = 4;              // a white square in the corner of every page
constexpr std::string_view kNotFound = "texture_not_found";

// More than the screen shows at the usual distance, so that it stays sharp closer up.
constexpr float kLeastSharp = 1.5f;
float SharpDensity() {
  return std::clamp(static_cast<float>(Screen::instance().Height()) / 480, kLeastSharp, 2.f);
}

// A picture so large that it is a backdrop needs less.
float SharpestFor(Vec2 size, float sharp) {
  const float longest = std::max({size.x, size.y, 1.f}), shortest = std::max(std::min(size.x, size.y), 1.f);
  const float fits =
      std::min((kPageWidth - 2 * kBleed) / longest, (kPageWidth * 0.66f - 4 * kBleed) / shortest);
  return std::min(std::clamp(1024 / longest, 1.f, sharp), fits);
}

// Large ones, which fill the memory, are only as sharp as they are seen.
float DensityFor(Vec2 size, float sharpest, float scale) {
  if (std::max(size.x, size.y) * sharpest <= kLarge) return sharpest;
  return std::min(std::max(0.5f, std::ceil(scale * 4 - 0.4f) / 4), sharpest);
}

// A picture and its smaller copies (mipmaps), as they lie on a page. Large ones have none: they are composed
// as they are seen.
struct Sheet {
  struct Part {
    int x, y, width, height;  // of the picture itself, inside its bleed
  };
  std::vector<Part> parts;
  Bitmap pixels;
  bool IsLarge() const { return parts.size() == 1; }
  float density = 1;
  Box painted{{0, 0}, {1, 1}};
};

Sheet MakeSheet(Bitmap pixels, Vec2 pictureSize, size_t count = Picture::kCopies) {
  Sheet sheet;
  sheet.density = static_cast<float>(pixels.width) / pictureSize.x;
  const bool isWide = pixels.width > pixels.height;
  std::vector<Bitmap> copies{std::move(pixels)};
  while (copies.size() < count) copies.push_back(copies.back().Half());
  int x = kBleed, y = kBleed, width = 0, height = 0;
  for (size_t copy = 0; copy < copies.size(); ++copy) {
    const Bitmap& one = copies[copy];
    width = std::max(width, x + one.width + kBleed);
    height = std::max(height, y + one.height + kBleed);
    sheet.parts.push_back({x, y, one.width, one.height});
    // The first copy lies beside the picture, the others go on from there in a row.
    if ((copy == 0) == isWide)
      y += one.height + 2 * kBleed;
    else
      x += one.width + 2 * kBleed;
  }
  sheet.pixels = Bitmap(width, height);
  for (size_t copy = 0; copy < copies.size(); ++copy)
    sheet.pixels.PutWithBleed(copies[copy], sheet.parts[copy].x, sheet.parts[copy].y, kBleed);
  return sheet;
}

// Keeps only what has been painted on, and says which share of the whole that is. It begins and ends where
// the pixels of all smaller copies do.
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

// Adds the processor time of its scope to what this frame has waited for pictures.
class Wait {
 public:
  Wait(double& frame, double& longest) : _frame(frame), _longest(longest) {}
  ~Wait() {
    _frame += Now() - _begin;
    _longest = std::max(_longest, _frame);
  }

 private:
  static double Now() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
  }
  double &_frame, &_longest;
  double _begin = Now();
};

}  // namespace

struct Pictures::State {
  struct Entry {
    Picture picture;
    bool isMade = false;  // at run time: has a page of its own
    std::shared_ptr<Target> target = {};
  };
  // A page has shelves of different heights, and on them stand pictures; both in their order.
  struct Slot {
    int begin, end;
    Picture* picture;
    int64_t Seen() const { return picture->seen; }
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
  // Where something fits in when the parts from `first` to `last` make room.
  struct Gap {
    int begin = 0;
    size_t first = 0, last = 0;
    int64_t seen = std::numeric_limits<int64_t>::max();  // the newest of these parts; -1 without any
  };
  struct Work {
    Picture* picture;
    float scale;  // as it will be seen
    Sheet sheet = {};
  };

  PictureCatalogue catalogue;
  // Those asked for so far, and those asked for in vain.
  std::unordered_map<std::string, Entry, detail::TextHash, std::equal_to<>> entries;
  std::set<std::string, std::less<>> unknown;
  std::vector<Page> pages;
  std::vector<Picture*> alone;  // each on a page of its own
  std::deque<Work> wanted, composed;
  Crew crew;
  std::unordered_set<const Picture*> coming;  // wanted, in work or composed
  int inWork = 0;
  int64_t frame = 0;
  double wait = 0;  // of this frame
  float sharp = kLeastSharp;

  Entry* Find(std::string_view id);
  Entry& Anew(std::string_view id, int width, int height);
  template <class Parts>
  static int64_t SeenOf(const Parts& parts);
  template <class Parts>
  static Gap OldestGap(const Parts& parts, int begin, int end, int length);
  Page& AddPage();
  void Place(Picture& picture, Sheet sheet);
  void Remove(const Picture& picture);
  static void Clear(Shelf& shelf, size_t first, size_t last);
  void DropUnseen();
  static void Put(Picture& picture, const Sheet& sheet, int page, int x, int y, Vec2 pageSize);
  Sheet Compose(const Picture& picture, float scale) const;
  static Bitmap Unknown();
};

Pictures::State::Entry* Pictures::State::Find(std::string_view id) {
  if (const auto found = entries.find(id); found != entries.end()) return &found->second;
  if (!catalogue.Has(id)) return nullptr;
  Picture picture;
  picture.id = id;
  bool isSound = false;
  Guarded(
      [&] {
        const Json record = catalogue.Find(id);
        if (record.IsNull()) return;  // the catalogue has said why
        const Json& size = record.At("size");
        picture.size = {size[0].AsFloat(), size[1].AsFloat()};
        if (!(std::min(picture.size.x, picture.size.y) > 0 &&
              std::max(picture.size.x, picture.size.y) <= 8192))
          throw std::runtime_error("\"size\" must be two numbers above 0");
        if (const Json& pivot = record["pivot"]; !pivot.IsNull())
          picture.pivot = {pivot[0].AsFloat(), pivot[1].AsFloat()};
        const Json& border = record["border"];
        for (size_t side = 0; side < 4 && !border.IsNull(); ++side)
          picture.border[side] = border.IsArray() ? border[side].AsFloat() : border.AsFloat();
        picture.sharpest = SharpestFor(picture.size, sharp);
        isSound = true;
      },
      [&] { return catalogue.FileOf(id) + ": " + std::string(id); });
  return isSound ? &entries.emplace(id, Entry{picture}).first->second : nullptr;
}

template <class Parts>
int64_t Pictures::State::SeenOf(const Parts& parts) {
  int64_t seen = -1;
  for (const auto& part : parts) seen = std::max(seen, part.Seen());
  return seen;
}

// The gap for something of this length whose parts nobody has seen for longest (LRU).
template <class Parts>
Pictures::State::Gap Pictures::State::OldestGap(const Parts& parts, int begin, int end, int length) {
  Gap oldest;
  for (size_t first = 0; first <= parts.size(); ++first) {
    const int from = first == 0 ? begin : parts[first - 1].end;
    int64_t seen = -1;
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

Pictures::State::Page& Pictures::State::AddPage() {
  Device& device = Screen::instance().GetDevice();
  const int height = kPageHeights[pages.size()];
  pages.push_back({device.AddPage(kPageWidth, height, Device::Use::Remade), height, {}});
  const std::vector<Rgba> white(kWhite * kWhite, ~Rgba{0});
  device.UpdatePage(pages.back().id, 0, 0, kWhite, kWhite, white.data());
  return pages.back();
}

void Pictures::State::Clear(Shelf& shelf, size_t first, size_t last) {
  const auto begin = shelf.slots.begin() + static_cast<ptrdiff_t>(first),
             end = shelf.slots.begin() + static_cast<ptrdiff_t>(last);
  for (auto slot = begin; slot != end; ++slot) slot->picture->page = Picture::kNotDrawn;
  shelf.slots.erase(begin, end);
}

// Shelf packing in the texture atlas: on a shelf that is high enough but not wastefully so, or on a new one;
// where free room is scarce, instead of what nobody has seen for longest.
void Pictures::State::Place(Picture& picture, Sheet sheet) {
  Device& device = Screen::instance().GetDevice();
  const int width = sheet.pixels.width, height = sheet.pixels.height;
  const auto putAlone = [&] {
    alone.push_back(&picture);
    const int page = device.AddPage(std::move(sheet.pixels), Device::Use::Remade);
    Put(picture, sheet, page, 0, 0, {static_cast<float>(width), static_cast<float>(height)});
  };
  if (sheet.IsLarge()) return putAlone();
  Page* page = nullptr;
  size_t shelf = 0;
  Gap gap;
  bool isNew = false;
  for (Page& one : pages) {
    for (size_t i = 0; i < one.shelves.size(); ++i) {
      const int room = one.shelves[i].end - one.shelves[i].begin;
      if (room < height || room > height + height / 4 + 8) continue;
      const Gap found = OldestGap(one.shelves[i].slots, 0, kPageWidth, width);
      if (found.seen < gap.seen) page = &one, shelf = i, gap = found, isNew = false;
    }
    const Gap found = OldestGap(one.shelves, kWhite, one.height, height);
    if (found.seen < gap.seen) page = &one, gap = found, isNew = true;
  }
  const int64_t oldest = std::max<int64_t>(frame - kKept, 0);  // free room, at -1, is older
  const bool isFull = !page || gap.seen >= oldest;
  if (isFull && pages.size() >= kMostPages) return putAlone();
  if (isFull || (gap.seen >= 0 && pages.size() < kMostPages)) {
    page = &AddPage();
    gap = {kWhite, 0, 0, -1};
    isNew = true;
  }
  if (isNew) {
    std::vector<Shelf>& shelves = page->shelves;
    const auto begin = shelves.begin() + static_cast<ptrdiff_t>(gap.first),
               end = shelves.begin() + static_cast<ptrdiff_t>(gap.last);
    for (auto old = begin; old != end; ++old) Clear(*old, 0, old->slots.size());
    shelf = gap.first;
    shelves.insert(shelves.erase(begin, end), {gap.begin, gap.begin + height, {}});
    gap = {};
  }
  Shelf& chosen = page->shelves[shelf];
  Clear(chosen, gap.first, gap.last);
  chosen.slots.insert(chosen.slots.begin() + static_cast<ptrdiff_t>(gap.first),
                      {gap.begin, gap.begin + width, &picture});
  Put(picture, sheet, page->id, gap.begin, chosen.begin, {kPageWidth, static_cast<float>(page->height)});
  device.UpdatePage(page->id, gap.begin, chosen.begin, width, height, sheet.pixels.pixels.data());
}

void Pictures::State::Remove(const Picture& picture) {
  if (const auto own = std::ranges::find(alone, &picture); own != alone.end()) {
    Screen::instance().RemovePage(picture.page);
    (*own)->page = Picture::kNotDrawn;
    alone.erase(own);
    return;
  }
  for (Page& page : pages)
    for (Shelf& shelf : page.shelves)
      for (size_t i = 0; i < shelf.slots.size(); ++i)
        if (shelf.slots[i].picture == &picture) return Clear(shelf, i, i + 1);
}

// The longest unseen go first, while there are too many of them. Small ones, which found no room on the
// shared pages, all go: next time there may be some.
void Pictures::State::DropUnseen() {
  std::ranges::sort(alone, std::greater(), &Picture::seen);
  float pixels = 0;
  for (const Picture* picture : std::vector(alone)) {
    if (picture->seen >= frame - kKept) continue;
    const Vec2 size = picture->size * picture->density;
    pixels += size.x * size.y;
    if (pixels > kMostUnseen || std::max(size.x, size.y) <= kLarge) Remove(*picture);
  }
}

// Notes where the picture and its copies lie.
void Pictures::State::Put(Picture& picture, const Sheet& sheet, int page, int x, int y, Vec2 pageSize) {
  picture.page = page;
  picture.density = sheet.density;
  picture.painted = sheet.painted;
  const auto share = [pageSize](int right, int down) {
    return Vec2{static_cast<float>(right) / pageSize.x, static_cast<float>(down) / pageSize.y};
  };
  for (size_t i = 0; i < Picture::kCopies; ++i) {
    const Sheet::Part& part = sheet.parts[std::min(i, sheet.parts.size() - 1)];
    Box& uv = i == 0 ? picture.uv : picture.smaller[i - 1];
    uv = Box{share(x + part.x, y + part.y), share(x + part.x + part.width, y + part.y + part.height)};
    // Where the whole would lie
    const Vec2 size = sheet.painted.Size(), whole{uv.Size().x / size.x, uv.Size().y / size.y};
    uv.min = uv.min - sheet.painted.min * whole;
    uv.max = uv.min + whole;
  }
}

Sheet Pictures::State::Compose(const Picture& picture, float scale) const {
  Bitmap pixels;
  Box painted{{0, 0}, {1, 1}};
  const float density = DensityFor(picture.size, picture.sharpest, scale);
  Guarded(
      [&] {
        const Json record = catalogue.Find(picture.id);
        if (record.IsNull()) return;
        pixels = Bitmap::Read(*PictureComposer::Compose(record, density));
        if (record.Get("trim", false)) painted = Trim(pixels);
      },
      [&] { return catalogue.FileOf(picture.id) + ": " + picture.id; });
  if (pixels.width == 0) pixels = Unknown();
  const bool isLarge = std::max(pixels.width, pixels.height) > kLarge;
  Sheet sheet = MakeSheet(std::move(pixels), picture.size * painted.Size(), isLarge ? 1 : Picture::kCopies);
  sheet.painted = painted;
  return sheet;
}

// What nobody has drawn shows plainly.
Bitmap Pictures::State::Unknown() {
  Bitmap pixels(64, 64);
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x) pixels.At(x, y) = ((x ^ y) & 16) != 0 ? 0xFFCC44DDu : 0xFF442233u;
  return pixels;
}

Json Write(const Picture* picture) { return picture ? Json(picture->id) : Json(); }
void Read(const Picture*& to, const Json& from, Object*) {
  to = from.IsNull() || from.AsText().empty() ? nullptr : &Pictures::instance().Get(from.AsText());
}

Pictures::Pictures() : _state(std::make_unique<State>()) {
  _state->catalogue.Load();
  if (!_state->Find(kNotFound)) {
    Picture& picture = _state->entries[std::string(kNotFound)].picture;
    picture.id = kNotFound;
    picture.size = {64, 64};
  }
  Picture& white = _state->entries["white"].picture;
  white.id = "white";
  white.size = {8, 8};
  white.page = Picture::kAnyPage;
  const float middle = kWhite / 2.f / kPageWidth;
  white.uv = {{middle, middle}, {middle, middle}};
}

Pictures::~Pictures() = default;

bool Pictures::Has(std::string_view id) const {
  return _state->entries.contains(id) || _state->catalogue.Has(id);
}

const Picture& Pictures::Get(std::string_view id) {
  if (!_state->unknown.contains(id)) {
    if (const State::Entry* entry = _state->Find(id)) return entry->picture;
    _state->unknown.emplace(id);
    Log::Warning("there is no picture \"" + std::string(id) + "\"");
  }
  return _state->entries.find(kNotFound)->second.picture;
}

void Pictures::Prepare(const Picture& picture, float scale) {
  State& state = *_state;
  picture.seen = state.frame;
  const bool isThere = picture.page != Picture::kNotDrawn &&
                       picture.density * 1.01f > DensityFor(picture.size, picture.sharpest, scale);
  if (isThere || picture.sharpest == 0 || !state.coming.insert(&picture).second) return;
  state.wanted.push_back({&state.entries.find(picture.id)->second.picture, scale});
}

// The entry of that id, ready for a picture that doesn't come from the catalogue.
Pictures::State::Entry& Pictures::State::Anew(std::string_view id, int width, int height) {
  std::string own(id);  // it may be the entry's
  unknown.erase(own);
  Entry& entry = entries[own];
  if (entry.isMade) Screen::instance().RemovePage(entry.picture.page);
  Remove(entry.picture);
  entry = {};
  entry.picture.id = std::move(own);
  entry.picture.size = {static_cast<float>(width), static_cast<float>(height)};
  return entry;
}

const Picture& Pictures::Set(std::string_view id, int width, int height, const void* rgba) {
  State::Entry& entry = _state->Anew(id, width, height);
  entry.isMade = true;
  Bitmap pixels(width, height);
  std::memcpy(pixels.pixels.data(), rgba, pixels.pixels.size() * sizeof(Rgba));
  std::transform(pixels.pixels.begin(), pixels.pixels.end(), pixels.pixels.begin(), Premultiply);
  Sheet sheet = MakeSheet(std::move(pixels), entry.picture.size);
  const Vec2 size{static_cast<float>(sheet.pixels.width), static_cast<float>(sheet.pixels.height)};
  const int page = Screen::instance().GetDevice().AddPage(std::move(sheet.pixels), Device::Use::Kept);
  State::Put(entry.picture, sheet, page, 0, 0, size);
  return entry.picture;
}

const Picture& Pictures::Set(std::string_view id, std::shared_ptr<Target> target) {
  State::Entry& entry = _state->Anew(id, target->Width(), target->Height());
  Picture& picture = entry.picture;
  picture.page = target->Page();
  picture.uv = {{0, 0}, {1, 1}};
  std::fill(std::begin(picture.smaller), std::end(picture.smaller), picture.uv);
  entry.target = std::move(target);
  return picture;
}

bool Pictures::SetFile(std::string_view id, std::string_view png) {
  const Surface read(IMG_Load_RW(SDL_RWFromConstMem(png.data(), static_cast<int>(png.size())), 1));
  if (!read) return false;
  const Surface rgba(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!rgba) return false;
  std::vector<uint8_t> pixels(static_cast<size_t>(rgba->w) * rgba->h * 4);
  for (int y = 0; y < rgba->h; ++y)
    std::memcpy(&pixels[static_cast<size_t>(y) * rgba->w * 4],
                static_cast<const uint8_t*>(rgba->pixels) + static_cast<ptrdiff_t>(y) * rgba->pitch,
                rgba->w * 4u);
  Set(id, rgba->w, rgba->h, pixels.data());
  return true;
}

void Pictures::Load(std::span<const Missing> pictures) {
  // All at the beginning: a new page in the middle of the game would be felt.
  while (_state->pages.size() < kMostPages) _state->AddPage();
  const Wait wait(_state->wait, longestWait);
  std::vector<State::Work> missing;
  for (const auto& [picture, scale] : pictures) {
    Picture& own = _state->entries.find(picture->id)->second.picture;
    if (own.page == Picture::kNotDrawn && std::ranges::count(missing, &own, &State::Work::picture) == 0)
      missing.push_back({&own, scale});
  }
  // Workers compose, this thread does so too, and then finds room for all.
  std::atomic<size_t> next = 0;
  const auto work = [&](size_t) {
    for (size_t i = next++; i < missing.size(); i = next++)
      missing[i].sheet = _state->Compose(*missing[i].picture, missing[i].scale);
  };
  _state->crew.Run(std::min<size_t>(std::thread::hardware_concurrency(), missing.size()), work);
  // Like heights share a shelf.
  std::ranges::stable_sort(missing, std::greater(), [](const auto& one) { return one.sheet.pixels.height; });
  for (State::Work& one : missing) {
    one.picture->seen = _state->frame;
    _state->Place(*one.picture, std::move(one.sheet));
  }
}

bool Pictures::IsShared(int page) const {
  return std::any_of(_state->pages.begin(), _state->pages.end(),
                     [page](const State::Page& one) { return one.id == page; });
}

int Pictures::AnyPage() {
  if (_state->pages.empty()) _state->AddPage();
  return _state->pages.back().id;
}

int64_t Pictures::Frame() const { return _state->frame; }

void Pictures::BeginFrame() {
  State& state = *_state;
  ++state.frame;
  state.wait = 0;
  if (SharpDensity() >= state.sharp + 0.2f) {  // the window has grown
    state.sharp = SharpDensity();
    for (auto& [id, entry] : state.entries)
      if (entry.picture.sharpest > 0) entry.picture.sharpest = SharpestFor(entry.picture.size, state.sharp);
    Forget();
  }
  if (state.frame % kKept == 0) state.DropUnseen();

  const auto isExpected = [&](const Picture& picture) { return picture.seen >= state.frame - 4 * kKept; };
  for (int pixels = 0; !state.composed.empty() && pixels < kMostAFrame;) {
    const Wait wait(state.wait, longestWait);
    State::Work ready = std::move(state.composed.front());
    state.composed.pop_front();
    Picture& picture = *ready.picture;
    state.coming.erase(&picture);
    const bool isThere = picture.page != Picture::kNotDrawn && picture.density >= ready.sheet.density;
    if (isThere || picture.sharpest == 0 || !isExpected(picture)) continue;
    state.Remove(picture);  // it comes closer
    pixels += ready.sheet.pixels.width * ready.sheet.pixels.height;
    state.Place(picture, std::move(ready.sheet));
  }
  while (!state.wanted.empty() && state.inWork < kMostInWork) {
    // Small ones share a task, because its way there and back takes a frame or two.
    const auto made = std::make_shared<std::vector<State::Work>>();
    std::vector<Picture> pictures;
    for (float pixels = 0; !state.wanted.empty() && pixels < kMostATask;) {
      const State::Work next = state.wanted.front();
      state.wanted.pop_front();
      if (!isExpected(*next.picture)) {
        state.coming.erase(next.picture);
        continue;
      }
      pixels += next.picture->size.x * next.picture->size.y;
      made->push_back(next);
      pictures.push_back(*next.picture);
    }
    if (made->empty()) break;
    ++state.inWork;
    Tasks::instance().Run(
        {},
        [&state, made, pictures = std::move(pictures)] {
          for (size_t i = 0; i < made->size(); ++i)
            (*made)[i].sheet = state.Compose(pictures[i], (*made)[i].scale);
        },
        [&state, made] {
          --state.inWork;
          std::ranges::move(*made, std::back_inserter(state.composed));
        });
  }
}

void Pictures::Forget() {
  for (const State::Page& page : _state->pages) Screen::instance().RemovePage(page.id);
  for (const Picture* picture : _state->alone) Screen::instance().RemovePage(picture->page);
  _state->pages.clear();
  _state->alone.clear();
  for (auto& [id, entry] : _state->entries)
    if (!entry.isMade && !entry.target && entry.picture.page > 0) entry.picture.page = Picture::kNotDrawn;
}

}  // namespace seaside
