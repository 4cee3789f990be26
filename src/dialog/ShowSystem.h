#pragma once
#include "core/GameDataAssetConfigFile.h"
#include "core/Singleton.h"

namespace seaside {

// Plays the cut-scenes.
class ShowSystem : public SingletonManager<ShowSystem> {
 public:
  void ReparseConfig(const std::vector<TextAsset>&) {}
  void Tick(float) {}
  bool IsInShow() const { return _isInShow; }

 private:
  bool _isInShow = false;
};

}  // namespace seaside
