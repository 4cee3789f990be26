#pragma once
#include "ui/PhoneAppPanel.h"
#include "ui/widgets/GButton.h"
#include "world/buildings/DynamicBuildingItem.h"

namespace seaside {

class BegUIPanel;

// A material of a building site: the amount that is there, and the amount that is needed.
class BuildingNeedItemCell : public GButton {
 public:
  void SetTNeedItem(const DynamicBuildingItem::NeedItem& need);
  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_item;
  Ref<Label> txt_number;
  Ref<GText> txt_name;
};

// Lets the player add materials to a building site, take them back, finish the building or give it up.
class BuildingPanel : public PhoneAppPanel {
 public:
  Ref<DynamicBuildingItem> _buildingItem;

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  DynamicBuildingItem::NeedItem* GetNeedItem(std::string_view itemId) const;
  void updateUI();
  void Deposit(const std::shared_ptr<BegItem>& stack);
  void Withdraw(size_t index);
  void translateItemFromMyBegToBuilding(const std::shared_ptr<BegItem>& stack, int number);
  void translateItemFromBuildingToMybeg(const std::string& itemId, int number);
  void finishBuilding();
  void removeBuilding();

  Ref<GText> txt_item_name;
  std::vector<Ref<BuildingNeedItemCell>> _allBuildingNeedItemCellList;
  Ref<GButton> btn_build, btn_remove;
  Ref<BegUIPanel> _myBegUI;
};

}  // namespace seaside
