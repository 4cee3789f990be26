#pragma once
#include "core/CommonOption.h"
#include "ui/UIPanel.h"

#include <functional>
#include <string_view>
#include <vector>

namespace seaside {

// The box at the bottom in which people speak and the game asks.
class DownDialogPanel : public UIPanel {
 public:
  using DownLogFunc = std::function<void(bool isOptionHide)>;

  bool _isShow = false;  // a line stands in it

  // Queues a line, but not a second one with the same id.
  void AddNewDownDialog(std::string_view name, std::string_view desc,
                        const std::vector<CommonOption>& options, std::string_view id, bool forceshow,
                        std::string_view player_name_id, DownLogFunc onShow, DownLogFunc onHide) {}
};

}  // namespace seaside
