#pragma once
#include "engine/draw/Device.h"
#include "engine/draw/Painter.h"

#include <array>
#include <vector>

namespace seaside {

// The painter of both devices. Triangles join an earlier call of the same page whenever nothing drawn since
// lies below them, and clips are cut here: only a change of page costs a call.
class BatchPainter : public Painter {
 public:
  void Begin(Device& device, int target, int width, int height);
  void End();
  // Composes the pictures that were left out because they had never been drawn before. True if there were
  // any: then draw all again.
  bool LoadMissing();
  int Calls() const { return _calls; }  // since the last reset
  void ResetCalls() { _calls = 0; }

  void SetView(const Affine& view) override;
  void Draw(const Picture& picture, const Affine& place, Color tint, Blend blend) override;
  void Fill(const Picture& picture, const Box& box, const Affine& place, Color tint) override;
  void Triangles(const Picture& picture, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                 Blend blend) override;
  void PageTriangles(int page, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                     Blend blend) override;
  void PushClip(const Box& box) override;
  void PopClip() override;

 private:
  struct Batch {
    int page;
    std::array<uint32_t, 32> tiles;  // which of 32 x 32 parts of the target it touches
    std::vector<Device::Point> points;
    std::vector<int> indices;
  };

  // Draws `vertices` with their uv moved into `uv` of the page.
  void Add(int page, const Box& uv, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
           Blend blend);
  void AddCut(Batch& batch, std::span<const uint16_t> indices);
  Batch& BatchFor(int page, const Box& bounds);
  bool IsSeen(std::span<const Vertex> vertices) const;
  // The copy of the picture whose pixels come closest to those of the target.
  static const Box& UvFor(const Picture& picture, float pixelsPerPixel);

  Device* _device = nullptr;
  Affine _view;  // y down
  Box _whole;    // the target
  std::vector<Box> _clips;
  std::vector<Batch> _batches;  // the first _used ones wait to be drawn; all keep their memory
  size_t _used = 0;
  std::vector<Device::Point> _points;  // of the triangles being added
  std::vector<Pictures::Missing> _missing;
  int64_t _frame = 0;
  int _calls = 0;
};

}  // namespace seaside
