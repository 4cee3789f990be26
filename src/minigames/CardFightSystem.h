#pragma once
#include "core/Singleton.h"

namespace seaside {

// Negotiations with cards.
class CardFightSystem : public SingletonManager<CardFightSystem> {
 public:
  bool _isInFight = false;
};

}  // namespace seaside
