/*
 * Ties a placed container to the farmland inside it. TreeFencing lets SceneItem handle placing,
 * moving, removing, saving and loading first, then brings _farmLandBlock into line, so the plants
 * either follow the container or are dropped. SoilPatch adds a rule on who may move it, and
 * FarmTexture shows one child by index.
 */
#include "farm/TreeFencing.h"

#include "characters/PawnController.h"
#include "core/InGameManager.h"
#include "core/IngameCellManager.h"
#include "engine/scene/Fields.h"
#include "farm/FarmLandBlock.h"
#include "farm/PlantItem.h"
#include "items/bags/BegItem.h"

namespace seaside {

REGISTER_COMPONENT(TreeFencing);
REGISTER_COMPONENT(SoilPatch);
REGISTER_COMPONENT(FarmTexture);

void TreeFencing::InitFunc() {
  SceneItem::InitFunc();
  _farmLandBlock->Init();
}

void TreeFencing::OnPlaceFinished() {
  SceneItem::OnPlaceFinished();
  _farmLandBlock->ReInitCells();
}

void TreeFencing::OnMoveFinished(Vec3 previousPosition) {
  SceneItem::OnMoveFinished(previousPosition);
  // The plants drop where the container stood before the move, not at its new place.
  if (_dropPlantsWhenMoved) return DropFlowerpotPlants(previousPosition);
  _farmLandBlock->ReInitCells();
  // Else the sprinklers there would go on to water its plants.
  for (const Ref<LandItem>& plant : _farmLandBlock->AllLandItemList())
    if (plant) InGameManager::instance->TIngameCellManager().CheckAndMoveItem(plant->Host());
}

void TreeFencing::OnRemovePlaced() {
  SceneItem::OnRemovePlaced();
  DropFlowerpotPlants(Host().Position());
}

void TreeFencing::DropFlowerpotPlants(Vec3 dropPosition) {
  // Inactive plants are included, or those hidden at the moment would leave nothing behind. Each
  // one gives its yield or seed and is reported to the block before it is destroyed, since both
  // steps still use it.
  for (const Ref<PlantItem>& plant : _farmLandBlock->Host().AllBelow<PlantItem>(Inactive::Include)) {
    plant->OnFlowerpotRemoved(dropPosition);
    _farmLandBlock->OnLandItemDead(plant);
    plant->Host().DestroyNow();
  }
}

Json TreeFencing::ArchiveSave() {
  Json record = SceneItem::ArchiveSave();
  record["self_child_items"] = Json::MakeArray();  // its plants are saved with the soil
  record["farm_land_block"] = _farmLandBlock->ArchiveSave();
  return record;
}

void TreeFencing::ArchiveLoad(const Json& json) {
  SceneItem::ArchiveLoad(json);
  // The cells are set up for the loaded position before the soil's own record is read into them.
  _farmLandBlock->ReInitCells();
  if (json.Has("farm_land_block")) _farmLandBlock->ArchiveLoad(json["farm_land_block"]);
}

void TreeFencing::Describe(Fields& fields) {
  SceneItem::Describe(fields);
  FIELDS(_farmLandBlock, _dropPlantsWhenMoved);
}

const char* SoilPatch::MoveRefusal(Ref<PawnController> pawn) {
  // Without a pawn, its player or an owning item, the patch counts as someone else's and the
  // refusal is returned. Null means that it may be moved.
  const bool isOwn =
      pawn && pawn->_player && OwnerBegItem() && OwnerBegItem()->owningPlayer() == pawn->_player;
  return isOwn ? nullptr : kBelongsHere;
}

int FarmTexture::TexCount() const { return static_cast<int>(Host().Children().size()); }

void FarmTexture::SetTexIndex(int index) {
  _tex_index = index;
  // An index that matches no child hides them all.
  for (Object* look : Host().Children()) look->SetActive(look->SiblingIndex() == index);
}

void FarmTexture::Describe(Fields& fields) { FIELDS(_tex_index); }

}  // namespace seaside
