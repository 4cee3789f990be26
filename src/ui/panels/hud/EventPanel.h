#pragma once
#include "ui/UIPanel.h"

#include <memory>

namespace seaside {

class GButton;
class GText;
struct GameEvent;

// Stays open and invisible during the whole game. It shows the card of the next event in the first minute in
// which the player is free.
class EventPanel : public UIPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  bool TakesKeys() const override { return _gameEvent != nullptr; }
  void Describe(Fields& fields) override;

 private:
  void minuteUpdate();
  void OnShowNewEvent();
  void OnHideEvent();

  Ref<Object> _obj_body, _choice_btn_list;
  Ref<GText> txt_tab, txt_desc;
  Ref<GButton> btn_confirm;
  std::shared_ptr<GameEvent> _gameEvent;
};

}  // namespace seaside
