/*
 * Sets up the component type of MailManager under its name.
 */
#include "social/MailManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<MailManager>("MailManager");
}

}  // namespace seaside
