#pragma once
#include "engine/base/Ref.h"

#include <string_view>

namespace seaside {

class BaseScene;

// Handles the player's faint when the health is used up: the screen turns black, DeadPanel asks which things
// to keep, the game's time runs fast, and the player wakes up in a bed beside a helper.
class DeadManager : public Tracked {
 public:
  struct Sleep {
    int seconds = 0;          // game time: three hours, and at least until 7 o'clock
    bool hasMorning = false;  // the time includes 5 o'clock, when a new day begins
  };
  static Sleep SleepFrom(int secondOfDay);

  bool _isInDead = false;  // from the faint until the helper speaks to the player
  bool IsInDead() const { return _isInDead; }

  void InvokePlayerDead();
  void deadCallback();  // called when DeadPanel is closed

 private:
  void FallAsleep(const Sleep& sleep);
  void Rescue(bool hasMorning);

  Ref<BaseScene> _scene;  // where the player fainted; a bus drives on meanwhile
};

}  // namespace seaside
