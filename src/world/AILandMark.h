#pragma once
#include "engine/scene/Component.h"
#include "world/ScenePosPair.h"
#include "world/WorldRect.h"

#include <string>

namespace seaside {

class PawnController;

// A named stretch of a place that people walk to and stay in. Its box is the BoxCollider on the same object.
class AILandMark : public Component {
 public:
  const std::string& AILandMarkId() const { return _aiLandMarkId; }
  void Init();  // once the place around it stands

  ScenePosPair SPP();         // the middle of the box
  ScenePosPair Random_SPP();  // at the height of the middle
  ScenePosPair SPP_Left();
  ScenePosPair SPP_Right();
  WorldRect GetRect() const;
  // Height does not count. `offset` widens the box to both sides.
  bool CheckIsIn(const ScenePosPair& spp, float offset = 0);
  bool CheckIsIn(Ref<PawnController> pawn);

  void Describe(Fields& fields) override;

 private:
  Vec3 Center() const;
  ScenePosPair AtX(float share);  // of the width, from the middle

  std::string _aiLandMarkId;
  ScenePosPair _scenePosPair;
  bool _hasInit = false;
};

}  // namespace seaside
