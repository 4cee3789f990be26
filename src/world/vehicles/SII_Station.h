#pragma once
#include "world/objects/SceneInteractItem.h"

#include <string>

namespace seaside {

class TextRenderer;

// A bus stop. Its only option is to wait.
class SII_Station : public SceneInteractItem {
 public:
  bool CanInteracted(Ref<PawnController>) override { return false; }
  void ShowHours(const std::string& hours);
  void Describe(Fields& fields) override;

 private:
  Ref<TextRenderer> _hoursSign;
};

}  // namespace seaside
