#pragma once
#include "engine/base/OrderedMap.h"

#include <string>
#include <string_view>

namespace seaside {

// One side of a negotiation.
class CardPlayer {
 public:
  // For that many rounds, or as many more if it has it already.
  void AddBuff(std::string_view id, int rounds) { _buffs[std::string(id)] += rounds; }
  int BuffRounds(std::string_view id) const {
    const int* rounds = _buffs.Find(id);
    return rounds ? *rounds : 0;
  }

 private:
  OrderedMap<std::string, int> _buffs;  // the rounds that are left
};

}  // namespace seaside
