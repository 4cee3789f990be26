#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// A screen, dialog or part of the display. UIManager makes one of each and keeps it for the whole game. The
// first four are called by it alone; overrides call their base class first.
class UIPanel : public Component {
 public:
  virtual void Init() {}                 // once, right after it was made
  virtual void ShowPanel() {}            // each time it opens: read what the caller has filled in
  virtual void HidePanel() {}            // each time it closes
  virtual void Tick(float frameTime) {}  // only for those who tick all open panels; use OnFrame

  bool IsMainScreenPanel() const { return _isMainScreenPanel; }
  void Close();

  // Panels that "Cancel" closes, and that keys work while they are in front.
  virtual bool TakesKeys() const { return false; }
  // Where keys begin; by itself the first thing that can be selected.
  virtual Ref<Object> FirstSelected() const;

  void Describe(Fields& fields) override;

 protected:
  // "Cancel" was just pressed, and no panel in front wants it. The press is spent.
  bool IsCancelled() const;

 private:
  bool _isMainScreenPanel = false;  // belongs to the display around the game, which is cleared for cut-scenes
};

}  // namespace seaside
