#pragma once
#include <memory>
#include <string_view>

namespace seaside {

class FeatureDialog;

// Those who have more than a line to say when they first meet the player.
class UnknownDialog {
 public:
  static std::shared_ptr<FeatureDialog> IntroductionOf(std::string_view nameId);  // none for most
};

}  // namespace seaside
