#include "player/PeopleSkillDataManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PeopleSkillDataManager>("PeopleSkillDataManager");
}

}  // namespace seaside
