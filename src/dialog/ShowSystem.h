#pragma once
#include "core/Singleton.h"

#include <string>
#include <vector>

namespace seaside {

// Plays the cut-scenes.
class ShowSystem : public SingletonManager<ShowSystem> {
 public:
  void ReparseConfig(const std::vector<std::string>&) {}
  void Tick(float) {}
  bool IsInShow() const { return _isInShow; }

 private:
  bool _isInShow = false;
};

}  // namespace seaside
