#pragma once
#include "ui/widgets/GButton.h"

#include <memory>
#include <string>

namespace seaside {

class BegItem;
struct ItemConfig;
struct TravelSalerItemData;

// An offer of a shop: what it is, and what it costs. Its back is pale until it is selected.
class ShopCell : public GButton {
 public:
  bool IsSelected() const { return _isSelected; }
  void SetIsSelected(bool selected);

  void Describe(Fields& fields) override;

 protected:
  void Show(const ItemConfig* item, int price);

 private:
  Ref<Label> txt_name, txt_coin;
  Ref<Image> img_item;
  Ref<Object> _obj_beselect;  // the frame of the selected one
  bool _isSelected = false;
};

// Clothes that the shop chose for its customer.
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

// What the travelling merchant has, for travel coins.
class TravelSalerCell : public ShopCell {
 public:
  std::shared_ptr<TravelSalerItemData> TItemData() const { return _itemData; }
  void SetTravelSaleData(std::shared_ptr<TravelSalerItemData> data);

 private:
  std::shared_ptr<TravelSalerItemData> _itemData;
};

}  // namespace seaside
