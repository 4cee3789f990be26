#pragma once
#include "ui/GButton.h"

#include <memory>

namespace seaside {

class BegItem;

// Shows one stack: in a bag, a stall, a parcel.
class BegItemCell : public GButton {
 public:
  // With the flag, this stack is shown, whatever bag the cell belongs to. `UpdateUI` shows a change.
  bool _useDirectBegItem = false;
  std::shared_ptr<BegItem> _directBegItem;
  std::shared_ptr<BegItem> OwnBegItem() const { return _useDirectBegItem ? _directBegItem : nullptr; }

  bool _isLock = false;          // a place that the bag does not have yet
  bool is_show_img_back = true;  // the back shows whether it is selected
  bool IsSelect() const { return _isSelect; }
  void SetIsSelect(bool select);

  void UpdateUI();
  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_back, img_item;
  Ref<Object> img_dont_has_item, img_lock, img_prohibit;
  Ref<Label> txt_num;
  Ref<Object> img_num;     // behind the number
  Ref<Object> option_tag;  // a text below the item: its price, or what is done with it
  Ref<Object> _obj_progress;
  Ref<Image> _val_progress;
  Color _col_normal, _col_select;
  bool _isSelect = false;
};

}  // namespace seaside
