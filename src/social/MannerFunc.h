#pragma once
#include "engine/base/OrderedMap.h"

#include <functional>
#include <string>
#include <string_view>

namespace seaside {

class PlayerState;

// The tests behind people's manners, by id.
class MannerFunc {
 public:
  using CheckManner = std::function<bool(const PlayerState& judge, const PlayerState& judged)>;

  static void Init();
  static void RunOnStart() { _checkMannerFuncDict.Clear(); }
  // What that manner is worth between the two; 0 when it does not apply.
  static int CheckCanInvokeManner(std::string_view id, const PlayerState& judge, const PlayerState& judged);

 private:
  inline static OrderedMap<std::string, CheckManner> _checkMannerFuncDict;
};

}  // namespace seaside
