#pragma once
#include "core/CommonOption.h"
#include "ui/UIPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class BegItem;
class GButton;
class ItemFloatWindow;

// The description of an item, with buttons for what the player can do with it.
class ItemFloatWindowWithButtonPanel : public UIPanel {
 public:
  std::shared_ptr<BegItem> _setBegItem;
  std::vector<CommonOption> _setCommonVoidCallbackList;

  void Init() override;
  void ShowPanel() override;
  bool TakesKeys() const override { return true; }

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<GButton> btn_back;
  Ref<ItemFloatWindow> _itemFloatWindow;
  std::vector<Ref<GButton>> _btn_list;
};

}  // namespace seaside
