#pragma once
#include "world/SceneInteractItem.h"

namespace seaside {

// What one can do with a townsperson.
class PeopleInteract : public SceneInteractItem {};

}  // namespace seaside
