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

// Shows a bag in the cells below its root, page by page, and tells its panel what is done with them. Buttons
// and the wheel turn the pages. It never changes the bag. Set the bag, then `OnShow` when the panel around it
// opens and `OnHide` when it closes.
class BegUIPanel : public Component, public PointerTarget {
 public:
  // The place in the bag, none for an empty one; its index; how many: 1, or all with the right button.
  using DirectClickFunc = std::function<void(const std::shared_ptr<BegItemInBeg>&, int index, int count)>;
  using BegCellTouchFunc = std::function<void(Ref<BegItemCell>)>;

  // Locked cells and prohibited stacks tell nothing but the release.
  bool UseDirectClickFunc = false;
  DirectClickFunc _directClickFunc, _directPointerDownFunc;
  BegCellTouchFunc _onBegCellEnter, _onBegCellExit, _onBegCellPointerDown, _onBegCellPointUp;
  BegCellTouchFunc _onBegCellSubmit;  // Return on a cell; without it, that is a click
  BegCellTouchFunc _onLockBegCellClick;
  BegCellTouchFunc onUpdateBegItemFunc;  // a cell was given its place
  // Only the stacks that pass are shown, one after the other. Another bag clears it.
  std::function<bool(const std::shared_ptr<BegItem>&)> begItemRuleFunc;
  bool CellCanShowInfoBob = true, CellShowImgBack = true;  // the cells get them with a new bag

  const std::shared_ptr<TBeg>& Beg() const { return _beg; }
  void SetBeg(std::shared_ptr<TBeg> beg);
  int ThisPage() const { return _thisPage; }
  void SetThisPage(int page);  // goes round at both ends
  const std::vector<Ref<BegItemCell>>& Cells() const { return _begItemCellList; }
  Ref<BegItemCell> SelectItem() const { return _selectItem; }  // under the pointer
  void SetSelectItem(Ref<BegItemCell> cell);

  void Init();
  void ReInit();
  void OnShow();  // from now on it follows the bag by itself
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

  bool _useGenBegCell = false;  // makes its cells itself
  int _begCellCount = 27;
  Ref<Object> _root;
  Ref<Object> _pager;  // is seen when there is more than one page; it may be left out, like its parts
  Ref<GButton> btn_next_page, btn_pre_page;
  Ref<GText> txt_page;
  std::vector<Ref<BegItemCell>> _begItemCellList;
  std::shared_ptr<TBeg> _beg;
  Ref<BegItemCell> _selectItem;
  int _pageNum = 1, _thisPage = 0;
  float _notches = 0;  // of the wheel, since it last turned a page
  bool _hasInit = false;
};

}  // namespace seaside
