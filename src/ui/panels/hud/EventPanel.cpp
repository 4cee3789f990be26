/*
 * Takes waiting game events from the front of the manager's list, one at a time, and shows each as
 * a card with either choice buttons or a confirm button. OnFrame opens a card and OnHideEvent ends
 * it; _gameEvent is set from the one to the other and so tells whether a card is open. The input
 * lock and the clock pause are taken on opening and must be given back once on closing.
 */
#include "ui/panels/hud/EventPanel.h"

#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/ClockManager.h"
#include "dialog/GameEventManager.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "player/PlayerController.h"
#include "ui/panels/hud/OptionButtons.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(EventPanel);

constexpr float kVolume = 0.55f;

}  // namespace

void EventPanel::Init() {
  UIPanel::Init();
  btn_confirm->onClick.Add(this, [this] { OnHideEvent(); });
  _obj_body->SetActive(false);
}

void EventPanel::HidePanel() {
  UIPanel::HidePanel();
  OnHideEvent();
}

void EventPanel::OnFrame() {
  auto& waiting = InGameManager::instance->GameEventMgr()._allGameEventList;
  if (waiting.empty() || _gameEvent || !Hero().IsFree() || ClockManager::instance->PauseGame()) return;
  _gameEvent = waiting.front();
  waiting.pop_front();
  OnShowNewEvent();
}

void EventPanel::OnShowNewEvent() {
  _obj_body->SetActive(true);
  txt_tab->SetText(_gameEvent->title);
  txt_desc->SetText(_gameEvent->desc);
  std::vector<CommonOption> choices;
  for (const GameEventChoice& choice : _gameEvent->_choiceList)
    choices.emplace_back(choice._choiceTxt, [this, call = choice._choiceFunc] {
      if (call) Guarded(call, [&] { return Path(); });
      OnHideEvent();
    });
  OfferOnButtons(*_choice_btn_list, choices);
  _choice_btn_list->SetActive(!choices.empty());
  // With two choices, the row shows and the confirm button's parent is hidden. With none, it is
  // the other way round.
  btn_confirm->Host().Parent()->SetActive(choices.empty());
  BeginKeys();
  Input::instance().Rest();

  Hero().AddLockPlayerInput();
  ClockManager::instance->AddPauseGame();
  PlaySound("app_open", kVolume);
  if (_gameEvent->_eventFunc) _gameEvent->_eventFunc();
}

void EventPanel::OnHideEvent() {
  // HidePanel also comes here when no card is open. Without this test, it would give back a lock
  // and a pause that this panel had not taken.
  if (!std::exchange(_gameEvent, nullptr)) return;
  _obj_body->SetActive(false);
  Hero().RemoveLockPlayerInput();
  ClockManager::instance->RemovePauseGame();
  PlaySound("app_close", kVolume);
}

void EventPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_obj_body, _choice_btn_list, txt_tab, txt_desc, btn_confirm);
}

}  // namespace seaside
