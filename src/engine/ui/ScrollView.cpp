/*
 * Scrolls by changing the content's local position, which is the only record of how far it has
 * scrolled. Room, Excess and Share derive everything else from the two rectangles. Drags move the
 * content at once and gather a speed, while the wheel only sets a speed. OnLateFrame then lets the
 * content glide, slows it, pulls it back from beyond an edge and updates the bar. Moving content
 * up or left shows what lies further on.
 */
#include "engine/ui/ScrollView.h"

#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Ui.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(ScrollView);
constexpr float kNotch = 90;    // canvas pixels for each notch of the wheel
constexpr float kFriction = 5;  // share of the speed lost in a second, while it is small
constexpr float kSpring = 14;   // the same for the part beyond the edge
// share of a drag that still moves the content beyond an edge
constexpr float kBeyondEdge = 0.35f;
}  // namespace

void ScrollView::Describe(Fields& fields) {
  fields("content", _content);
  fields("bar", _bar);
  fields("isHorizontal", _isHorizontal);
  fields("isVertical", _isVertical);
  fields("mostHeight", _mostHeight);
  fields.Read("share", [this] { return Share(); });
  Rect::NoteChange();
}

void ScrollView::SetContent(Ref<Object> object) {
  _content = object;
  const Rect* rect = object ? Rect::Of(*object) : nullptr;
  if (const Ref<Layout> layout = rect ? rect->GetParts().layout : nullptr)
    layout->Fit(_isHorizontal, _isVertical);
}

// Describe fills _content directly, so its layout is told here which axes to fit.
void ScrollView::OnWake() { SetContent(_content); }

Vec2 ScrollView::PreferredSize() const {
  const Rect* inner = _content && _mostHeight > 0 ? Rect::Of(*_content) : nullptr;
  // A limit of 300 gives 300 for content 500 high and 120 for content 120 high. A 0 means no need,
  // and the Rect keeps its present size.
  return {0, inner ? std::min(inner->PreferredSize().y, _mostHeight) : 0};
}

Vec2 ScrollView::Room() const {
  const Rect *view = Rect::Of(Host()), *inner = _content ? Rect::Of(*_content) : nullptr;
  if (!view || !inner) return {};
  const Vec2 room = inner->Size() - view->Size();
  return {_isHorizontal ? std::max(room.x, 0.f) : 0, _isVertical ? std::max(room.y, 0.f) : 0};
}

// The offset that Move(-Excess()) takes back. With a view 300 high and content 500 high, the room
// is 200; if 230 are hidden above, the excess is 30 upwards. The boxes are compared directly, so
// the content's parent must share the view's origin and scale.
Vec2 ScrollView::Excess() const {
  const Rect *view = Rect::Of(Host()), *inner = _content ? Rect::Of(*_content) : nullptr;
  if (!view || !inner) return {};
  const Box frame = view->Local(), box = inner->InParent();
  const Vec2 room = Room();
  Vec2 excess;
  if (_isHorizontal) {
    const float hidden = frame.min.x - box.min.x;  // to the left
    excess.x = std::clamp(hidden, 0.f, room.x) - hidden;
  }
  if (_isVertical) {
    const float hidden = box.max.y - frame.max.y;  // above
    excess.y = hidden - std::clamp(hidden, 0.f, room.y);
  }
  return excess;
}

Vec2 ScrollView::Share() const {
  const Vec2 room = Room();
  if (room == Vec2()) return {};
  // Room is 0 unless both rectangles exist, so neither pointer is null here.
  const Box frame = Rect::Of(Host())->Local(), box = Rect::Of(*_content)->InParent();
  return {room.x > 0 ? (frame.min.x - box.min.x) / room.x : 0,
          room.y > 0 ? (box.max.y - frame.max.y) / room.y : 0};
}

void ScrollView::ScrollTo(Vec2 share) {
  const Vec2 way = share - Share(), room = Room();
  _speed = {};
  // With a room of 200, going from 0.25 to 0.75 moves the content up by 100. The second move
  // corrects shares outside 0 to 1, so it must measure after the first.
  Move({-way.x * room.x, way.y * room.y});
  Move(-Excess());
}

