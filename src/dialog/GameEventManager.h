#pragma once
#include "engine/base/Ref.h"

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

class PlayerState;

struct GameEventChoice {
  using ChoiceFunc = std::function<void()>;

  std::string _choiceTxt;
  ChoiceFunc _choiceFunc;
};

// A card that tells the player about an event.
struct GameEvent {
  using EventFunc = std::function<void()>;

  std::string title, desc;
  EventFunc _eventFunc;  // runs when the card is shown
  std::vector<GameEventChoice> _choiceList;
};

// The cards that wait until the player is free. EventPanel shows them. They are not saved.
class GameEventManager {
 public:
  static std::shared_ptr<GameEvent> CreateSimpleEvent(std::string title, std::string desc);
  static std::shared_ptr<GameEvent> CreateDelegateEvent(std::string title, std::string desc,
                                                        GameEvent::EventFunc eventfunc);
  static std::shared_ptr<GameEvent> CreateGetBuffEvent(std::string title, std::string desc,
                                                       std::string buff_id, int buff_seconds,
                                                       Ref<PlayerState> player);

  void AddGameEvent(std::shared_ptr<GameEvent> gameEvent) {
    _allGameEventList.push_back(std::move(gameEvent));
  }

  std::deque<std::shared_ptr<GameEvent>> _allGameEventList;  // oldest first
};

}  // namespace seaside
