/*
 * Fades a strip of text: Show and Hide only set a target alpha, and OnFrame moves the visible
 * alpha toward it.
 */
#include "ui/panels/hud/DownBlackGuidePanel.h"

#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Label.h"

namespace seaside {

REGISTER_COMPONENT(DownBlackGuidePanel);

void DownBlackGuidePanel::Show(std::string_view text) {
  txt_content->SetText(std::string(text));
  // Hide changes only this target, so the text remains while it fades.
  _thisTargetAlpha = 1;
}

void DownBlackGuidePanel::OnFrame() {
  _canvasGroup->SetAlpha(
      Approach(_canvasGroup->Alpha(), _thisTargetAlpha, Time::instance().Frame() * _speed));
}

void DownBlackGuidePanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_canvasGroup, txt_content, _speed);
}

}  // namespace seaside
