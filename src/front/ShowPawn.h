#pragma once
#include "engine/scene/Component.h"
#include "world/effects/DialogCloud.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Animator;
class Figure;

// A body that is only looked at: it wears, does and says what its scene tells it to.
class ShowPawn : public Component {
 public:
  int HairCol() const { return _hairCol; }
  void SetHairCol(int index) { _hairCol = index; }  // seen after UpdateCol, like the skin
  int SkinIndex() const { return _skinIndex; }
  void SetSkinIndex(int index) { _skinIndex = index; }

  void OnPlay();  // what its scene has set
  void UpdateCol();
  // From the game's lists of colours.
  static void Tint(Figure& figure, int skinIndex, int hairIndex);
  void PlayAnimation(std::string_view state, int layer);
  void ShowDialogCloud(DialogType type, std::string_view text, float seconds);
  // Puts these pieces on, over what it wears.
  void SetPeopleEquipIdList(const std::vector<std::string>& ids);
  void DressAsNewPlayer();  // as the character creator has left it

  void OnStart() override;
  void Describe(Fields& fields) override;

 private:
  int _hairCol = 0, _skinIndex = 0;
  std::string _set_animation_id, _set_second_animation_id;  // the second lies over the first
  bool _autoPlay = false;
  Ref<Animator> _animator;
  Ref<DialogCloud> _dialogCloud;
  Ref<Object> _root, _equip_container;
  std::vector<std::string> _setPeopleEquipIdList;
};

}  // namespace seaside
