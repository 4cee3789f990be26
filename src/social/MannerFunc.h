#pragma once
#include "engine/base/OrderedMap.h"

#include <functional>
#include <string>
#include <vector>

namespace seaside {

class PlayerFetter;
class PlayerState;
struct PeopleMannerConfig;

// The conditions of people's manners, by id.
class MannerFunc {
 public:
  using CheckManner = std::function<bool(const PlayerFetter& relation, const PlayerState& judged)>;
  struct Rule {
    const PeopleMannerConfig* row;
    const CheckManner* holds;  // none if this manner can't come up
  };

  static void Init();
  static void RunOnStart() { _checkMannerFuncDict.Clear(); }
  // One for each manner, for what this person thinks of others.
  static std::vector<Rule> RulesOf(const PlayerState& judge);
  // The value of that manner between two people; 0 if it doesn't apply.
  static int CheckCanInvokeManner(const Rule& rule, const PlayerFetter& relation, const PlayerState& judged);

 private:
  inline static OrderedMap<std::string, CheckManner> _checkMannerFuncDict;
};

}  // namespace seaside
