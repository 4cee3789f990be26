/*
 * Keeps the known pictures by id and brings their pixels onto texture pages when they are needed.
 * Get only reads a picture's measures; Prepare, called for what will be seen, puts it on the list
 * of wanted ones. BeginFrame sends these to tasks that compose them, collects the results and
 * places a limited amount on pages in each frame, while Load does the same at once and waits for
 * it. Set and SetFile add pictures from pixels or targets, past the catalogue. The entries belong
 * to the thread that calls these methods; tasks work on copies.
 */
#include "engine/draw/Picture.h"

#include "engine/base/Log.h"
#include "engine/draw/Mipmaps.h"
#include "engine/draw/PictureCatalogue.h"
#include "engine/draw/PictureComposer.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Screen.h"
#include "engine/draw/TextureAtlas.h"
#include "engine/time/Crew.h"
#include "engine/time/Tasks.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <atomic>
#include <cmath>
#include <cstring>
#include <ctime>
#include <deque>
#include <set>
#include <thread>
#include <unordered_set>

namespace seaside {

namespace {

constexpr int kPageWidth = 2048;
constexpr int kPageHeights[] = {2048, 2048, 1024};  // 8 KB a row; few large pages need few draw calls
constexpr int kMostInWork = 2;                      // tasks at a time, so that others needn't wait
constexpr float kMostATask = 1 << 18;  // picture pixels after which a task takes no more pictures
constexpr int kMostAFrame = 1 << 18;   // pixels after which a frame puts no more onto pages
// Get relies on an entry of this name, so the constructor makes one if the catalogue doesn't.
constexpr std::string_view kNotFound = "texture_not_found";

// More than the screen shows at the usual distance, so that it stays sharp closer up.
constexpr float kLeastSharp = 1.5f;
float SharpDensity() {
  // A height of 720 gives 1.5, 840 gives 1.75, and from 960 on it stays at 2.
  return std::clamp(static_cast<float>(Screen::instance().Height()) / 480, kLeastSharp, 2.f);
}

// A picture so large that it is a backdrop needs less.
float SharpestFor(Vec2 size, float sharp) {
  const float longest = std::max({size.x, size.y, 1.f}), shortest = std::max(std::min(size.x, size.y), 1.f);
  // The long side must fit across a page with its bleed. The short side may take about two thirds,
  // which leaves room for a copy of half the size beside it.
  const float fits = std::min((kPageWidth - 2 * Mipmaps::kBleed) / longest,
                              (kPageWidth * 0.66f - 4 * Mipmaps::kBleed) / shortest);
  // With `sharp` at 2, a picture of 800 by 400 gets 1024 / 800 = 1.28. One of 3000 by 500 would
  // get 1, but fits only with 2044 / 3000 = 0.68.
  return std::min(std::clamp(1024 / longest, 1.f, sharp), fits);
}

// Large ones, which fill the memory, are only as sharp as they are seen.
float DensityFor(Vec2 size, float sharpest, float scale) {
  if (std::max(size.x, size.y) * sharpest <= TextureAtlas::kLarge) return sharpest;
  // Goes in steps of a quarter, so that small changes of the distance don't compose it anew. A
  // scale of 1.05 still gets 1, while 1.2 gets 1.25.
  return std::min(std::max(0.5f, std::ceil(scale * 4 - 0.4f) / 4), sharpest);
}

// Adds the processor time of its scope to what this frame has waited for pictures.
class Wait {
 public:
  Wait(double& frame, double& longest) : _frame(frame), _longest(longest) {}
  ~Wait() {
    // Several scopes of a frame add up, so `_longest` is the worst frame and not the worst single
    // scope.
    _frame += Now() - _begin;
    _longest = std::max(_longest, _frame);
  }

 private:
  static double Now() {
    timespec now{};
    // This clock counts only while the thread itself runs, so time spent waiting for others is
    // left out.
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
    // Keeps the target alive for as long as the entry shows its page.
    std::shared_ptr<Target> target = {};
  };
  struct Work {
    // Points into `entries`. That works because entries are never erased and a map of this kind
    // doesn't move its elements when it grows.
    Picture* picture;
    float scale;  // as it will be seen
    Mipmaps mipmaps = {};
  };

