#include "engine/ui/PageImage.h"

#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"

#include <SDL2/SDL_image.h>

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PageImage>("PageImage");
}

void PageImage::SetTarget(std::shared_ptr<Target> target) {
  Clear();
  _target = std::move(target);
}

bool PageImage::SetPng(std::string_view bytes) {
  Clear();
  using Pixels = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
  SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  const Pixels read(source ? IMG_LoadTyped_RW(source, 1, "PNG") : nullptr, SDL_FreeSurface);
  const Pixels pixels(read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr,
                      SDL_FreeSurface);
  if (!pixels) return false;
  _page = Screen::instance().AddPage(pixels->w, pixels->h);
  Screen::instance().UpdatePage(_page, 0, 0, pixels->w, pixels->h, pixels->pixels, pixels->pitch);
  return true;
}

void PageImage::Clear() {
  _target = nullptr;
  if (_page >= 0 && Screen::IsRunning()) Screen::instance().RemovePage(_page);
  _page = -1;
}

void PageImage::Draw(Painter& painter, const Box& box, const Affine& place, Color tint) {
  const int page = _target ? _target->Page() : _page;
  if (page < 0) return;
  const Vertex vertices[] = {{place.Apply({box.min.x, box.max.y}), {0, 0}, tint},
                             {place.Apply(box.max), {1, 0}, tint},
                             {place.Apply({box.max.x, box.min.y}), {1, 1}, tint},
                             {place.Apply(box.min), {0, 1}, tint}};
  const uint16_t indices[] = {0, 1, 2, 0, 2, 3};
  painter.PageTriangles(page, vertices, indices);
}

}  // namespace seaside
