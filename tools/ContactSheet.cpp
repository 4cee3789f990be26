// All pictures of the catalogue, or of some of its files, in a labelled grid: contact_sheet OUT.png
// [FILE.json ...]
#include "engine/draw/PictureCatalogue.h"
#include "engine/draw/PictureComposer.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>
#include <SDL2/SDL_ttf.h>

#include <chrono>
#include <cstdio>

using namespace seaside;

namespace {

// Pixels: a square for the picture and a strip below it for the name.
constexpr int kCell = 200, kLabel = 22, kColumns = 8;

// Fonts are tried in this order. An empty answer means that none was found, and the sheet is then
// drawn without names.
std::string FontFile() {
  for (const char* name : {"DejaVuSans.ttf", "NotoSansCJK-Regular.ttc"})
    if (const auto found = Files::List("/usr/share/fonts", name, true); !found.empty())
      return found.front().string();
  return {};
}

}  // namespace

int main(int count, char** words) {
  if (count < 2) {
    std::puts("contact_sheet OUT.png [FILE.json ...]");
    return 2;
  }
  // The check above guarantees at least two words, so this range is valid; when it is empty, every
  // picture is taken.
  const std::vector<std::string> files(words + 2, words + count);
  PictureCatalogue catalogue;
  catalogue.Load();
  std::vector<std::string> ids;
  for (std::string& id : catalogue.Ids())
    if (files.empty() || std::find(files.begin(), files.end(), catalogue.FileOf(id)) != files.end())
      ids.push_back(std::move(id));

  TTF_Init();
  TTF_Font* font = TTF_OpenFont(FontFile().c_str(), 13);
  // Rounds up, so 17 pictures need 3 rows. An empty selection still gets the height of one row
  // below, because a surface needs some size.
  const int rows = (static_cast<int>(ids.size()) + kColumns - 1) / kColumns;
  const Surface sheet(SDL_CreateRGBSurfaceWithFormat(
      0, kColumns * kCell, std::max(1, rows) * (kCell + kLabel), 32, SDL_PIXELFORMAT_RGBA32));
  SDL_FillRect(sheet.get(), nullptr, SDL_MapRGB(sheet->format, 140, 170, 190));
  int faults = 0;
  for (int i = 0; i < static_cast<int>(ids.size()); ++i) {
    const std::string& id = ids[static_cast<size_t>(i)];
    // Picture 10 falls in column 2 of row 1, at 400 and 222.
    const int left = i % kColumns * kCell, top = i / kColumns * (kCell + kLabel);
    try {
      const Json record = catalogue.Find(id);
      const float width = record["size"][0].AsFloat(), height = record["size"][1].AsFloat();
      const auto start = std::chrono::steady_clock::now();
      // The smallest factor wins, which leaves a margin and enlarges at most twice: a width of 380
      // gives 0.5, a small icon 2. Only composing is timed.
      const Surface picture =
          PictureComposer::Compose(record, std::min({2.0f, (kCell - 10) / width, (kCell - 10) / height}));
      const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
      SDL_Rect place{left + (kCell - picture->w) / 2, top + (kCell - picture->h) / 2, picture->w, picture->h};
      SDL_BlitSurface(picture.get(), nullptr, sheet.get(), &place);
      std::printf("%-28s %5.0f x %-5.0f %7.3f ms\n", id.c_str(), width, height, time.count());
    } catch (const std::exception& error) {
      // A picture that fails leaves its square empty but keeps its name, and the others go on.
      ++faults;
      std::fprintf(stderr, "%s: %s: %s\n", catalogue.FileOf(id).c_str(), id.c_str(), error.what());
    }
    const Surface label(font ? TTF_RenderUTF8_Blended(font, id.c_str(), SDL_Color{30, 30, 40, 255})
                             : nullptr);
    // Blitting takes only the position from this rectangle, so its size can stay zero.
    SDL_Rect place{left + 4, top + kCell, 0, 0};
    if (label) SDL_BlitSurface(label.get(), nullptr, sheet.get(), &place);
  }
  // Success needs both a written file and no failed picture.
  return IMG_SavePNG(sheet.get(), words[1]) == 0 && faults == 0 ? 0 : 1;
}
