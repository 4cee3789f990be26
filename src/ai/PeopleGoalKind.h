#pragma once
#include "ai/AIController.h"
#include "ai/GoalAgent.h"
#include "engine/base/Json.h"
#include "engine/scene/Object.h"

namespace seaside {

// Registers a townspeople's goal for goal lists. Its constructor gets the townsperson and, if wanted, the
// list's entry.
template <class Goal>
GoalKind PeopleGoalKind(std::string goalId) {
  const auto make = [](Object& person, const Json& entry) -> GoalBase::Ptr {
    const Ref<AIController> owner = person.Get<AIController>();
    if (!owner) throw std::runtime_error("only townspeople can do this");
    if constexpr (std::is_constructible_v<Goal, Ref<AIController>, const Json&>)
      return std::make_shared<Goal>(owner, entry);
    else
      return std::make_shared<Goal>(owner);
  };
  return {std::move(goalId), GoalKind::BigOnly, make};
}

}  // namespace seaside
