#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// Shows a hint that disappears by itself.
class SII_Second : public SceneInteractItem {
 public:
  bool CanInteracted(Ref<PawnController>) override { return true; }
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// A catwalk that isn't open yet.
class SII_SpotlightTStage : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 private:
  std::string _dialogTitle = "聚光T台", _dialogContent = "聚光T台即将开放，敬请期待吧！";
};

}  // namespace seaside
