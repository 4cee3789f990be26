#pragma once
#include "world/objects/SceneItem.h"

namespace seaside {

class FarmLandBlock;

// A flowerpot or a planter, with its own farmland.
class TreeFencing : public SceneItem {
 public:
  void OnPlaceFinished() override;
  void OnMoveFinished(Vec3 previousPosition) override;
  void OnRemovePlaced() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  void DropFlowerpotPlants(Vec3 dropPosition);

  Ref<FarmLandBlock> _farmLandBlock;
  bool _dropPlantsWhenMoved = false;  // if false, the plants move with it
};

// Loose soil. The player who placed it can take it back.
class SoilPatch : public TreeFencing {
 public:
  const char* MoveRefusal(Ref<PawnController> pawn) override;
};

// A piece of ground. One of its children is shown.
class FarmTexture : public Component {
 public:
  int TexCount() const;
  int TexIndex() const { return _tex_index; }
  void SetTexIndex(int index);

  void Describe(Fields& fields) override;
  void OnWake() override { SetTexIndex(_tex_index); }

 private:
  int _tex_index = 0;
};

}  // namespace seaside
