/*
 * Stores a WorldRect as an array of four numbers. Read throws on any other count and leaves the
 * target unchanged.
 */
#include "world/WorldRect.h"

#include <stdexcept>

namespace seaside {

Json Write(const WorldRect& value) { return Json::Array{value.x, value.y, value.width, value.height}; }

void Read(WorldRect& to, const Json& from, Object*) {
  if (from.Size() != 4) throw std::runtime_error("needs [x, y, width, height]");
  to = {from[0].AsFloat(), from[1].AsFloat(), from[2].AsFloat(), from[3].AsFloat()};
}

}  // namespace seaside
