#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// A page behind a tab of the character sheet, which opens and closes it.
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
