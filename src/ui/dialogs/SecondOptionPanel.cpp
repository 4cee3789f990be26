/*
 * Starts its animation when shown, counts down the frame time and closes itself after five
 * seconds.
 */
#include "ui/dialogs/SecondOptionPanel.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"

namespace seaside {

REGISTER_COMPONENT(SecondOptionPanel);

void SecondOptionPanel::ShowPanel() {
  UIPanel::ShowPanel();
  if (const Ref<Animator> animator = Host().GetBelow<Animator>()) animator->SetTrigger("IsPlay");
  // Set at each showing, because the last countdown ended at or below 0 and would close the panel
  // in its first frame.
  _lastSeconds = 5;
}

void SecondOptionPanel::OnFrame() {
  _lastSeconds -= Time::instance().Frame();
  if (_lastSeconds <= 0) Close();
}

void SecondOptionPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  fields.Read("_lastSeconds", [this] { return _lastSeconds; });
}

}  // namespace seaside
