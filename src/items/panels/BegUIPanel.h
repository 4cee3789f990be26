#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

#include <functional>
#include <memory>
#include <vector>

namespace seaside {

class BegItem;
class BegItemCell;
class GButton;
class GText;
class TBeg;
struct BegItemInBeg;

// Shows a bag in the cells below its root, with pages, and calls its panel's functions when the player uses a
// cell. Dragging a stack to another grid is a click on it. Buttons and the mouse wheel turn the pages. This
// class never changes the bag. Set the bag first. Then call `OnShow` when the surrounding panel opens, and
// `OnHide` when it closes.
class BegUIPanel : public Component, public PointerTarget {
 public:
  // The arguments are the slot, or none if it is empty; its index; and the number: 1, or all with the right
  // button.
  using DirectClickFunc = std::function<void(const std::shared_ptr<BegItemInBeg>&, int index, int count)>;
  using BegCellTouchFunc = std::function<void(Ref<BegItemCell>)>;

  // For locked cells and prohibited stacks, only the release is reported.
  bool UseDirectClickFunc = false;
  DirectClickFunc _directClickFunc, _directPointerDownFunc;
  BegCellTouchFunc _onBegCellEnter, _onBegCellExit, _onBegCellPointerDown, _onBegCellPointUp;
  BegCellTouchFunc _onBegCellSubmit;  // Return was pressed on a cell; if not set, this counts as a click
  BegCellTouchFunc _onLockBegCellClick;
  BegCellTouchFunc onUpdateBegItemFunc;  // a cell shows another slot
  // Shows only the stacks that pass the filter, without gaps. Setting another bag removes the filter.
  std::function<bool(const std::shared_ptr<BegItem>&)> begItemRuleFunc;
  bool CellCanShowInfoBob = true, CellShowImgBack = true;  // passed on to the cells when a bag is set

  const std::shared_ptr<TBeg>& Beg() const { return _beg; }
  void SetBeg(std::shared_ptr<TBeg> beg);
  int ThisPage() const { return _thisPage; }
  void SetThisPage(int page);  // continues at the other end
  const std::vector<Ref<BegItemCell>>& Cells() const { return _begItemCellList; }
  Ref<BegItemCell> SelectItem() const { return _selectItem; }  // the cell under the pointer
  void SetSelectItem(Ref<BegItemCell> cell);

  void Init();
  void ReInit();
  void OnShow();  // from now on it updates itself when the bag changes
  void OnHide();
  void UpdateCellItems();

  bool TakesDrags() const override { return static_cast<bool>(_pager); }
  void OnScroll(const PointerEvent& event) override;
  void Describe(Fields& fields) override;

 private:
  void Bind(Ref<BegItemCell> cell);
  void Click(Ref<BegItemCell> cell, bool takesAll);
  void PointerDown(Ref<BegItemCell> cell);
  void CountPages();

  bool _useGenBegCell = false;  // creates the cells itself
  int _begCellCount = 27;
  Ref<Object> _root;
  Ref<Object> _pager;  // shown if there is more than one page; optional, like its parts
  Ref<GButton> btn_next_page, btn_pre_page;
  Ref<GText> txt_page;
  std::vector<Ref<BegItemCell>> _begItemCellList;
  std::shared_ptr<TBeg> _beg;
  Ref<BegItemCell> _selectItem;
  int _pageNum = 1, _thisPage = 0;
  float _notches = 0;  // the movement of the mouse wheel since the last page
  bool _hasInit = false;
};

}  // namespace seaside
