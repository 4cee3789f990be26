#pragma once
#include "engine/scene/Component.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

class BegItem;
class Figure;
class Object;
class PlayerState;
class SkinnedMesh;

// The part of the body that a piece covers. A new piece replaces the one on the same part.
enum class EquipType {
  MAO_ZI_,  // hat
  YI_FU_,   // top
  KU_ZI_,   // trousers or skirt
  BEG_,     // backpack
  WAN_SHI_,
  SHOU_BIAO_ = WAN_SHI_,
  SHOU_TAO_ = WAN_SHI_,  // anything on the wrist or hand
  XIE_ZI_,               // shoes
  WA_ZI,                 // socks
  HU_ZI,                 // moustache
  TOU_FA,                // hair
  HEAD_,
  LIAN_SHI_,  // face
  BEARD_,
  OTHERS,
  EARRING_,
  NECKLACE_
};
std::vector<const char*> NamesOf(EquipType);

// Anything that a character can wear. The template has the item's id, contains the meshes and says what they
// cover. The wearer's Figure colours the "hair" and "skin" meshes.
class PeopleEquipment : public Component {
 public:
  struct EquipCell {
    Ref<SkinnedMesh> equip_obj;
    std::vector<std::string> equip_bone_ids;  // in the order that the mesh uses
    void Describe(Fields& fields);
  };
  // If empty, all meshes of the template are used, with the bones that they name.
  std::vector<EquipCell> _equipCellList;
  std::vector<EquipType> _equipTypeList;  // the first one decides the slot in the equipment bag
  bool _isTemp = false;                   // worn only during an activity
  bool _canChangeColor = true;            // takes the wearer's hair or skin colour
  bool _isGear = false;                   // comes off with the clothes, unlike glasses and jewellery

  // The slot in the equipment bag for each type.
  static constexpr std::array<int, 15> EquipTypeBegIdxMap{0, 6, 7, 5, 4, 8, 14, 13, 11, 10, 2, 15, 12, 1, 3};

  // Only fits the meshes to a skeleton.
  virtual void OnEquipEditor(Ref<Object> bone_root);
  // Puts the piece on the skeleton's body. It affects the wearer only if `rareEquip` is set.
  virtual void OnEquip(Ref<Object> bone_root, std::shared_ptr<BegItem> begItem, bool rareEquip);
  virtual void OnUnEquip();

  Ref<PlayerState> OwnerPawn() const { return _ownerPawn; }  // none on a body that only shows clothes
  std::shared_ptr<BegItem> OwnerBegItem() const { return _ownerBegItem; }
  bool Covers(EquipType type) const;

  static void SetLayerRecursively(Object& object, int layer);
  void SaveEquipInfo();  // lists the meshes with their present bones

  void Describe(Fields& fields) override;
  void OnEnable() override { ShowOnFigure(); }
  void OnDisable() override { ShowOnFigure(); }

 protected:
  bool _rareEquip = false;  // it is worn, not only shown

 private:
  void ShowOnFigure();  // hides the parts that the piece covers, or shows them again

  Ref<PlayerState> _ownerPawn;
  std::shared_ptr<BegItem> _ownerBegItem;
};

}  // namespace seaside
