#pragma once
#include "core/GameDataAssetConfigFile.h"

namespace seaside {

// The books and what is learned from them.
class BookDataManager {
 public:
  void Init(const std::vector<TextAsset>&) {}
};

}  // namespace seaside
