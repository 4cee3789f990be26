#pragma once
#include "core/GameDataAssetConfigFile.h"

namespace seaside {

// The mirror that judges an outfit.
class StyleMirrorSystem {
 public:
  void LoadFromTextAsset(const TextAsset&) {}
};

}  // namespace seaside
