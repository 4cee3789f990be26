#pragma once
#include "engine/scene/Component.h"
#include "world/ScenePosPair.h"
#include "world/WorldRect.h"

#include <string>

namespace seaside {

class PawnController;

// A named stretch of a place that people walk to and stay in. The BoxCollider on the same object is its area.
class AILandMark : public Component {
 public:
  const std::string& AILandMarkId() const { return _aiLandMarkId; }
  void Init();  // called once the place around it exists

  ScenePosPair SPP();         // the middle of the box
  ScenePosPair Random_SPP();  // a random x, at the height of the middle
  ScenePosPair SPP_Left();
  ScenePosPair SPP_Right();
  WorldRect GetRect() const;
  // Ignores the height. `offset` widens the box on both sides.
  bool CheckIsIn(const ScenePosPair& spp, float offset = 0);
  bool CheckIsIn(Ref<PawnController> pawn);

  void Describe(Fields& fields) override;

 private:
  Vec3 Center() const;
  ScenePosPair AtX(float share);  // `share` of the width, counted from the middle

  std::string _aiLandMarkId;
  ScenePosPair _scenePosPair;
  bool _hasInit = false;
};

}  // namespace seaside
