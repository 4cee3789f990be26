#pragma once
#include "engine/base/Ref.h"

#include <string_view>

namespace seaside {

// When the player's health runs out, the player faints: the screen turns black, DeadPanel asks what is to be
// kept, the game's time flies, and the player wakes in a bed beside whoever has come to help.
class DeadManager : public Tracked {
 public:
  struct Sleep {
    int seconds = 0;          // of the game: three hours, and at least until 7 o'clock
    bool hasMorning = false;  // 5 o'clock passes meanwhile
  };
  static Sleep SleepFrom(int secondOfDay);

  bool _isInDead = false;  // from the faint until somebody speaks to the player
  bool IsInDead() const { return _isInDead; }

  void InvokePlayerDead();
  void deadCallback();  // goes on, once the panel is done

 private:
  void FallAsleep(const Sleep& sleep);
  void Rescue(bool hasMorning);
};

}  // namespace seaside
