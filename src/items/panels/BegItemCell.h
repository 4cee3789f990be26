#pragma once
#include "ui/widgets/GButton.h"

#include <memory>
#include <optional>

namespace seaside {

class BegItem;
class TBeg;
struct ItemConfig;

// A place of a bag, whatever lies there.
struct BegIndexPair {
  Ref<TBeg> _beg;
  int _index = 0;
};

// Shows one stack: in a bag, a stall, a parcel.
class BegItemCell : public GButton {
 public:
  const std::optional<BegIndexPair>& BIPair() const { return _begIndexPair; }
  void SetBIPair(std::optional<BegIndexPair> pair);
  // With the flag, this stack is shown instead of a place. `UpdateUI` shows a change.
  bool _useDirectBegItem = false;
  std::shared_ptr<BegItem> _directBegItem;
  std::shared_ptr<BegItem> OwnBegItem() const;

  bool _isLock = false;          // a place that the bag does not have yet
  bool is_show_img_back = true;  // a glow shows the place in use, and the one under the pointer
  bool CanShowItemWindow = true;
  bool IsSelect() const { return _isSelect; }
  void SetIsSelect(bool select);
  void SetIsChosen(bool chosen);  // a frame, for panels in which one picks a cell

  void UpdateUI();
  void Describe(Fields& fields) override;

 private:
  void ShowIcon(const BegItem* item);
  void ShowBack(bool hasItem);

  std::optional<BegIndexPair> _begIndexPair;
  Ref<Image> img_back, img_item;
  Ref<Object> img_dont_has_item, img_lock, img_prohibit, img_chosen;
  Ref<Label> txt_num;
  Ref<Object> img_num;     // behind the number
  Ref<Object> option_tag;  // a text on the item: its price, or what is done with it
  Ref<Object> _obj_progress;
  Ref<Image> _val_progress;
  Vec2 size_normal{26.88f, 26.88f}, size_hasItem{50.3f, 50.3f};  // of the back
  const ItemConfig* _shownKind = nullptr;
  bool _isSelect = false;
};

}  // namespace seaside
