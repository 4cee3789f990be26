#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace seaside {

using LayerMask = uint32_t;
inline constexpr LayerMask kAllLayers = ~LayerMask{0};

// The named layers of objects (content/settings/layers.json), which cameras and colliders select by.
class Layers {
 public:
  static constexpr int kMost = 32;

  static void Load();
  static int Index(std::string_view name);  // -1 when there is none
  static const std::string& Name(int layer);
  static LayerMask Mask(std::initializer_list<std::string_view> names);
  // Whether colliders on these two layers notice each other.
  static bool Meet(int a, int b) { return meeting[a] >> b & 1; }
  static void SetMeet(int a, int b, bool meet);

 private:
  static LayerMask meeting[kMost];
};

}  // namespace seaside
