/*
 * Drives a filling bar, a marker on a bar and a selection sign. The bar stores its new value at
 * once and lets the picture follow through timed sequences, so Fill() can be ahead of what is
 * seen. A value that arrives during an animation waits for its turn.
 */
#include "ui/widgets/HarborlyUI.h"

#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "engine/ui/Image.h"

namespace seaside {

REGISTER_COMPONENT(HarborlyUI);
REGISTER_COMPONENT(GProgress);
REGISTER_COMPONENT(GPointProgress);
REGISTER_COMPONENT(GUICanSelected);

void HarborlyUI::Describe(Fields& fields) { FIELDS(testInit); }

void HarborlyUI::OnStart() {
  if (testInit) Sequence().Wait(0.5f).Call(this, [this] { Init(); });
}

void GProgress::Describe(Fields& fields) {
  HarborlyUI::Describe(fields);
  FIELDS(playAnim, _progress);
  fields.Read("Fill", [this] { return _fill; });
}

void GProgress::SetFill(float fill) {
  if (fill == _fill) return;
  _fill = fill;
  if (!_progress) return;
  if (playAnim)
    PlayAnim(_progress->FillAmount(), fill);
  else
    _progress->SetFillAmount(fill);
}

void GProgress::PlayAnim(float from, float to) {
  // A second animation would take the enlarged scale for the rest scale and leave the bar too
  // large. A busy bar therefore tries again every half second: a value set 0.3 s after the start
  // is tried at 0.8 and 1.3 s and plays at 1.8 s.
  if (isPlayAnim) {
    Log::Info("动画忙");
    Sequence().Wait(0.5f).Call(this, [=, this] {
      if (to == _fill) PlayAnim(_progress->FillAmount(), to);  // else another value has been set since
    });
    return;
  }
  isPlayAnim = true;
  _progress->SetFillAmount(from);
  Object& bar = Host();
  const Vec2 rest = bar.LocalScale();
  const auto scaleTo = [&bar](Sequence sequence, Vec2 goal) {
    sequence.Tween(
        &bar, goal, 0.3f, [&bar] { return bar.LocalScale(); },
        [&bar](Vec2 scale) { bar.SetLocalScale(scale); });
  };
  // The steps overlap: the bar grows from 0 to 0.3 s, fills from 0.2 to 0.8 s and shrinks from 0.6
  // to 0.9 s.
  scaleTo(Sequence(), {rest.x * 1.2f, rest.y * 1.4f});
  Sequence().Wait(0.2f).Tween(
      _progress, to, 0.6f, [this] { return _progress->FillAmount(); },
      [this](float fill) { _progress->SetFillAmount(fill); });
  scaleTo(Sequence().Wait(0.6f), rest);
  // Released well after the last tween ends, so the next animation reads the true rest scale.
  Sequence().Wait(1.6f).Call(this, [this] { isPlayAnim = false; });
}

void GPointProgress::Describe(Fields& fields) {
  HarborlyUI::Describe(fields);
  FIELDS(_back, _point, Range);
}

void GPointProgress::Init() {
  // With both anchors at the top middle, y counts from the top edge, as setPoint expects.
  if (Rect* point = _point ? Rect::Of(*_point) : nullptr) point->SetAnchors({0.5f, 1}, {0.5f, 1});
}

void GPointProgress::setPoint(float ratio) {
  Rect* point = _point ? Rect::Of(*_point) : nullptr;
  const Rect* back = _back ? Rect::Of(*_back) : nullptr;
  // Written as a negated range check so that NaN is turned away, too.
  if (!point || !back || !(ratio >= 0 && ratio <= 1)) return;
  // Down is negative. With a height of 200 and the default Range, 0 gives -2, 0.5 gives -100 and 1
  // gives -198.
  point->SetAnchoredPosition({point->AnchoredPosition().x, -back->Size().y * Lerp(Range.x, Range.y, ratio)});
}

void GUICanSelected::Describe(Fields& fields) {
  HarborlyUI::Describe(fields);
  FIELDS(img_selectTag);
}

void GUICanSelected::SetSelect(bool select) {
  isSelected = select;
  if (img_selectTag) img_selectTag->SetEnabled(select);
}

}  // namespace seaside
