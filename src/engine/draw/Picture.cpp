#include "engine/draw/Picture.h"

#include "engine/base/Log.h"
#include "engine/draw/PictureCatalogue.h"
#include "engine/draw/PictureComposer.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Screen.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <atomic>
#include <cstring>
#include <numeric>
#include <set>
#include <thread>

namespace seaside {

namespace {

constexpr int kPageSize = 2048;
constexpr size_t kMostPages = 8;  // 16 MB each
constexpr int kBleed = 2;         // repeated edge pixels, so that neighbours never show
constexpr int kLarge = 400;       // page pixels; see Book
constexpr int kWhite = 4;         // a white square in the corner of every page
constexpr std::string_view kNotFound = "texture_not_found";

// More than the screen shows at the usual distance, so that it stays sharp closer up.
constexpr float kLeastSharp = 1.5f;
float SharpDensity() {
  return std::clamp(static_cast<float>(Screen::instance().Height()) / 480, kLeastSharp, 2.f);
}

// A picture so large that it is a backdrop needs less.
float DensityFor(Vec2 size, float sharp) {
  const float longest = std::max({size.x, size.y, 1.f}), shortest = std::max(std::min(size.x, size.y), 1.f);
  const float fits =
      std::min((kPageSize - 2 * kBleed) / longest, (kPageSize * 0.66f - 4 * kBleed) / shortest);
  return std::min(std::clamp(1024 / longest, 1.f, sharp), fits);
}

// A picture and its smaller copies, as they lie on a page.
struct Sheet {
  struct Part {
    int x, y;  // of the picture itself, inside its bleed
    Bitmap pixels;
  };
  std::vector<Part> parts;
  int width = 0, height = 0;
  float density = 1;
  Box painted{{0, 0}, {1, 1}};
};

Sheet MakeSheet(Bitmap pixels, Vec2 pictureSize) {
  Sheet sheet;
  sheet.density = static_cast<float>(pixels.width) / pictureSize.x;
  const bool isWide = pixels.width > pixels.height;
  int x = kBleed, y = kBleed;
  for (int copy = 0; copy < Picture::kCopies; ++copy) {
    Bitmap half = copy + 1 < Picture::kCopies ? pixels.Half() : Bitmap();
    sheet.width = std::max(sheet.width, x + pixels.width + kBleed);
    sheet.height = std::max(sheet.height, y + pixels.height + kBleed);
    const int width = pixels.width, height = pixels.height;
    sheet.parts.push_back({x, y, std::move(pixels)});
    // The first copy lies beside the picture, the others go on from there in a row.
    if ((copy == 0) == isWide)
      y += height + 2 * kBleed;
    else
      x += width + 2 * kBleed;
    pixels = std::move(half);
  }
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

}  // namespace

struct Pictures::State {
  struct Entry {
    Picture picture;
    bool isMade = false;  // at run time: has a page of its own
    std::shared_ptr<Target> target = {};
  };
  struct Page {
    int id;
    int64_t seen;  // the frame that last showed something of it
  };
  struct Shelf {
    int page, y, height, x;
  };
  // Small pictures, as people and things are made of, share pages of their own: fewer changes of page.
  struct Book {
    std::vector<Shelf> shelves;
    int page = 0;  // the last one
    int free = 0;  // the height still free on it
  };

  PictureCatalogue catalogue;
  // Those asked for so far, and those asked for in vain.
  std::unordered_map<std::string, Entry, detail::TextHash, std::equal_to<>> entries;
  std::set<std::string, std::less<>> unknown;
  std::vector<Page> pages;
  Book small, large;
  int64_t frame = 0;
  float sharp = kLeastSharp;

