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

// A part of the body that a piece covers. What covers the same part takes the place of what was worn there.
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

// Anything that is worn: its template, called like the item, holds the meshes and says what they cover. The
// wearer's Figure gives "hair" and "skin" meshes their colours.
class PeopleEquipment : public Component {
 public:
  struct EquipCell {
    Ref<SkinnedMesh> equip_obj;
    std::vector<std::string> equip_bone_ids;  // in the mesh's order
    void Describe(Fields& fields);
  };
  std::vector<EquipCell>
      _equipCellList;  // left empty by a template: all its meshes, as they name their bones
  std::vector<EquipType> _equipTypeList;  // the first one decides its place in the equipment bag
  bool _isTemp = false;                   // worn for an activity only
  bool _canChangeColor = true;            // takes the wearer's colour of hair or skin

  // The place in the equipment bag for each type.
  static constexpr std::array<int, 15> EquipTypeBegIdxMap{0, 6, 7, 5, 4, 8, 14, 13, 11, 10, 2, 15, 12, 1, 3};

  // Fits it to a skeleton, and no more.
  virtual void OnEquipEditor(Ref<Object> bone_root);
  // Puts it on the body that the skeleton belongs to. Only what is really worn has effects on the wearer.
  virtual void OnEquip(Ref<Object> bone_root, std::shared_ptr<BegItem> begItem, bool rareEquip);
  virtual void OnUnEquip();

  Ref<PlayerState> OwnerPawn() const { return _ownerPawn; }  // none on a body that only shows clothes
  std::shared_ptr<BegItem> OwnerBegItem() const { return _ownerBegItem; }
  bool Covers(EquipType type) const;

  static void SetLayerRecursively(Object& object, int layer);
  void SaveEquipInfo();  // lists the meshes as they are bound now

  void Describe(Fields& fields) override;
  void OnEnable() override { ShowOnFigure(); }
  void OnDisable() override { ShowOnFigure(); }

 protected:
  bool _rareEquip = false;  // really worn

 private:
  void ShowOnFigure();  // what it covers is hidden, or seen again

  Ref<PlayerState> _ownerPawn;
  std::shared_ptr<BegItem> _ownerBegItem;
};

}  // namespace seaside
