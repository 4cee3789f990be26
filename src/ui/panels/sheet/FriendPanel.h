#pragma once
#include "ui/MainSubPanel.h"
#include "ui/widgets/TitleToggleCell.h"

#include <vector>

namespace seaside {

class PlayerState;
class PropertyCell;
class ScrollView;

// A townsperson in the list: the face, the name and the hearts.
class FriendCell : public TitleToggleCell {
 public:
  Ref<PlayerState> TPawn() const { return _pawn; }
  void SetTPawn(Ref<PlayerState> pawn);
  void Describe(Fields& fields) override;

 private:
  Ref<Image> _img_people;
  Ref<Label> _txt_name;
  std::vector<Ref<Image>> _love_list;
  Color col_normal, col_lovers;
  Ref<PlayerState> _pawn;
};

// The mood of the chosen townsperson, and their opinion of the player.
class FriendInfoPanel : public Component {
 public:
  void Init();
  void Show(Ref<PlayerState> person);  // hides the panel if there is no person
  void Describe(Fields& fields) override;

 private:
  void ShowAttitude(PlayerState& person);
  void ShowNextStep(const PlayerState& person);

  Ref<Object> _root, img_male, img_female;
  Ref<Image> img_head;
  Ref<Label> txt_name, _txt_totalManner, _txt_next, _txt_question;
  Ref<PropertyCell> _cell_kaixin, _cell_hungry, _cell_energy;
  Ref<GButton> _question_attitude, _btn_totalManner;
  std::vector<Ref<Label>> _allMannerList;
};

// The character sheet's page with all townspeople, the best friends first.
class FriendPanel : public MainSubPanel {
 public:
  Ref<FriendCell> TFriendCell() const { return _selectFriendCell; }
  void SetTFriendCell(Ref<FriendCell> cell);

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  Ref<ScrollView> list;
  std::vector<Ref<FriendCell>> _allFriendCellList;
  Ref<FriendCell> _selectFriendCell;
  Ref<FriendInfoPanel> _friendInfoPanel;
};

}  // namespace seaside
