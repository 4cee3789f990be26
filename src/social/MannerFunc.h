#pragma once
#include "engine/base/OrderedMap.h"

#include <functional>
#include <string>

namespace seaside {

class PlayerState;
struct PeopleMannerConfig;

// The conditions of people's manners, by id.
class MannerFunc {
 public:
  using CheckManner = std::function<bool(const PlayerState& judge, const PlayerState& judged)>;

  static void Init();
  static void RunOnStart() { _checkMannerFuncDict.Clear(); }
  // The value of that manner between two people; 0 if it doesn't apply.
  static int CheckCanInvokeManner(const PeopleMannerConfig& row, const PlayerState& judge,
                                  const PlayerState& judged);

 private:
  inline static OrderedMap<std::string, CheckManner> _checkMannerFuncDict;
};

}  // namespace seaside
