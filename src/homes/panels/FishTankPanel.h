#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class BegItem;
class BegUIPanel;
class GText;
class Image;
class Label;
class SII_FishTank;

// A fish in the tank.
class FishTankCell : public Component {
 public:
  Ref<GButton> btn_get;

  const std::shared_ptr<BegItem>& Item() const { return _item; }
  void SetItem(std::shared_ptr<BegItem> item);
  void Describe(Fields& fields) override;

 private:
  Ref<GText> txt_name;
  Ref<Image> img_icon;
  Ref<Label> txt_capacity;
  std::shared_ptr<BegItem> _item;
};

// Moves fish between the bag and a tank.
class FishTankPanel : public PhoneAppPanel {
 public:
  Ref<SII_FishTank> _fishTank;

  bool AddFishToTank(const std::shared_ptr<BegItem>& item);  // if that is impossible, tells the player why
  void ConvertFishToBeg(std::shared_ptr<BegItem> item);

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  bool IsCostly() const override { return true; }
  void Describe(Fields& fields) override;

 private:
  void UpdateUI();

  Ref<Image> _val_capacity;
  Ref<Label> txt_tank_capacity;
  Ref<BegUIPanel> _playerUIBeg;
  Ref<Object> _tankcellContaner;
  std::vector<Ref<FishTankCell>> _allFishTankCellList;
};

}  // namespace seaside
