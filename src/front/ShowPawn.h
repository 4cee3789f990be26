#pragma once
#include "engine/scene/Component.h"
#include "world/effects/DialogCloud.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Animator;
class Figure;

// A figure that only performs: its scene chooses the clothes, the animations and the lines.
class ShowPawn : public Component {
 public:
  int HairCol() const { return _hairCol; }
  void SetHairCol(int index) { _hairCol = index; }  // visible after UpdateCol, like the skin colour
  int SkinIndex() const { return _skinIndex; }
  void SetSkinIndex(int index) { _skinIndex = index; }

  void OnPlay();  // plays the animations that the scene has set
  void UpdateCol();
  // These are indices of the game's colour lists.
  static void Tint(Figure& figure, int skinIndex, int hairIndex);
  void PlayAnimation(std::string_view state, int layer);
  void ShowDialogCloud(DialogType type, std::string_view text, float seconds);
  // Adds these pieces to the present clothes.
  void SetPeopleEquipIdList(const std::vector<std::string>& ids);
  void DressAsNewPlayer();  // uses the choices of the character creator

  void OnStart() override;
  void Describe(Fields& fields) override;

 private:
  int _hairCol = 0, _skinIndex = 0;
  std::string _set_animation_id, _set_second_animation_id;  // the second one is for the upper body
  bool _autoPlay = false;
  Ref<Animator> _animator;
  Ref<DialogCloud> _dialogCloud;
  Ref<Object> _root, _equip_container;
  std::vector<std::string> _setPeopleEquipIdList;
};

}  // namespace seaside
