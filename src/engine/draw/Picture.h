#pragma once
#include "engine/base/Service.h"
#include "engine/base/Vector.h"

#include <cstdint>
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
  float sharpest = 0;           // the most that `density` may become when it is seen closer
  Box painted{{0, 0}, {1, 1}};  // the share that lies on the page, y down; all of it but for what is trimmed
  mutable int64_t seen = -1;    // the frame that last showed it, or expected to do so soon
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

  // Composes it beside the game, to be seen soon with `scale` screen pixels for each of its own; otherwise
  // the frame that first shows it waits. Ask again as long as that holds.
  void Prepare(const Picture& picture, float scale);
  // A picture that comes up at run time, such as a thumbnail. Replaces the one that had the id.
  const Picture& Set(std::string_view id, int width, int height, const void* rgba);
  const Picture& Set(std::string_view id, std::shared_ptr<Target> target);  // what its cameras see
  bool SetFile(std::string_view id, std::string_view png);                  // false when it can't be read

  // For the painter and the screen.
  struct Missing {
    const Picture* picture;
    float scale;
  };
  void Load(std::span<const Missing> pictures);
  void BeginFrame();
  int64_t Frame() const;
  bool IsShared(int page) const;  // a page of the catalogue
  int AnyPage();
  void Forget();  // the device lost its pages

  double longestWait = 0;  // seconds of work that pictures have cost a frame

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
