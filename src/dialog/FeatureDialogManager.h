#pragma once
namespace seaside {

// Talks with choices.
class FeatureDialogManager {
 public:
  void ReParseFeatureDialogConfig() {}
};

}  // namespace seaside
