/*
 * Connects two buttons to showing and hiding one panel, with the cancel key as a second way to
 * close it.
 */
#include "yard/YardInterface.h"

#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Button.h"

namespace seaside {

REGISTER_COMPONENT(YardInterface);

void YardInterface::Describe(Fields& fields) {
  fields("btn_panel", _open);
  fields("btn_close", _close);
  fields("panel", _panel);
}

void YardInterface::OnStart() {
  _open->onClick.Add(this, [this] { _panel->SetActive(true); });
  _close->onClick.Add(this, [this] { _panel->SetActive(false); });
}

void YardInterface::OnFrame() {
  // Hiding does not depend on whether the panel is open, so no state is kept here.
  if (Input::instance().IsAxisDown("Cancel")) _panel->SetActive(false);
}

}  // namespace seaside
