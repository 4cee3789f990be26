#pragma once
#include "engine/draw/Bloom.h"
#include "engine/draw/Device.h"
#include "engine/draw/Painter.h"

#include <array>
#include <vector>

namespace seaside {

// The painter for both kinds of devices. It adds triangles to an earlier draw call of the same texture page
// if nothing drawn since then lies below them. It also does the clipping, so only a change of the page needs
// another call.
class BatchPainter : public Painter {
 public:
  // What is begun on one target is drawn together, at the end or when another target begins.
  void Begin(Device& device, int target, int width, int height);
  void End();
  // Creates the pictures that were left out because they had never been drawn before. Returns true if there
  // were any; what waits to be drawn is then dropped, and everything must be added again.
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
  void AddGlow(const Bloom& bloom) override;
  void PushClip(const Box& box) override;
  void PopClip() override;

 private:
  static constexpr int kGlow = -3;  // as the page of a batch without triangles
  struct Batch {
    int page;
    std::array<uint32_t, 32> tiles;  // the parts of the target that it covers, of 32 x 32
    std::vector<Device::Point> points;
    std::vector<int> indices;
  };

  // Draws `vertices`. Their uv are relative to the area `uv` of the page.
  void Add(int page, const Box& uv, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
           Blend blend);
  void AddCut(Batch& batch, std::span<const uint16_t> indices);
  Batch& BatchFor(int page, const Box& bounds);
  bool IsSeen(std::span<const Vertex> vertices) const;
  // The copy of the picture whose resolution is closest to the target's.
  static const Box& UvFor(const Picture& picture, float pixelsPerPixel);

  Device* _device = nullptr;
  int _target = Device::kScreen;
  Affine _view;  // with y pointing down
  Box _whole;    // the target
  std::vector<Box> _clips;
  std::vector<Batch> _batches;  // the first _used ones wait to be drawn; all keep their memory for later
  size_t _used = 0;
  std::vector<Device::Point> _points;  // of the triangles being added
  std::vector<Pictures::Missing> _missing;
  Bloom _bloom;
  int64_t _frame = 0;
  int _calls = 0;
};

}  // namespace seaside
