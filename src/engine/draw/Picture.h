#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Service.h"
#include "engine/base/Vector.h"

namespace seaside {

// A picture of the catalogue (content/sprites), ready to draw. Stable for the whole run.
struct Picture {
  static constexpr float kPixelsPerUnit = 100;  // 100 picture pixels are one unit of the world

  std::string id;
  Vec2 size;                 // in picture pixels
  Vec2 pivot{0.5f, 0.5f};    // share of the size, from the lower left
  float border[4] = {};      // left, bottom, right, top: kept unstretched when the picture fills a frame
  int page = -1;             // texture page; -1 until it is first drawn
  Box uv;                    // on that page, y down
};

// Pictures by id.
class Pictures : public Service<Pictures> {
 public:
  Pictures();
  ~Pictures();
  bool Has(std::string_view id) const;
  // An unknown id gives "texture_not_found".
  const Picture& Get(std::string_view id);

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
