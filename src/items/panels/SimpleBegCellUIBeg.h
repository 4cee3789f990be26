#pragma once
#include "engine/scene/Component.h"

#include <functional>
#include <memory>
#include <vector>

namespace seaside {

class BegItem;
class SimpleBegItemCell;

// A simple list of stacks in the cells below its object, with one selected. For whole bags use BegUIPanel.
class SimpleBegCellUIBeg : public Component {
 public:
  using SimpleBegItemCellFunc = std::function<void(Ref<SimpleBegItemCell>)>;
  using CheckBegItemIsCant = std::function<bool(const std::shared_ptr<BegItem>&)>;

  bool _canSelect = true;
  SimpleBegItemCellFunc _onPress, _onPressUp;

  void Init();
  void SetBegItemList(const std::vector<std::shared_ptr<BegItem>>& item_list,
                      const CheckBegItemIsCant& checkFunc = nullptr);
  Ref<SimpleBegItemCell> TSelectBegItemCell() const { return _selectBegItemCell; }
  void SetTSelectBegItemCell(Ref<SimpleBegItemCell> cell);

 private:
  std::vector<Ref<SimpleBegItemCell>> _begItemCellList;
  Ref<SimpleBegItemCell> _selectBegItemCell;
};

}  // namespace seaside
