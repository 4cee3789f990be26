#pragma once
#include "ui/UIPanel.h"

#include <memory>

namespace seaside {

class GButton;
class GText;
struct GameEvent;

// Stays open and invisible during the whole game. It shows the card of the next event as soon as the player
// is free.
class EventPanel : public UIPanel {
 public:
  void Init() override;
  void HidePanel() override;
  bool TakesKeys() const override { return _gameEvent != nullptr; }
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void OnShowNewEvent();
  void OnHideEvent();

  Ref<Object> _obj_body, _choice_btn_list;
  Ref<GText> txt_tab, txt_desc;
  Ref<GButton> btn_confirm;
  std::shared_ptr<GameEvent> _gameEvent;
};

}  // namespace seaside
