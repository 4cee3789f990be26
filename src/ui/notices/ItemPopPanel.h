#pragma once
#include "engine/base/Vector.h"
#include "ui/UIPanel.h"

#include <string_view>
#include <vector>

namespace seaside {

class ItemPopCell;

// Lists the items that the player just got. New lines push the older ones along, and all fade slowly.
class ItemPopPanel : public UIPanel {
 public:
  void AddItemPopInfo(std::string_view itemId, int number);

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Vec2 _pos_top, _pos_delta;
  Ref<Object> _pop_cell_group;
  std::vector<Ref<ItemPopCell>> _allItemPopInfoCellList;  // newest first
};

}  // namespace seaside
