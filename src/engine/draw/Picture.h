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

// A picture of the catalogue (content/sprites), ready for drawing. Its address stays valid while the program
// runs.
struct Picture {
  static constexpr float kPixelsPerUnit = 100;  // 100 picture pixels are one unit of the world
  static constexpr int kNotDrawn = -1, kAnyPage = -2;
  static constexpr int kCopies = 4;

  std::string id;
  Vec2 size;               // in picture pixels
  Vec2 pivot{0.5f, 0.5f};  // shares of the size, from the lower left corner
  // Left, bottom, right, top: these parts aren't stretched when the picture fills a frame.
  float border[4] = {};
  int page = kNotDrawn;      // the texture page; "white" is on every page of the catalogue
  Box uv;                    // the area of the page, y pointing down
  Box smaller[kCopies - 1];  // mipmaps: copies, each half the size of the one before, for drawing from afar
  float density = 1;         // the number of page pixels for each picture pixel
  float sharpest = 0;        // the highest density that the picture may get when it is drawn larger
  // The share of the picture that is on the page, without its empty edges; y points down.
  Box painted{{0, 0}, {1, 1}};
  mutable int64_t seen = -1;  // the last frame that showed it, or may show it soon
};

// Described fields of this type contain the picture's id. An empty text means no picture.
Json Write(const Picture* picture);
void Read(const Picture*& to, const Json& from, Object*);

// Pictures by id.
class Pictures : public Service<Pictures> {
 public:
  Pictures();
  ~Pictures();
  bool Has(std::string_view id) const;
  // Returns "texture_not_found" if the id is unknown. "white" always exists, for plain colours.
  const Picture& Get(std::string_view id);

  // Creates the picture on another thread, for drawing it soon with `scale` screen pixels for each of its
  // own. Without this call, the first frame that shows it has to wait. Repeat the call within `frames` while
  // the picture is needed.
  void Prepare(const Picture& picture, float scale, int64_t frames = 0);
  // Adds a picture at run time, such as a thumbnail. It replaces an existing picture with that id.
  const Picture& Set(std::string_view id, int width, int height, const void* rgba);
  // Shows what the target's cameras see.
  const Picture& Set(std::string_view id, std::shared_ptr<Target> target);
  bool SetFile(std::string_view id, std::string_view png);  // returns false if the file can't be read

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
  void Forget();  // call it when the device has lost its pages

  double longestWait = 0;  // the longest time that creating pictures has added to a frame, in seconds

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
