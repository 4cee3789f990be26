#pragma once
#include "engine/scene/Component.h"

#include <functional>
#include <memory>
#include <vector>

namespace seaside {

class BegItemCell;
class GButton;
class GText;
class TBeg;
struct BegItemInBeg;

// Shows a bag in the cells below its root, page by page. Set the bag, then `OnShow` when the panel around it
// opens and `OnHide` when it closes.
class BegUIPanel : public Component {
 public:
  // The place in the bag, none for an empty one; its index; how many: 1, or all with the right button.
  using DirectClickFunc = std::function<void(const std::shared_ptr<BegItemInBeg>&, int index, int count)>;

  bool UseDirectClickFunc = false;
  DirectClickFunc directClickFunc;

  const std::shared_ptr<TBeg>& Beg() const { return _beg; }
  void SetBeg(std::shared_ptr<TBeg> beg);
  int ThisPage() const { return _thisPage; }
  void SetThisPage(int page);  // goes round at both ends
  void OnShow();
  void OnHide();
  void UpdateCellItems();

  void Describe(Fields& fields) override;

 private:
  void Init();
  void ReInit();
  void Bind(size_t cell);
  void Click(size_t cell, bool takesAll);
  void SetSelectItem(Ref<BegItemCell> cell);

  bool _useGenBegCell = false;  // makes its cells itself
  int _begCellCount = 27;
  Ref<Object> _root;
  Ref<GButton> btn_next_page, btn_pre_page;  // may be left out
  Ref<GText> txt_page;
  std::vector<Ref<BegItemCell>> _begItemCellList;
  std::shared_ptr<TBeg> _beg;
  Ref<BegItemCell> _selectItem;  // under the pointer
  int _pageNum = 1, _thisPage = 0;
  int _refresh = 0;  // its place among the clock's listeners; 0 while closed
};

}  // namespace seaside