  Entry* Find(std::string_view id);
  Entry& Anew(std::string_view id, int width, int height);
  void AddPage(Book& book);
  Shelf& ShelfFor(int width, int height);
  static void Put(Picture& picture, const Sheet& sheet, int page, int x, int y, Vec2 pageSize);
  Sheet Compose(const Picture& picture) const;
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
        isSound = true;
      },
      [&] { return catalogue.FileOf(id) + ": " + std::string(id); });
  return isSound ? &entries.emplace(id, Entry{picture}).first->second : nullptr;
}

// Once there are many, the page that nobody has seen for longest is used anew.
void Pictures::State::AddPage(Book& book) {
  book.free = kPageSize - kWhite;
  const auto oldest = std::min_element(pages.begin(), pages.end(),
                                       [](const Page& a, const Page& b) { return a.seen < b.seen; });
  if (pages.size() >= kMostPages && oldest->seen < frame - 1) {
    const int id = oldest->id;
    oldest->seen = frame;
    for (auto& [name, entry] : entries)
      if (entry.picture.page == id) entry.picture.page = Picture::kNotDrawn;
    for (Book* one : {&small, &large}) {
      std::erase_if(one->shelves, [id](const Shelf& shelf) { return shelf.page == id; });
      if (one->page == id && one != &book) one->free = 0;
    }
    book.page = id;
    return;
  }
  Device& device = Screen::instance().GetDevice();
  pages.push_back({device.AddPage(kPageSize, kPageSize, Device::Use::Remade), frame});
  const std::vector<Rgba> white(kWhite * kWhite, ~Rgba{0});
  device.UpdatePage(pages.back().id, 0, 0, kWhite, kWhite, white.data());
  book.page = pages.back().id;
}

// The lowest shelf that is high enough but not wastefully so, or a new one.
Pictures::State::Shelf& Pictures::State::ShelfFor(int width, int height) {
  Book& book = std::max(width, height) > kLarge ? large : small;
  Shelf* best = nullptr;
  for (Shelf& shelf : book.shelves)
    if (shelf.height >= height && shelf.height <= height + height / 4 + 8 && kPageSize - shelf.x >= width &&
        (!best || shelf.height < best->height))
      best = &shelf;
  if (best) return *best;
  if (book.free < height) AddPage(book);
  book.shelves.push_back({book.page, kPageSize - book.free, height, 0});
  book.free -= height;
  return book.shelves.back();
}

// Puts the picture and its copies onto a page, where there is room for them.
void Pictures::State::Put(Picture& picture, const Sheet& sheet, int page, int x, int y, Vec2 pageSize) {
  Bitmap block(sheet.width, sheet.height);
  picture.page = page;
  picture.density = sheet.density;
  picture.painted = sheet.painted;
  const auto share = [pageSize](int right, int down) {
    return Vec2{static_cast<float>(right) / pageSize.x, static_cast<float>(down) / pageSize.y};
  };
  for (size_t i = 0; i < sheet.parts.size(); ++i) {
    const Sheet::Part& part = sheet.parts[i];
    block.PutWithBleed(part.pixels, part.x, part.y, kBleed);
    Box& uv = i == 0 ? picture.uv : picture.smaller[i - 1];
    uv = Box{share(x + part.x, y + part.y),
             share(x + part.x + part.pixels.width, y + part.y + part.pixels.height)};
    // Where the whole would lie
    const Vec2 size = sheet.painted.Size(), whole{uv.Size().x / size.x, uv.Size().y / size.y};
    uv.min = uv.min - sheet.painted.min * whole;
    uv.max = uv.min + whole;
  }
  Screen::instance().GetDevice().UpdatePage(page, x, y, block.width, block.height, block.pixels.data());
}

