/*
 * Fills a tooltip with a title and two optional texts and fits its height to them. UpdateUI keeps
 * the content and sizes the window once; from then on OnFrame sizes it again on each frame, so
 * later changes of the body's preferred size are followed.
 */
#include "ui/tooltips/InfoFloatWindow.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rect.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(InfoFloatWindow);
constexpr float kInfoMargin = 10;
}  // namespace

void InfoFloatWindow::UpdateUI(const FloatInfo& floatinfo) {
  _thisfloatInfo = floatinfo;
  txt_title->SetText(floatinfo.title);
  txt_second_title->Host().SetActive(!floatinfo.second_title.empty());
  txt_second_title->SetText(GText::GetLocalizeText(floatinfo.second_title));
  txt_desc->Host().SetActive(!floatinfo.desc.empty());
  txt_desc->SetText(floatinfo.desc);
  updateUISize();
}

void InfoFloatWindow::OnFrame() {
  if (_thisfloatInfo) updateUISize();
}

// Sets heights only, so the widths stay as laid out. With a minimum of 60 and a preferred height
// of 80, the body gets 80 and the window 90.
void InfoFloatWindow::updateUISize() {
  Rect& body = *Rect::Of(_body->Host());
  const float height = std::max(_minBodyHeight, _body->PreferredSize().y);
  body.SetSize({body.Size().x, height});
  Rect& window = *Rect::Of(Host());
  window.SetSize({window.Size().x, height + kInfoMargin});
}

void InfoFloatWindow::Describe(Fields& fields) {
  FIELDS(_body, txt_title, txt_second_title, txt_desc, _minBodyHeight);
}

}  // namespace seaside