void ScrollView::Reveal(const Object& object) {
  const Rect *view = Rect::Of(Host()), *rect = Rect::Of(object);
  if (!view || !rect) return;
  const Box frame = view->Local(), seen = rect->World();
  const Vec2 min = Host().ToLocal(seen.min), max = Host().ToLocal(seen.max);
  Vec2 way;
  // An object that sticks out above is lowered to the upper edge; otherwise it is raised until its
  // lower end shows. One that is in view gives 0.
  if (_isVertical) way.y = max.y > frame.max.y ? frame.max.y - max.y : std::max(frame.min.y - min.y, 0.f);
  if (_isHorizontal) way.x = min.x < frame.min.x ? frame.min.x - min.x : std::min(frame.max.x - max.x, 0.f);
  _speed = {};
  Move(way);
}

void ScrollView::Move(Vec2 way) {
  if (way == Vec2() || !_content) return;
  _content->SetLocalPosition(_content->LocalPosition() + Vec3(way));
}

void ScrollView::OnPointerDown(const PointerEvent&) { _speed = {}; }

void ScrollView::OnBeginDrag(const PointerEvent&) {
  _isDragged = true;
  _speed = _dragged = {};
  Ui::instance().Select(nullptr);  // the press wasn't meant for a cell
}

void ScrollView::OnDrag(const PointerEvent& event) {
  const Ui& ui = Ui::instance();
  // Subtracting two converted points leaves only the movement, in the view's own units.
  Vec2 way = Host().ToLocal(ui.FromScreen(event.position)) -
             Host().ToLocal(ui.FromScreen(event.position - event.moved));
  const Vec2 excess = Excess();
  way.x *= !_isHorizontal ? 0 : excess.x != 0 ? kBeyondEdge : 1;
  way.y *= !_isVertical ? 0 : excess.y != 0 ? kBeyondEdge : 1;
  Move(way);
  _dragged = _dragged + way;
}

void ScrollView::OnEndDrag(const PointerEvent&) { _isDragged = false; }

void ScrollView::OnScroll(const PointerEvent& event) {
  const float push = event.wheel * kNotch * kFriction;
  // One notch adds 90 * 5 = 450 pixels a second, which friction uses up after about 90 pixels.
  _speed = _isVertical ? Vec2{0, _speed.y - push} : Vec2{_speed.x + push, 0};
}

void ScrollView::OnStart() { Move(-Excess()); }

void ScrollView::OnLateFrame() {
  const float seconds = Time::instance().RealFrame();
  if (_isDragged) {
    // Blending over several frames keeps one uneven frame from deciding the speed at release.
    if (seconds > 0) _speed = Approach(_speed, _dragged * (1 / seconds), 20 * seconds);
    _dragged = {};
  } else {
    Move(_speed * seconds);
    _speed = Length(_speed) < 5 ? Vec2() : Approach(_speed, Vec2(), kFriction * seconds);
    if (const Vec2 excess = Excess(); excess != Vec2()) {
      _speed = Approach(_speed, Vec2(), kSpring * seconds);
      // At 60 frames a second, an excess of 30 shrinks by about 7 a frame. The clamp keeps a long
      // frame from overshooting, and the last half pixel goes at once.
      Move(Length(excess) < 0.5f ? -excess : excess * -Clamp01(kSpring * seconds));
    }
  }
  ShowBar();
}

void ScrollView::OnDisable() {
  // An inactive component gets no OnEndDrag, so the drag has to end here.
  _isDragged = false;
  ScrollTo({});
}

void ScrollView::ShowBar() {
  if (!_bar) return;
  const int axis = _isVertical ? 1 : 0;
  const float room = axis ? Room().y : Room().x;
  if (_bar->IsActiveSelf() != (room > 0)) _bar->SetActive(room > 0);
  Rect* rect = Rect::Of(*_bar);
  if (room <= 0 || !rect) return;
  const float view = axis ? Rect::Of(Host())->Size().y : Rect::Of(Host())->Size().x;
  const float length = view / (view + room), share = Clamp01(axis ? Share().y : Share().x);
  // With a view of 300 and a room of 200, the bar covers 0.6 of its track and starts at 0.2 for a
  // share of 0.5. Vertical anchors count from below, hence 1 - share.
  const float start = (1 - length) * (axis ? 1 - share : share);
  const Vec2 min = axis ? Vec2{0, start} : Vec2{start, 0},
             max = axis ? Vec2{1, start + length} : Vec2{start + length, 1};
  if (min != rect->AnchorMin() || max != rect->AnchorMax()) rect->SetAnchors(min, max);
}

}  // namespace seaside
