#pragma once
#include "ui/widgets/GButton.h"

#include <memory>
#include <optional>

namespace seaside {

class BegItem;
class TBeg;
struct ItemConfig;

// A slot of a bag, used or empty.
struct BegIndexPair {
  Ref<TBeg> _beg;
  int _index = 0;
};

// Shows one stack of a bag, a stall or a parcel.
class BegItemCell : public GButton {
 public:
  const std::optional<BegIndexPair>& BIPair() const { return _begIndexPair; }
  void SetBIPair(std::optional<BegIndexPair> pair);
  // With the flag, the cell shows this stack instead of a slot. Call `UpdateUI` after a change.
  bool _useDirectBegItem = false;
  std::shared_ptr<BegItem> _directBegItem;
  std::shared_ptr<BegItem> OwnBegItem() const;

  bool _isLock = false;          // a slot that the bag doesn't have yet
  bool is_show_img_back = true;  // a glow marks the selected slot and the one under the pointer
  bool CanShowItemWindow = true;
  bool IsSelect() const { return _isSelect; }
  void SetIsSelect(bool select);
  void SetIsChosen(bool chosen);  // shows a frame, for panels in which the player chooses a cell
  bool IsChosen() const override;

  bool IsEmpty() const override;   // also if the panel doesn't take what is there
  bool _isUsableWhenEmpty = true;  // else keys skip an empty place
  bool CanBeSelected() const override {
    return GButton::CanBeSelected() && (_isUsableWhenEmpty || !IsEmpty());
  }

  void UpdateUI();
  void Describe(Fields& fields) override;

 private:
  void ShowIcon(const BegItem* item);
  void ShowBack(bool hasItem);

  std::optional<BegIndexPair> _begIndexPair;
  Ref<Image> img_back, img_item;
  Ref<Object> img_dont_has_item, img_lock, img_prohibit, img_chosen;
  Ref<Label> txt_num;
  Ref<Object> img_num;     // the background of the number
  Ref<Object> option_tag;  // a text on the item: its price, or an action
  Ref<Object> _obj_progress;
  Ref<Image> _val_progress;
  Vec2 size_normal{26.88f, 26.88f}, size_hasItem{50.3f, 50.3f};  // the size of the background
  const ItemConfig* _shownKind = nullptr;
  bool _isSelect = false;
};

}  // namespace seaside
