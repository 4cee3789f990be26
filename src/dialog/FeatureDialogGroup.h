#pragma once
namespace seaside {

// The chains of talks that belong together.
class FeatureDialogGroup {
 public:
  static void Init() {}
};

}  // namespace seaside
