#pragma once
#include "core/Singleton.h"
#include "minigames/CardPlayer.h"

#include <memory>

namespace seaside {

// Negotiations with cards.
class CardFightSystem : public SingletonManager<CardFightSystem> {
 public:
  bool _isInFight = false;
  std::shared_ptr<CardPlayer> _role_me;  // the player's side, during a negotiation
};

}  // namespace seaside
