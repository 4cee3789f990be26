#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class BegItem;
class GText;
class Image;
class SII_FishTank;

// A slot on the tank's bottom, or the row of stones.
class FishPlaceCell : public Component {
 public:
  Ref<GButton> btn_put_in, btn_get_out;

  const std::shared_ptr<BegItem>& Item() const { return _item; }
  void SetItem(std::shared_ptr<BegItem> item);  // none if the slot is empty
  void Describe(Fields& fields) override;

 private:
  Ref<GText> txt_name;
  Ref<Image> img_icon;
  Ref<Object> img_empty;
  std::shared_ptr<BegItem> _item;
};

// Puts ornaments and stones into a tank, and takes them out again.
class FishPlacePanel : public PhoneAppPanel {
 public:
  Ref<SII_FishTank> _fishTank;

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  static constexpr int kStones = -1;  // used instead of a slot's index
  void Bind(Ref<FishPlaceCell> cell, int index);
  void PutIn(const std::shared_ptr<BegItem>& item, int index);
  void UpdateUI();

  Ref<FishPlaceCell> _stonePlaceCell;
  std::vector<Ref<FishPlaceCell>> _allFishPlaceCellList;
};

}  // namespace seaside