  PictureCatalogue catalogue;
  // Those asked for so far, and those asked for in vain.
  std::unordered_map<std::string, Entry, detail::TextHash, std::equal_to<>> entries;
  // Saves looking them up again, and reports each only once until Set defines it.
  std::set<std::string, std::less<>> unknown;
  TextureAtlas atlas{kPageWidth, {std::begin(kPageHeights), std::end(kPageHeights)}, Device::Use::Remade};
  std::deque<Work> wanted, composed;
  Crew crew;
  std::unordered_set<const Picture*> coming;  // wanted, in work or composed
  int inWork = 0;
  int64_t frame = 0;
  double wait = 0;  // of this frame
  float sharp = kLeastSharp;

  Entry* Find(std::string_view id);
  Entry& Anew(std::string_view id, int width, int height);
  void Place(Picture& picture, Mipmaps mipmaps);
  Mipmaps Compose(const Picture& picture, float scale) const;
  static Bitmap Unknown();
};

// Returns null for an id without a usable record. A new entry has its measures but no pixels yet.
Pictures::State::Entry* Pictures::State::Find(std::string_view id) {
  if (const auto found = entries.find(id); found != entries.end()) return &found->second;
  if (!catalogue.Has(id)) return nullptr;
  Picture picture;
  picture.id = id;
  // Set as the last step, so a record that fails halfway leaves no entry behind.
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
        // A single number counts for all four sides.
        for (size_t side = 0; side < 4 && !border.IsNull(); ++side)
          picture.border[side] = border.IsArray() ? border[side].AsFloat() : border.AsFloat();
        picture.sharpest = SharpestFor(picture.size, sharp);
        isSound = true;
      },
      [&] { return catalogue.FileOf(id) + ": " + std::string(id); });
  return isSound ? &entries.emplace(id, Entry{picture}).first->second : nullptr;
}

void Pictures::State::Place(Picture& picture, Mipmaps mipmaps) {
  // The pixels are moved out while the arguments are made. Show doesn't mind, since it reads the
  // levels, the density and `painted`, but not the pixels.
  mipmaps.Show(picture, mipmaps.IsLarge() ? atlas.AddAlone(std::move(mipmaps.pixels), &picture)
                                          : atlas.Add(std::move(mipmaps.pixels), &picture, frame));
}

// Runs on several threads at once, so it changes nothing in the state. It gives a result in any
// case: without a record or after an error, the pattern of Unknown.
Mipmaps Pictures::State::Compose(const Picture& picture, float scale) const {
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
  const bool isLarge = std::max(pixels.width, pixels.height) > TextureAtlas::kLarge;
  // The density is pixels divided by size, so after trimming the size must shrink by the same
  // share. Otherwise the picture would seem less sharp than it is.
  Mipmaps mipmaps(std::move(pixels), picture.size * painted.Size(), isLarge);
  mipmaps.painted = painted;
  return mipmaps;
}

// What nobody has drawn shows plainly.
Bitmap Pictures::State::Unknown() {
  Bitmap pixels(64, 64);
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x) pixels.At(x, y) = ((x ^ y) & 16) != 0 ? 0xFFCC44DDu : 0xFF442233u;
  return pixels;
}

Json Write(const Picture* picture) { return picture ? Json(picture->id) : Json(); }
// Null and an empty text both mean no picture. An unknown id gives the picture for missing ones,
// and so would be written back with that id.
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
  const float middle = TextureAtlas::kWhite / 2.f / kPageWidth;
  // The box has no extent, so whatever uv a vertex has, it hits the same white point.
  white.uv = {{middle, middle}, {middle, middle}};
}

Pictures::~Pictures() = default;

// Says yes to a catalogue id even if its record turns out to be unusable; it creates no entry.
bool Pictures::Has(std::string_view id) const {
  return _state->entries.contains(id) || _state->catalogue.Has(id);
}

// The reference stays valid and shows what Set puts under the same id later. One given out for an
// unknown id keeps showing the picture for missing ones, even if that id is defined afterwards.
const Picture& Pictures::Get(std::string_view id) {
  if (!_state->unknown.contains(id)) {
    if (const State::Entry* entry = _state->Find(id)) return entry->picture;
    _state->unknown.emplace(id);
    Log::Error("there is no picture \"" + std::string(id) + "\"");
  }
  return _state->entries.find(kNotFound)->second.picture;
}

