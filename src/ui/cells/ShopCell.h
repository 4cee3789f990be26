#pragma once
#include "ui/widgets/GButton.h"

#include <memory>
#include <string>

namespace seaside {

class BegItem;
struct ItemConfig;
struct TravelSalerItemData;

// An offer of a shop: the item and its price. The background is pale until the cell is selected.
class ShopCell : public GButton {
 public:
  bool IsSelected() const { return _isSelected; }
  void SetIsSelected(bool selected);
  bool IsChosen() const override { return _isSelected; }

  void Describe(Fields& fields) override;

 protected:
  void Show(const ItemConfig* item, int price);

 private:
  Ref<Label> txt_name, txt_coin;
  Ref<Image> img_item;
  Ref<Object> _obj_beselect;  // the frame of a selected cell
  bool _isSelected = false;
};

// A piece of clothing that the shop chose for this customer.
class MLRChoiceBuyCell : public ShopCell {
 public:
  const std::string& SetItemID() const { return _setItemID; }
  void SetItemID(std::string id);

 private:
  std::string _setItemID;
};

// A stack on a shop's shelf.
class NewBuyCell : public ShopCell {
 public:
  std::shared_ptr<BegItem> TBegItem() const { return _begItem; }
  void SetBegItem(std::shared_ptr<BegItem> item);

 private:
  std::shared_ptr<BegItem> _begItem;
};

// An offer of the travelling merchant, paid with travel coins.
class TravelSalerCell : public ShopCell {
 public:
  void SetTravelSaleData(std::shared_ptr<TravelSalerItemData> data);

 private:
  std::shared_ptr<TravelSalerItemData> _itemData;
};

}  // namespace seaside
