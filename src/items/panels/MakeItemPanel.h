#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class BegUIPanel;
class GText;
class TBeg;
class TitleToggleCell;

// The items that the player can make, and their materials.
class MakeItemPanel : public PhoneAppPanel {
 public:
  int _useMoney = 0;  // not used: making is free

  void OnSelectBegTitle(int index);          // all, tools, furniture, materials
  void OnItemSelect(const std::string& id);  // an empty id selects nothing
  void OnMakeItem();

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  bool IsCostly() const override { return true; }
  void ShowChoice(bool isShown) override;
  void Describe(Fields& fields) override;

 private:
  Ref<BegUIPanel> _begpanel;
  std::vector<Ref<TitleToggleCell>> _btn_type_begs;
  std::shared_ptr<TBeg> _beg_allItem;  // a sample of each item
  std::vector<std::shared_ptr<TBeg>> _type_begs;
  Ref<GButton> btn_make;
  Ref<Object> _obj_item_panel, obj_skill_level_not_enough, obj_energy_not_enough;
  Ref<GText> txt_item_name, txt_place, txt_need_skill_level;
  std::vector<Ref<Object>> _needItemCellList;
  std::string _thisSelectItemId;
};

}  // namespace seaside
