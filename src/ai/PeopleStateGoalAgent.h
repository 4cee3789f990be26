#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// Chooses what a townsperson does at each time of the day.
class PeopleStateGoalAgent : public Component {
 public:
  virtual void ReInitStateGoal() {}  // drops what was planned, and plans the day anew
};

}  // namespace seaside
