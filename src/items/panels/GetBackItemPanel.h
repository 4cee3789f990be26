#pragma once
#include "ui/PhoneAppPanel.h"
#include "ui/widgets/GButton.h"

#include <memory>
#include <vector>

namespace seaside {

class BegItem;
class ItemFloatWindow;
class ItemSlot;

// A stack in the box of lost things.
class GetBackItemCell : public GButton {
 public:
  const std::shared_ptr<BegItem>& TBegItem() const { return _begItem; }
  void SetBegItem(std::shared_ptr<BegItem> item);
  void SetIsSelected(bool selected);
  bool IsChosen() const override;

  void Describe(Fields& fields) override;

 private:
  std::shared_ptr<BegItem> _begItem;
  Ref<Label> txt_name, txt_number;
  Ref<ItemSlot> plate;  // shows the picture and the stars
  Ref<Object> _obj_beselect;
};

// Returns things that the player left on the ground, for free.
class GetBackItemPanel : public PhoneAppPanel {
 public:
  void SetTSelectCell(Ref<GetBackItemCell> cell);

  void Init() override;
  void ShowPanel() override;
  void Describe(Fields& fields) override;

 private:
  void AddCell();
  void List(size_t chosen);  // selects the stack, or the last one if there are fewer
  void Retrieve();

  std::vector<Ref<GetBackItemCell>> _allCellList;
  Ref<GetBackItemCell> _selectCell;
  Ref<GButton> btn_buy;
  Ref<ItemFloatWindow> _itemFloatWindow;
  Ref<Object> _container, _obj_empty;
};

}  // namespace seaside
