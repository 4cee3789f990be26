/*
 * Fits a piece of clothing to a body by giving its skinned meshes the body's bones in place of
 * their own. Each cell pairs a mesh with an ordered list of bone names, which are looked up below
 * the given root. OnEquip then finds the wearer above that root, adjusts layer and sorting, and
 * asks the figure to refresh; OnUnEquip only announces the change and lets go of the wearer.
 */
#include "characters/equipment/PeopleEquipment.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "engine/animation/Figure.h"
#include "engine/animation/SkinnedMesh.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "farm/animals/PetPawn.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(PeopleEquipment);

constexpr int kBehindTheLeg = -1;  // sorting order

// Skips a carried pet, whose bones have the same names.
void CollectBones(Object& bone, const std::string& name, std::vector<Ref<Object>>& found) {
  if (bone.Get<PetPawn>()) return;
  // The search goes on after a match, so a name that occurs twice gives two bones and shows up in
  // the count later.
  if (bone.Name() == name) found.push_back(bone);
  for (Object* child : bone.Children()) CollectBones(*child, name, found);
}

void TellOfNewOutfit() { Send(MESSAGE_TYPE::EQUIP_UPDATE); }

}  // namespace

std::vector<const char*> NamesOf(EquipType) {
  return {"MAO_ZI_", "YI_FU_", "KU_ZI_",    "BEG_",   "WAN_SHI_", "XIE_ZI_",  "WA_ZI",    "HU_ZI",
          "TOU_FA",  "HEAD_",  "LIAN_SHI_", "BEARD_", "OTHERS",   "EARRING_", "NECKLACE_"};
}

void PeopleEquipment::EquipCell::Describe(Fields& fields) { FIELDS(equip_obj, equip_bone_ids); }

void PeopleEquipment::OnEquipEditor(Ref<Object> bone_root) {
  // A piece without stored cells takes them from its own meshes, hidden ones included.
  if (_equipCellList.empty())
    for (const Ref<SkinnedMesh>& mesh : Host().AllBelow<SkinnedMesh>(Inactive::Include))
      _equipCellList.push_back({mesh, mesh->BoneNames()});
  for (const EquipCell& cell : _equipCellList) {
    std::vector<Ref<Object>> bones;
    for (const std::string& name : cell.equip_bone_ids) CollectBones(*bone_root, name, bones);
    // The bones must match the names in number and order. With 20 names, finding 19 or 21 bones is
    // logged and the mesh keeps the bones it had.
    if (cell.equip_obj && bones.size() == cell.equip_bone_ids.size())
      cell.equip_obj->SetBones(std::move(bones));
    else
      Log::Error("骨骼寻找失败");
  }
}

void PeopleEquipment::OnEquip(Ref<Object> bone_root, std::shared_ptr<BegItem> begItem, bool rareEquip) {
  _ownerBegItem = std::move(begItem);
  _rareEquip = rareEquip;
  PeopleEquipment::OnEquipEditor(bone_root);
  // Stays null on a body that has no PlayerState above it; then layer and message are skipped, but
  // the meshes are still fitted.
  _ownerPawn = bone_root->GetAbove<PlayerState>();
  if (_ownerPawn) {  // drawn by the same cameras as the body
    // A negative index means there is no such layer, and the piece keeps its own.
    if (const int people = Layers::Index("People"); people >= 0) SetLayerRecursively(Host(), people);
    if (_ownerPawn->IsPlayer()) TellOfNewOutfit();
  }
  if (Covers(EquipType::XIE_ZI_)) {
    for (const EquipCell& cell : _equipCellList) {
      const auto& names = cell.equip_bone_ids;
      if (cell.equip_obj && Contains(names, "foot_left")) cell.equip_obj->SetSortingOrder(kBehindTheLeg);
    }
  }
  ShowOnFigure();
}

void PeopleEquipment::OnUnEquip() {
  // Must come before the wearer is cleared, as only the player's changes are announced. The item
  // is kept for subclasses that still write to it.
  if (_ownerPawn && _ownerPawn->IsPlayer()) TellOfNewOutfit();
  _ownerPawn = nullptr;
  _rareEquip = false;
}

bool PeopleEquipment::Covers(EquipType type) const { return Contains(_equipTypeList, type); }

void PeopleEquipment::SetLayerRecursively(Object& object, int layer) { object.SetLayerBelow(layer); }

void PeopleEquipment::SaveEquipInfo() {
  // Starting from an empty list keeps a repeated call from storing each mesh twice.
  _equipCellList.clear();
  for (const Ref<SkinnedMesh>& mesh : Host().AllBelow<SkinnedMesh>(Inactive::Include)) {
    std::vector<std::string> names;
    for (const Ref<Object>& bone : mesh->Bones()) names.push_back(bone->Name());
    _equipCellList.push_back({mesh, std::move(names)});
  }
}

void PeopleEquipment::ShowOnFigure() {
  // Without a figure above there is nothing to refresh, and the piece is still equipped.
  if (const Ref<Figure> figure = Host().GetAbove<Figure>()) figure->RefreshSoon();
}

void PeopleEquipment::Describe(Fields& fields) {
  FIELDS(_equipCellList, _equipTypeList, _isTemp, _canChangeColor, _isGear);
}

}  // namespace seaside
