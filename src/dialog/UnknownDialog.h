#pragma once
#include <memory>
#include <string_view>

namespace seaside {

class FeatureDialog;

// Townspeople whose first meeting with the player is more than one line.
class UnknownDialog {
 public:
  static std::shared_ptr<FeatureDialog> IntroductionOf(std::string_view nameId);  // none for most townspeople
};

}  // namespace seaside
