#pragma once
#include "engine/base/Vector.h"
#include "world/SceneItem.h"

#include <string>
#include <vector>

namespace seaside {

class PawnController;

// A place of the world: a street, a shop, a room, the sea. All that belongs to it lies below its object.
class BaseScene : public Component {
 public:
  std::vector<Ref<SceneItem>> _allSceneItems;

  const std::string& SceneId() const { return _scene_id; }
  void UseSceneData() {}

  bool CheckPointIsInScene(Vec2 point) const;
  // Who is here
  bool HasPawn(const Ref<PawnController>& pawn) const;
  void DirectEnterPawn(Ref<PawnController> pawn);
  void ExitPawn(Ref<PawnController> pawn);
  void ReInitGetPawnsInScene();

  void Describe(Fields& fields) override;

 private:
  std::string _scene_id;
  Box _sceneRect;  // from its object
  std::vector<Ref<PawnController>> _allPawns;
};

}  // namespace seaside
