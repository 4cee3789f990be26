#pragma once
#include "engine/scene/Component.h"
#include "ui/PanelKeys.h"

namespace seaside {

// A screen, a dialog or a part of the display. UIManager creates each panel once and keeps it for the whole
// game. Only UIManager calls the first four functions; overrides call their base class first. The windows of
// the title screen are panels, too, for their keys.
class UIPanel : public Component {
 public:
  virtual void Init() {}                 // called once, after the panel was created
  virtual void ShowPanel() {}            // called each time the panel opens; reads what the caller has set
  virtual void HidePanel() {}            // called each time the panel closes
  virtual void Tick(float frameTime) {}  // not called for most panels; use OnFrame

  bool IsMainScreenPanel() const { return _isMainScreenPanel; }
  void Close();

  // Whether the panel takes key input while it is in front, and "Cancel" closes it.
  virtual bool TakesKeys() const { return false; }
  // Where the keys begin. By default where they press the panel's main button, else at the first widget that
  // isn't an empty place; if one beside it is chosen, there.
  virtual Ref<Object> FirstSelected() const;
  // Keys that take what is selected would spend or give away something here. So nothing is selected until the
  // player chooses.
  virtual bool IsCostly() const { return false; }
  // Whether what is chosen looks so. It doesn't while the keys have to choose first, since E wouldn't take
  // it. Called in each frame in which the panel has the keys.
  virtual void ShowChoice(bool isShown) {}
  // The keys begin anew, as when the panel opens. Call it when it shows something else.
  void BeginKeys();
  PanelKeys& Keys() { return _keys; }

  void Describe(Fields& fields) override;

 protected:
  // Called when "Cancel" was pressed and no panel in front of this one used it.
  bool IsCancelled() const;

 private:
  bool _isMainScreenPanel = false;  // part of the display around the game, which cut-scenes hide
  PanelKeys _keys;
};

}  // namespace seaside
