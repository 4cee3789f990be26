#pragma once
#include "ai/GoalBase.h"
#include "characters/PawnState.h"
#include "world/ScenePosPair.h"

#include <optional>
#include <string_view>

namespace seaside {

class AIController;
class AILandMark;
class SII_HoldPeople;

// A goal of a townsperson, and the words that its plans are written in.
class PeopleGoal : public GoalBase {
 public:
  explicit PeopleGoal(Ref<AIController> owner, std::string goalId = "people")
      : GoalBase(std::move(goalId)), _ownerPawn(owner) {}

 protected:
  Ref<AIController> _ownerPawn;
};

}  // namespace seaside
