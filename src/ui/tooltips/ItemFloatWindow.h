#pragma once
#include "engine/scene/Component.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class BegItem;
class GText;
class ItemPropertyCell;
class Label;
class Layout;
struct ItemConfig;

// The description of an item, for its tooltip and for shops.
class ItemFloatWindow : public Component {
 public:
  const std::shared_ptr<BegItem>& BItem() const { return _bitem; }
  void SetBItem(std::shared_ptr<BegItem> item);
  void UpdateUI();

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  std::string Header(const ItemConfig& row) const;
  void AddSkills();
  void AddBook();
  void AddOtherCell(const std::string& text);
  void updateSizes();

  Ref<Layout> _body;
  Ref<GText> txt_name;
  Ref<Label> txt_desc;
  std::vector<Ref<Object>> _img_star_list;
  float _minBodyHeight = 0;
  Ref<Layout> _property_cell_parent;
  std::vector<Ref<ItemPropertyCell>> _allPropertyCellList;
  Ref<Layout> _other_cell_parent;
  std::vector<Ref<Label>> _other_cell_list;  // extra lines for skills and books
  size_t _shownOtherCells = 0;
  Ref<Object> _line_two_, _line_three;
  // The layout is refreshed for this many frames after a change.
  int set_tick_update_count = 5, acc_tick_count = 0;
  std::shared_ptr<BegItem> _bitem;
};

}  // namespace seaside
