/*
 * Adds a public text to the phone app panel, which supplies the other behaviour.
 */
#include "ui/dialogs/InfoConfirmPanel.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(InfoConfirmPanel);

void InfoConfirmPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(txt_content);
}

}  // namespace seaside
