#pragma once
#include "engine/base/Vector.h"
#include "engine/draw/Picture.h"

#include <cstdint>
#include <span>

namespace seaside {

enum class Blend : uint8_t { Normal, Add };

struct Vertex {
  Vec2 position;  // in the space that SetView names
  Vec2 uv;        // share of the picture, y down; or of the page when drawing pages
  Color color;
};

// The upright box around another one that was placed.
Box BoundsOf(const Affine& place, const Box& box);

// How many pixels each of the picture's own gets, by the first triangle.
float ScaleOf(const Picture& picture, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
              const Affine& view);

// Collects triangles and hands them to the device in as few calls as their order allows.
class Painter {
 public:
  virtual ~Painter() = default;

  // From here on positions are in this space: its placement on the target in pixels, y up.
  virtual void SetView(const Affine& view) = 0;
  // The picture at its own size, pivot on the origin of `place`. Here and in Fill `place` measures in picture
  // pixels: things of the world make it smaller by Picture::kPixelsPerUnit.
  virtual void Draw(const Picture& picture, const Affine& place, Color tint, Blend blend = Blend::Normal) = 0;
  // Stretched to fill `box`; borders keep their width.
  virtual void Fill(const Picture& picture, const Box& box, const Affine& place, Color tint) = 0;
  virtual void Triangles(const Picture& picture, std::span<const Vertex> vertices,
                         std::span<const uint16_t> indices, Blend blend = Blend::Normal) = 0;
  // The same on a texture page, for glyphs and rendered targets.
  virtual void PageTriangles(int page, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                             Blend blend = Blend::Normal) = 0;
  // Only what lies in this box of the current view is seen, until the matching pop.
  virtual void PushClip(const Box& box) = 0;
  virtual void PopClip() = 0;
};

}  // namespace seaside
