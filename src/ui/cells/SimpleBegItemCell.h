#pragma once
#include "ui/widgets/GButton.h"

#include <memory>

namespace seaside {

class BegItem;

// A stack in a simple grid from which the player chooses.
class SimpleBegItemCell : public GButton {
 public:
  std::shared_ptr<BegItem> TBegItem() const { return _begItem; }
  void SetTBegItem(std::shared_ptr<BegItem> item);
  bool IsCant() const { return _isCant; }
  void SetIsCant(bool cant);  // marks the stack as not selectable
  bool IsSelected() const { return _isSelected; }
  void SetIsSelected(bool selected);

  void Describe(Fields& fields) override;

 private:
  std::shared_ptr<BegItem> _begItem;
  bool _isCant = false, _isSelected = false;
  Ref<Image> img_sprite;
  Ref<Object> _tag_cant, _tag_select;
};

}  // namespace seaside
