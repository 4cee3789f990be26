/*
 * Gives up to 32 layers a name and a set of layers that they notice, held in static tables with
 * one bit mask for each layer. Load fills both from the settings file, and the lookups then turn
 * names into indexes or masks. Load has to run first, since before it the names are empty and the
 * masks are zero.
 */
#include "engine/scene/Layers.h"

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

namespace seaside {

LayerMask Layers::meeting[kMost];

namespace {
std::string names[Layers::kMost];
}

void Layers::Load() {
  const Files::Path file = Files::Content() / "settings/layers.json";
  for (int i = 0; i < kMost; ++i) {
    names[i].clear();
    meeting[i] = kAllLayers;
  }
  names[0] = "Default";
  std::string text;
  // Without the file, the defaults set above stay: one named layer, and all layers meet.
  if (!Files::Read(file, text)) return Log::Error(file.string() + " is missing");
  Guarded(
      [&] {
        const Json settings = Json::Parse(text);
        const Json& list = settings.At("layers");
        // Entries past the 32nd are ignored, and the first one replaces "Default".
        for (int i = 0; i < kMost && i < static_cast<int>(list.Size()); ++i) names[i] = list[i].AsText();
        // These layers touch nothing, but searches find them.
        for (const Json& alone : settings["alone"].Items())
          for (int other = 0, layer = Index(alone.AsText()); layer >= 0 && other < kMost; ++other)
            SetMeet(layer, other, false);
        for (const Json& pair : settings["apart"].Items()) {
          const int a = Index(pair[0].AsText()), b = Index(pair[1].AsText());
          if (a >= 0 && b >= 0)
            SetMeet(a, b, false);
          else
            Log::Error(file.string() + ": \"apart\" names an unknown layer");
        }
      },
      [&] { return file.string(); });
}

int Layers::Index(std::string_view name) {
  for (int i = 0; i < kMost; ++i)
    if (!name.empty() && names[i] == name) return i;
  return -1;
}

const std::string& Layers::Name(int layer) {
  static const std::string kNone;
  return layer >= 0 && layer < kMost ? names[layer] : kNone;
}

// Unknown names add nothing; names of layers 0 and 3 give 1 | 8 = 9.
LayerMask Layers::Mask(std::initializer_list<std::string_view> list) {
  LayerMask mask = 0;
  for (const std::string_view name : list)
    if (const int index = Index(name); index >= 0) mask |= LayerMask{1} << index;
  return mask;
}

// Writes both masks, so that Meet(a, b) equals Meet(b, a). Both indexes must lie in 0 to 31.
void Layers::SetMeet(int a, int b, bool meet) {
  const auto set = [meet](LayerMask& mask, int bit) {
    mask = meet ? mask | LayerMask{1} << bit : mask & ~(LayerMask{1} << bit);
  };
  set(meeting[a], b);
  set(meeting[b], a);
}

}  // namespace seaside
