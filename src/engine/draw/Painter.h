#pragma once
#include "engine/base/Vector.h"
#include "engine/draw/Picture.h"

#include <cstdint>
#include <span>

namespace seaside {

enum class Blend : uint8_t { Normal, Add };

struct Bloom;

struct Vertex {
  Vec2 position;  // in the coordinates that SetView defines
  Vec2 uv;        // shares of the picture, or of the page when drawing pages; y points down
  Color color;
};

// The bounds of a rectangle after a transformation.
Box BoundsOf(const Affine& place, const Box& box);

// How many pixels of the target a pixel of the picture gets, calculated from the first triangle.
float ScaleOf(const Picture& picture, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
              const Affine& view);

// Collects triangles and passes them to the device in as few draw calls as possible.
class Painter {
 public:
  virtual ~Painter() = default;

  // Sets the transformation from the following positions to the target's pixels, with y pointing up.
  virtual void SetView(const Affine& view) = 0;
  // Draws the picture in its own size, with the pivot at the origin of `place`. Here and in Fill, `place` is
  // in picture pixels, so objects of the world scale it by 1 / Picture::kPixelsPerUnit.
  virtual void Draw(const Picture& picture, const Affine& place, Color tint, Blend blend = Blend::Normal) = 0;
  // Stretches the picture to fill `box`. Its borders keep their width.
  virtual void Fill(const Picture& picture, const Box& box, const Affine& place, Color tint) = 0;
  virtual void Triangles(const Picture& picture, std::span<const Vertex> vertices,
                         std::span<const uint16_t> indices, Blend blend = Blend::Normal) = 0;
  // The same for a texture page, for letters and rendered targets.
  virtual void PageTriangles(int page, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                             Blend blend = Blend::Normal) = 0;
  // What was drawn so far glows. What is drawn later lies above the light.
  virtual void AddGlow(const Bloom&) {}
  // Limits drawing to this box of the current view, until the next Pop.
  virtual void PushClip(const Box& box) = 0;
  virtual void PopClip() = 0;
};

}  // namespace seaside