void Pictures::Prepare(const Picture& picture, float scale, int64_t frames) {
  State& state = *_state;
  // Never shortens an earlier, longer request.
  picture.seen = std::max(picture.seen, state.frame + frames);
  // The tolerance allows for whole pixels: 151 of them for a size of 101 give a density of 1.495
  // where 1.5 was asked for. Without it such a picture would be composed again and again.
  const bool isThere = picture.page != Picture::kNotDrawn &&
                       picture.density * 1.01f > DensityFor(picture.size, picture.sharpest, scale);
  // The insertion must stay last, because it marks the picture as coming. It fails if the picture
  // is already on its way, so no picture is queued twice.
  if (isThere || picture.sharpest == 0 || !state.coming.insert(&picture).second) return;
  state.wanted.push_back({&state.entries.find(picture.id)->second.picture, scale});
}

// The entry of that id, ready for a picture that doesn't come from the catalogue.
Pictures::State::Entry& Pictures::State::Anew(std::string_view id, int width, int height) {
  std::string own(id);  // it may be the entry's
  unknown.erase(own);
  Entry& entry = entries[own];
  // The page number is needed here, so this comes before the entry is emptied. Pages of targets
  // aren't removed, as `isMade` is not set for them.
  if (entry.isMade) Screen::instance().RemovePage(entry.picture.page);
  atlas.Remove(entry.picture);
  // Empties the entry in its place, so references that were given out before stay valid.
  entry = {};
  entry.picture.id = std::move(own);
  entry.picture.size = {static_cast<float>(width), static_cast<float>(height)};
  return entry;
}

// `rgba` must hold width * height pixels of four bytes without gaps between the rows. The colours
// must not be multiplied by alpha yet, as that is done here.
const Picture& Pictures::Set(std::string_view id, int width, int height, const void* rgba) {
  State::Entry& entry = _state->Anew(id, width, height);
  entry.isMade = true;
  Bitmap pixels(width, height);
  std::memcpy(pixels.pixels.data(), rgba, pixels.pixels.size() * sizeof(Rgba));
  std::transform(pixels.pixels.begin(), pixels.pixels.end(), pixels.pixels.begin(), Premultiply);
  Mipmaps mipmaps(std::move(pixels), entry.picture.size);
  // Must be read before the next line moves the pixels away.
  const Vec2 size{static_cast<float>(mipmaps.pixels.width), static_cast<float>(mipmaps.pixels.height)};
  const int page = Screen::instance().GetDevice().AddPage(std::move(mipmaps.pixels), Device::Use::Kept);
  mipmaps.Show(entry.picture, {page, 0, 0, size});
  return entry.picture;
}

// The target owns its page, so `isMade` stays false. There are no smaller copies, and each of them
// shows the whole page instead.
const Picture& Pictures::Set(std::string_view id, std::shared_ptr<Target> target) {
  State::Entry& entry = _state->Anew(id, target->Width(), target->Height());
  Picture& picture = entry.picture;
  picture.page = target->Page();
  picture.uv = {{0, 0}, {1, 1}};
  std::fill(std::begin(picture.smaller), std::end(picture.smaller), picture.uv);
  entry.target = std::move(target);
  return picture;
}

// Returns false if the data can't be read as an image, and then leaves an existing picture of that
// id as it was.
bool Pictures::SetFile(std::string_view id, std::string_view png) {
  const Surface read(IMG_Load_RW(SDL_RWFromConstMem(png.data(), static_cast<int>(png.size())), 1));
  if (!read) return false;
  const Surface rgba(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!rgba) return false;
  std::vector<uint8_t> pixels(static_cast<size_t>(rgba->w) * rgba->h * 4);
  // Copies row by row, because the surface may have padding at the end of each, which `pitch`
  // includes.
  for (int y = 0; y < rgba->h; ++y)
    std::memcpy(&pixels[static_cast<size_t>(y) * rgba->w * 4],
                static_cast<const uint8_t*>(rgba->pixels) + static_cast<ptrdiff_t>(y) * rgba->pitch,
                rgba->w * 4u);
  Set(id, rgba->w, rgba->h, pixels.data());
  return true;
}