Sheet Pictures::State::Compose(const Picture& picture) const {
  Bitmap pixels;
  Box painted{{0, 0}, {1, 1}};
  const float density = DensityFor(picture.size, sharp);
  Guarded(
      [&] {
        const Json record = catalogue.Find(picture.id);
        if (record.IsNull()) return;
        pixels = Bitmap::Read(*PictureComposer::Compose(record, density));
        if (record.Get("trim", false)) painted = Trim(pixels);
      },
      [&] { return catalogue.FileOf(picture.id) + ": " + picture.id; });
  if (pixels.width == 0) pixels = Unknown();
  Sheet sheet = MakeSheet(std::move(pixels), picture.size * painted.Size());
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
  const float middle = kWhite / 2.f / kPageSize;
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

void Pictures::Prepare(std::span<const std::string> ids) {
  std::vector<const Picture*> pictures;
  for (const std::string& id : ids)
    if (const State::Entry* entry = _state->Find(id)) pictures.push_back(&entry->picture);
  Load(pictures);
}

// The entry of that id, ready for a picture that doesn't come from the catalogue.
Pictures::State::Entry& Pictures::State::Anew(std::string_view id, int width, int height) {
  std::string own(id);  // it may be the entry's
  unknown.erase(own);
  Entry& entry = entries[own];
  if (entry.isMade) Screen::instance().RemovePage(entry.picture.page);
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
  const Sheet sheet = MakeSheet(std::move(pixels), entry.picture.size);
  const int page = Screen::instance().AddPage(sheet.width, sheet.height);
  State::Put(entry.picture, sheet, page, 0, 0,
             {static_cast<float>(sheet.width), static_cast<float>(sheet.height)});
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

void Pictures::Load(std::span<const Picture* const> pictures) {
  std::vector<Picture*> missing;
  for (const Picture* picture : pictures) {
    Picture& own = _state->entries.find(picture->id)->second.picture;
    if (own.page == Picture::kNotDrawn && std::find(missing.begin(), missing.end(), &own) == missing.end())
      missing.push_back(&own);
  }
  // Workers compose, this thread does so too, and then finds room for all.
  std::vector<Sheet> sheets(missing.size());
  std::atomic<size_t> next = 0;
  const auto work = [&] {
    for (size_t i = next++; i < missing.size(); i = next++) sheets[i] = _state->Compose(*missing[i]);
  };
  {
    std::vector<std::jthread> workers;
    const size_t cores = std::max(std::thread::hardware_concurrency(), 1u);
    for (size_t i = 1; i < std::min(cores, missing.size()); ++i) workers.emplace_back(work);
    work();
  }
  // Like heights share a shelf.
  std::vector<size_t> order(missing.size());
  std::iota(order.begin(), order.end(), 0);
  std::stable_sort(order.begin(), order.end(),
                   [&](size_t a, size_t b) { return sheets[a].height > sheets[b].height; });
  for (const size_t i : order) {
    State::Shelf& shelf = _state->ShelfFor(sheets[i].width, sheets[i].height);
    State::Put(*missing[i], sheets[i], shelf.page, shelf.x, shelf.y, {kPageSize, kPageSize});
    shelf.x += sheets[i].width;
    MarkSeen(shelf.page);
  }
}

bool Pictures::IsShared(int page) const {
  return std::any_of(_state->pages.begin(), _state->pages.end(),
                     [page](const State::Page& one) { return one.id == page; });
}

int Pictures::AnyPage() {
  if (_state->pages.empty()) _state->AddPage(_state->small);
  return _state->pages.back().id;
}

void Pictures::BeginFrame() {
  ++_state->frame;
  if (SharpDensity() < _state->sharp + 0.2f) return;
  _state->sharp = SharpDensity();  // the window has grown
  Forget();
}

void Pictures::MarkSeen(int page) {
  for (State::Page& one : _state->pages)
    if (one.id == page) one.seen = _state->frame;
}

void Pictures::Forget() {
  for (const State::Page& page : _state->pages) Screen::instance().RemovePage(page.id);
  _state->pages.clear();
  _state->small = _state->large = {};
  for (auto& [id, entry] : _state->entries)
    if (!entry.isMade && !entry.target && entry.picture.page > 0) entry.picture.page = Picture::kNotDrawn;
}

}  // namespace seaside
