#pragma once
#include "characters/equipment/PeopleEquipment.h"
#include "core/Singleton.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// The player's portrait: a second body outside the town that wears the player's clothes, and a camera that
// draws it. The bag, the wardrobe and the hairdresser show it as the picture "player_sight".
class PlayerSightManager : public SingletonManager<PlayerSightManager> {
 public:
  void SetIsShown(bool isShown);  // while a panel shows the portrait, it is drawn and moves

  Ref<PeopleEquipment> GetEquipMent(std::string_view id) const;
  Ref<PeopleEquipment> GetEquipMent(EquipType type) const;
  void EquipItem(const std::string& itemId);
  void UnEquipItem(std::string_view id) { Remove(GetEquipMent(id)); }
  void UnEquipItem(EquipType type) { Remove(GetEquipMent(type)); }
  void UpdateColors();  // uses the player's colours, or those of the hair being tried on

  // Takes the hat and the hair off to try others on. EndHairStyleMode restores the old ones.
  void BeginHairStyleMode();
  void EndHairStyleMode();
  bool THairStyleMode() const { return _hairStyleMode; }
  void SetTHairStyleMode(bool mode) { _hairStyleMode = mode; }

  void OnWake() override;
  void Describe(Fields& fields) override;

 private:
  void Remove(Ref<PeopleEquipment> equip);

  Ref<Object> _obj_ui_sight_cam, _body;
  std::vector<Ref<PeopleEquipment>> _equipments;  // in the order in which they were put on
  bool _hairStyleMode = false;
  std::vector<std::string> _save_equipments;  // the ids of the pieces before the try
};

}  // namespace seaside
