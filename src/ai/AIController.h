#pragma once
#include "characters/PawnController.h"

namespace seaside {

struct PawnGenData;

// Drives a townsperson.
class AIController : public PawnController {
 public:
  std::shared_ptr<PawnGenData> _pawnGenData;

  bool IsInSceneWindowShow() const { return _isInSceneWindowShow; }  // the player sees it through a window
  void SetIsInSceneWindowShow(bool isSeen) { _isInSceneWindowShow = isSeen; }

 private:
  bool _isInSceneWindowShow = false;
};

}  // namespace seaside
