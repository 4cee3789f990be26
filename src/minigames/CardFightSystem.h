#pragma once
#include "core/Singleton.h"
#include "minigames/CardPlayer.h"

#include <memory>

namespace seaside {

class PlayerState;

// Negotiations with cards.
class CardFightSystem : public SingletonManager<CardFightSystem> {
 public:
  using OnFightEndFunc = std::function<void(bool playerWin)>;
  void CreateNewFight(Ref<PlayerState>, std::string, int, OnFightEndFunc) {}

  bool _isInFight = false;
  std::shared_ptr<CardPlayer> _role_me;  // the player's side, during a negotiation
};

}  // namespace seaside
