#pragma once
#include "engine/base/Service.h"
#include "engine/base/Vector.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>

namespace seaside {

class Json;
class Object;
class Target;

// A picture of the catalogue (content/sprites), ready to draw. Stable for the whole run.
struct Picture {
  static constexpr float kPixelsPerUnit = 100;  // 100 picture pixels are one unit of the world
  static constexpr int kNotDrawn = -1, kAnyPage = -2;
  static constexpr int kCopies = 4;

  std::string id;
  Vec2 size;                    // in picture pixels
  Vec2 pivot{0.5f, 0.5f};       // share of the size, from the lower left
  float border[4] = {};         // left, bottom, right, top: kept unstretched when the picture fills a frame
  int page = kNotDrawn;         // texture page; "white" lies on every page of the catalogue
  Box uv;                       // on that page, y down
  Box smaller[kCopies - 1];     // copies of half the size each, for when it is seen from afar
  float density = 1;            // page pixels for each picture pixel, at `uv`
  Box painted{{0, 0}, {1, 1}};  // the share that lies on the page, y down; all of it but for what is trimmed
};

// Fields that show a picture name it by its id; no text is no picture.
Json Write(const Picture* picture);
void Read(const Picture*& to, const Json& from, Object*);

// Pictures by id.
class Pictures : public Service<Pictures> {
 public:
  Pictures();
  ~Pictures();
  bool Has(std::string_view id) const;
  // An unknown id gives "texture_not_found". "white" is always there, for plain colours.
  const Picture& Get(std::string_view id);

  // Makes these ready to draw, on all cores; otherwise that happens when they are first drawn.
  void Prepare(std::span<const std::string> ids);
  // A picture that comes up at run time, such as a thumbnail. Replaces the one that had the id.
  const Picture& Set(std::string_view id, int width, int height, const void* rgba);
  const Picture& Set(std::string_view id, std::shared_ptr<Target> target);  // what its cameras see
  bool SetFile(std::string_view id, std::string_view png);                  // false when it can't be read

  // For the painter and the screen.
  void Load(std::span<const Picture* const> pictures);
  void BeginFrame();
  void MarkSeen(int page);
  bool IsShared(int page) const;  // a page of the catalogue
  int AnyPage();
  void Forget();  // the device lost its pages

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