void Pictures::Load(std::span<const Missing> pictures) {
  // All at the beginning: a new page in the middle of the game would be felt.
  _state->atlas.AddPages();
  const Wait wait(_state->wait, longestWait);
  std::vector<State::Work> missing;
  for (const auto& [picture, scale] : pictures) {
    Picture& own = _state->entries.find(picture->id)->second.picture;
    // Looks for the picture among those already noted, since the same one may be asked for twice
    // and would otherwise be composed and placed twice.
    if (own.page == Picture::kNotDrawn && std::ranges::count(missing, &own, &State::Work::picture) == 0)
      missing.push_back({&own, scale});
  }
  // Workers compose, this thread does so too, and then finds room for all.
  std::atomic<size_t> next = 0;
  const auto work = [&](size_t) {
    // Each thread takes the next free index, so every picture has exactly one thread that writes
    // its mipmaps, and no lock is needed.
    for (size_t i = next++; i < missing.size(); i = next++)
      missing[i].mipmaps = _state->Compose(*missing[i].picture, missing[i].scale);
  };
  _state->crew.Run(std::min<size_t>(std::thread::hardware_concurrency(), missing.size()), work);
  // Like heights share a shelf.
  std::ranges::stable_sort(missing, std::greater(),
                           [](const auto& one) { return one.mipmaps.pixels.height; });
  for (State::Work& one : missing) {
    one.picture->seen = _state->frame;
    _state->Place(*one.picture, std::move(one.mipmaps));
  }
}

bool Pictures::IsShared(int page) const { return _state->atlas.IsShared(page); }

int Pictures::AnyPage() { return _state->atlas.AnyPage(); }

int64_t Pictures::Frame() const { return _state->frame; }

void Pictures::BeginFrame() {
  State& state = *_state;
  ++state.frame;
  state.wait = 0;
  // The sharpness only grows, and by 0.2 at least, so that dragging the window doesn't compose
  // everything again at each step. From 1.5, a height of 840 with 1.75 is enough.
  if (SharpDensity() >= state.sharp + 0.2f) {  // the window has grown
    state.sharp = SharpDensity();
    for (auto& [id, entry] : state.entries)
      if (entry.picture.sharpest > 0) entry.picture.sharpest = SharpestFor(entry.picture.size, state.sharp);
    Forget();
  }
  if (state.frame % TextureAtlas::kKept == 0) state.atlas.EvictAlone(state.frame);

  const auto isExpected = [&](const Picture& picture) {
    return picture.seen >= state.frame - 4 * TextureAtlas::kKept;
  };
  // The limit is checked before each picture, so the one that exceeds it is still placed. A
  // picture larger than the limit thus gets its turn as well.
  for (int pixels = 0; !state.composed.empty() && pixels < kMostAFrame;) {
    const Wait wait(state.wait, longestWait);
    State::Work ready = std::move(state.composed.front());
    state.composed.pop_front();
    Picture& picture = *ready.picture;
    // Comes before the checks, so that Prepare can ask again for a picture that is dropped here.
    state.coming.erase(&picture);
    const bool isThere = picture.page != Picture::kNotDrawn && picture.density >= ready.mipmaps.density;
    // Checked again, because since the request the picture may have been placed by Load, been
    // replaced by Set or gone out of view.
    if (isThere || picture.sharpest == 0 || !isExpected(picture)) continue;
    state.atlas.Remove(picture);  // it comes closer
    pixels += ready.mipmaps.pixels.width * ready.mipmaps.pixels.height;
    state.Place(picture, std::move(ready.mipmaps));
  }
  while (!state.wanted.empty() && state.inWork < kMostInWork) {
    // Small ones share a task, because its way there and back takes a frame or two.
    const auto made = std::make_shared<std::vector<State::Work>>();
    // Copies, because Set and BeginFrame may change the entries while the task is running.
    std::vector<Picture> pictures;
    for (float pixels = 0; !state.wanted.empty() && pixels < kMostATask;) {
      const State::Work next = state.wanted.front();
      state.wanted.pop_front();
      if (!isExpected(*next.picture)) {
        // Without this, Prepare would take the picture to be on its way forever and never ask for
        // it again.
        state.coming.erase(next.picture);
        continue;
      }
      pixels += next.picture->size.x * next.picture->size.y;
      made->push_back(next);
      pictures.push_back(*next.picture);
    }
    // Everything that was still wanted had gone out of view.
    if (made->empty()) break;
    ++state.inWork;
    Tasks::instance().Run(
        {},
        [&state, made, pictures = std::move(pictures)] {
          for (size_t i = 0; i < made->size(); ++i)
            (*made)[i].mipmaps = state.Compose(pictures[i], (*made)[i].scale);
        },
        [&state, made] {
          // Changes the count and the list without a lock, so this part has to run on the thread
          // that calls BeginFrame.
          --state.inWork;
          std::ranges::move(*made, std::back_inserter(state.composed));
        });
  }
}

// Empties the pages but keeps the entries, so references stay valid and Prepare can ask for the
// pictures again.
void Pictures::Forget() { _state->atlas.Clear(); }

}  // namespace seaside
