#pragma once
#include "core/Singleton.h"

#include <string_view>

namespace seaside {

// All panels of the game.
class UIManager : public SingletonManager<UIManager> {
 public:
  void LoadAllPanels() {}
  void HideAllEditorPanel() {}
  void ShowPanel(std::string_view) {}
  void ReleaseAllPanel() {}
};

}  // namespace seaside
