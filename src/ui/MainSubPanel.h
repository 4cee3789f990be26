#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// A page of the character sheet. The sheet opens and closes it when the player changes tabs.
class MainSubPanel : public Component {
 public:
  virtual void Init() {}
  virtual void ShowPanel() {}
  virtual void HidePanel() {}

  bool IsInShow() const { return _isInShow; }
  void SetIsInShow(bool inShow) { _isInShow = inShow; }

 private:
  bool _isInShow = false;
};

}  // namespace seaside
