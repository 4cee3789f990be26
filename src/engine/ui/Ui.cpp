#include "engine/ui/Ui.h"

#include "engine/base/Log.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widget.h"

#include <tuple>

namespace seaside {

namespace {

constexpr int kButtons = 3;
constexpr float kDragStart = 8;  // pixels at a screen height of 720
constexpr float kTap = 0.3f;     // seconds
constexpr float kStep = 0.1f;    // seconds between two moves of an arrow that is held

// Calls every active component of that kind on the object; what one throws stops no other.
template <class T, class Call>
void Tell(const Ref<Object>& object, Call call) {
  if (!object) return;
  std::vector<Ref<Component>> hearers;
  for (Component* component : object->Components())
    if (component->IsActive() && dynamic_cast<T*>(component)) hearers.push_back(component);
  for (const Ref<Component>& hearer : hearers)
    if (hearer && hearer->IsActive())
      Guarded([&] { call(dynamic_cast<T&>(*hearer)); }, [&] { return hearer ? hearer->Path() : "(ended)"; });
}

// The object itself or the nearest above it with a component of that kind that passes the test.
template <class T, class Test>
Ref<Object> FindAbove(Ref<Object> object, Test test) {
  for (; object; object = object->Parent())
    for (Component* component : object->Components())
      if (component->IsActive())
        if (const T* found = dynamic_cast<T*>(component); found && test(*found)) return object;
  return nullptr;
}

// Visits what takes the pointer at this point, topmost first, until a visit returns true.
template <class Visit>
bool VisitAt(Object& object, Vec2 world, Visit& visit) {
  const Rect* rect = Rect::Of(object);
  const Rect::Parts* parts = rect ? &rect->GetParts() : nullptr;
  if (parts && parts->group && parts->group->IsActive() && !parts->group->TakesInput()) return false;
  const auto isInside = [&] { return rect->Local().Contains(object.ToLocal(world)); };
  if (!parts || !parts->mask || !parts->mask->IsActive() || isInside())
    for (size_t i = object.Children().size(); i-- > 0;)
      if (Object& child = *object.Children()[i]; child.IsActive() && VisitAt(child, world, visit))
        return true;
  if (!parts || parts->widgets.empty() || !isInside()) return false;
  for (const Ref<Widget>& widget : parts->widgets)
    if (widget && widget->IsActive() && widget->TakesPointer()) return visit(object);
  return false;
}

template <class Visit>
void VisitAt(Vec2 world, Visit visit) {
  const std::vector<Ref<Canvas>> canvases = Canvas::All();
  for (size_t i = canvases.size(); i-- > 0;)
    if (canvases[i] && VisitAt(canvases[i]->Host(), world, visit)) return;
}

Ref<Object> TopAt(Vec2 world) {
  Ref<Object> top;
  VisitAt(world, [&top](Object& object) {
    top = object;
    return true;
  });
  return top;
}

bool TakesText(const Ref<Object>& widget) {
  return FindAbove<Selectable>(widget, [](const Selectable& s) { return s.KeepsKeys(); }) != nullptr;
}

Ref<Object> ButtonOf(const Ref<Object>& widget) {
  return FindAbove<Selectable>(widget, [](const Selectable& s) { return s.CanBeSelected(); });
}

// A finger is wide: on the ground of a panel, it takes the button that it touches with its side.
Ref<Object> NearFinger(Vec2 at, const Ref<Object>& ground) {
  constexpr float kHalfFinger = 0.22f, kAslant = 0.7f;  // in world units
  for (const float share : {0.5f, 1.f})
    for (const Vec2 way : {Vec2{1, 0}, Vec2{-1, 0}, Vec2{0, 1}, Vec2{0, -1}, Vec2{kAslant, kAslant},
                           Vec2{-kAslant, kAslant}, Vec2{kAslant, -kAslant}, Vec2{-kAslant, -kAslant}})
      if (const Ref<Object> top = TopAt(at + way * (kHalfFinger * share)); ButtonOf(top)) return top;
  return ground;
}

// One walk through the tree of widgets, from back to front. The frame around the selected one lies over its
// whole panel, and under the panels in front.
class Drawing {
 public:
  Drawing(Painter& painter, const Ref<Object>& framed) : _painter(painter), _framed(framed) {
    for (Ref<Object> above = framed; above && !above->Get<Canvas>(); above = above->Parent())
      _framedPanel = above;
  }

  void Below(Object& object, float alpha, const Box& seen) {
    const Rect* rect = Rect::Of(object);
    const Rect::Parts* parts = rect ? &rect->GetParts() : nullptr;
    const Box world = rect ? rect->World() : Box();
    const float above = alpha;
    const AlphaGroup* group =
        parts && parts->group && parts->group->IsActive() ? parts->group.Get() : nullptr;
    if (group) alpha *= group->Alpha();
    if (alpha <= 0) return;
    if (parts && world.Overlaps(seen))
      for (const Ref<Widget>& widget : parts->widgets)
        if (widget && widget->IsActive()) Add({widget.Get(), rect, world, alpha});
    if (group && !group->FadesChildren()) alpha = above;
    const bool isMask = parts && parts->mask && parts->mask->IsActive();
    if (!isMask) return Children(object, alpha, seen);
    const Box inner{{std::max(seen.min.x, world.min.x), std::max(seen.min.y, world.min.y)},
                    {std::min(seen.max.x, world.max.x), std::min(seen.max.y, world.max.y)}};
    if (inner.min.x >= inner.max.x || inner.min.y >= inner.max.y) return;
    Finish();
    _painter.PushClip(inner);
    Children(object, alpha, inner);
    Finish();
    _painter.PopClip();
  }

  void Finish() {
    for (const Item& text : _texts) Draw(text);
    _texts.clear();
  }

 private:
  struct Item {
    Widget* widget;
    const Rect* rect;
    Box world;
    float alpha;
  };

  void Children(Object& object, float alpha, const Box& seen) {
    for (Object* child : object.Children()) {
      if (!child->IsActive()) continue;
      Below(*child, alpha, seen);
      if (child == _framedPanel.Get()) Frame(seen);
    }
  }

  void Frame(const Box& seen) {
    const Rect* rect = _framed->IsActive() ? Rect::Of(*_framed) : nullptr;
    if (!rect) return;
    Finish();
    const Ref<Object> around = _framed->FindBelow("focus");  // where its parts hang over its edge
    const Vec2 space = around ? Vec2() : Vec2{8, 8};
    const Box box = around ? Rect::Of(*around)->Local() : rect->Local();
    float alpha = 1;  // the frame fades and is cut off with its list
    int clips = 0;
    for (Ref<Object> above = _framed->Parent(); above; above = above->Parent()) {
      const AlphaGroup* group = above->Get<AlphaGroup>().Get();
      if (group && group->IsActive() && group->FadesChildren()) alpha *= group->Alpha();
      const Rect* outer = above->Get<Mask>() ? Rect::Of(*above) : nullptr;
      if (!outer) continue;
      const Box edge = outer->Local();
      _painter.PushClip({Vec2(above->ToWorld(edge.min - space)), Vec2(above->ToWorld(edge.max + space))});
      ++clips;
    }
    _painter.Fill(Pictures::instance().Get("kit_focus"), {box.min - space, box.max + space},
                  (around ? around : _framed)->ToWorld(), Color(1, 1, 1, alpha));
    // Prices and key signs that hang over the edge stay readable, and so does what lies on them.
    bool isAbove = false;
    for (Object* child : _framed->Children()) {
      const Rect* part = child->IsActive() ? Rect::Of(*child) : nullptr;
      if (!part) continue;
      isAbove |= !(rect->World().Contains(part->World().min) && rect->World().Contains(part->World().max));
      if (isAbove) Below(*child, alpha, seen);
    }
    Finish();
    for (; clips > 0; --clips) _painter.PopClip();
  }

  void Add(const Item& item) {
    if (item.widget->Tint().a <= 0) return;
    if (item.widget->IsText()) return _texts.push_back(item);
    if (std::any_of(_texts.begin(), _texts.end(),
                    [&](const Item& text) { return text.world.Overlaps(item.world); }))
      Finish();
    Draw(item);
  }

  void Draw(const Item& item) {
    Color tint = item.widget->Tint();
    tint.a *= item.alpha;
    Guarded([&] { item.widget->Draw(_painter, item.rect->Local(), item.widget->Host().ToWorld(), tint); },
            [&] { return item.widget->Path(); });
  }

  Painter& _painter;
  const Ref<Object> _framed;
  Ref<Object> _framedPanel;
  std::vector<Item> _texts;  // waiting, so that pictures are drawn in one go
};

constexpr int kPadAccept = 0, kPadBack = 1, kPadUp = 11, kPadDown = 12, kPadLeft = 13, kPadRight = 14;
constexpr int kStickLeft = Input::kStick, kStickRight = kStickLeft + 1, kStickDown = kStickLeft + 2,
              kStickUp = kStickLeft + 3, kPadButtons = kStickLeft + 4;

bool IsAnyKeyDown(const Input& input, bool onlyPad) {
  if (!input.IsAnythingDown()) return false;
  for (int button = 0; button < kPadButtons; ++button)
    if (input.IsPadDown(button)) return true;
  for (int key = static_cast<int>(Key::A); !onlyPad && key <= static_cast<int>(Key::RightAlt); ++key)
    if (input.IsDown(static_cast<Key>(key))) return true;
  return false;
}

}  // namespace

struct Ui::State {
  struct Press {
    bool isOn = false, isDragging = false;
    Ref<Object> hit, target, dragged;
    Vec2 at;
    float seconds = 0;
  };

  Press presses[kButtons];
  std::vector<Ref<Object>> over;  // what the pointer has entered, the innermost first
  Ref<Object> top, selected;
  Vec2 pointer, direction;
  size_t prepared = 0;  // panels, over and over
  bool isTouch = false;
  bool isByKeys = true;  // the pointer wasn't used after the keys; the selected one shows itself
  Ref<Object> reached;   // what was selected in the last frame
  bool goesOn = false;   // an arrow that is held leads on, until something else changes the selection

  PointerEvent MakeEvent(int button) const {
    const Press& press = presses[button];
    PointerEvent event;
    event.position = pointer;
    event.button = button;
    event.pressed = press.target;
    event.pressedAt = press.at;
    event.seconds = press.seconds;
    event.over = top;
    return event;
  }

  void Hover(const PointerEvent& event, const Ref<Object>& under) {
    std::vector<Ref<Object>> now;
    const auto any = [](const PointerTarget&) { return true; };
    for (Ref<Object> object = FindAbove<PointerTarget>(under, any); object;
         object = FindAbove<PointerTarget>(object->Parent(), any))
      now.push_back(object);
    if (now == over) return;
    const std::vector<Ref<Object>> before = std::exchange(over, now);
    const auto holds = [](const std::vector<Ref<Object>>& list, const Ref<Object>& object) {
      return std::find(list.begin(), list.end(), object) != list.end();
    };
    for (const Ref<Object>& object : before)
      if (!holds(now, object)) Tell<PointerTarget>(object, [&](PointerTarget& t) { t.OnPointerExit(event); });
    for (size_t i = now.size(); i-- > 0;)
      if (!holds(before, now[i]))
        Tell<PointerTarget>(now[i], [&](PointerTarget& t) { t.OnPointerEnter(event); });
  }

  void Down(int button) {
    Press& press = presses[button];
    press = {};
    press.isOn = true;
    press.hit = top;
    press.at = pointer;
    press.target = FindAbove<PointerTarget>(top, [](const PointerTarget&) { return true; });
    isByKeys = false;
    // A press beside everything ends typing, but leaves the keys where they were.
    const Ref<Object> pressed = ButtonOf(top);
    if (pressed || Input::instance().IsTyping()) Ui::instance().Select(pressed);
    const PointerEvent event = MakeEvent(button);
    Tell<PointerTarget>(press.target, [&](PointerTarget& t) { t.OnPointerDown(event); });
  }

  void Hold(int button, Vec2 moved) {
    Press& press = presses[button];
    if (Time::IsRunning()) press.seconds += Time::instance().Frame();
    PointerEvent event = MakeEvent(button);
    event.moved = moved;
    Tell<PointerTarget>(press.target, [&](PointerTarget& t) { t.OnPointerHeld(event); });
    if (!press.isDragging &&
        Length(pointer - press.at) > kDragStart * Canvas::ScreenSize().y / Canvas::kReference.y) {
      press.isDragging = true;
      press.dragged =
          FindAbove<PointerTarget>(press.hit, [](const PointerTarget& t) { return t.TakesDrags(); });
      Tell<PointerTarget>(press.dragged, [&](PointerTarget& t) { t.OnBeginDrag(event); });
    }
    if (press.isDragging && moved != Vec2())
      Tell<PointerTarget>(press.dragged, [&](PointerTarget& t) { t.OnDrag(event); });
  }

  void Up(int button) {
    PointerEvent event = MakeEvent(button);
    const Input& input = Input::instance();
    event.isTaken = event.seconds > kTap && std::ranges::any_of(input.MoreFingers(), [&](const auto& finger) {
                      return finger.id == input.PointingFinger();
                    });
    const Press press = std::exchange(presses[button], {});
    Tell<PointerTarget>(press.target, [&](PointerTarget& t) { t.OnPointerUp(event); });
    if (press.isDragging) Tell<PointerTarget>(press.dragged, [&](PointerTarget& t) { t.OnEndDrag(event); });
  }

  // Whether the finger stays the pointer when another one touches: only one in the world does, or one that
  // drags. The stick may have appeared below it since it touched, so that it isn't in the world any more.
  bool KeepsPointer() const {
    const Press& press = presses[0];
    if (!press.isOn) return false;
    if (press.dragged) return Length(pointer - press.at) >= Button::kClickReach;
    return !press.hit && !TopAt(Ui::instance().FromScreen(press.at));
  }

  // The first widget in the explicit neighbour, or the nearest one in that direction that nothing covers.
  Ref<Object> Neighbour(Vec2 direction) const {
    Ref<Object> named;
    Tell<Selectable>(selected, [&](Selectable& s) { named = named ? named : s.Neighbour(direction); });
    if (named)
      for (const Ref<Selectable>& first : named->AllBelow<Selectable>())
        if (first->CanBeSelected()) return ChosenBeside(dynamic_cast<Component&>(*first).Host());
    const Object& group = Group();
    const bool isList = group.Get<ScrollView>() != nullptr;
    const Vec2 from = Middle(*selected);
    const float ownReach = Reach(*selected, direction),
                ownEdge = Reach(*selected, {direction.y, direction.x});
    Ref<Object> nearest;
    std::tuple<bool, bool, int, float> least;
    for (const Ref<Canvas>& canvas : Canvas::All())
      for (const Ref<Selectable>& other : canvas->Host().AllBelow<Selectable>()) {
        if (!other->CanBeSelected()) continue;
        Object& object = dynamic_cast<Component&>(*other).Host();
        const Vec2 way = Middle(object) - from;
        const float ahead = way.x * direction.x + way.y * direction.y;
        const float across = std::abs(way.x * direction.y) + std::abs(way.y * direction.x);
        const float reach = Reach(object, direction);
        // Much lies below a wide slider, and a wide button below many cells.
        const float aside = std::max(across - std::max(ownReach, reach), 0.f);
        const bool isLast = other->ComesLast(), isFarAside = across - ownReach - reach > 3 * ahead;
        // A list is walked to its end, even if a button below it is nearer than the next row. Then comes what
        // lies beyond it, and at last what lies beside it.
        const bool isInGroup = object.IsBelow(group);
        const int apart = isInGroup ? 0 : IsBeyond(group, object, direction) ? 1 : 2;
        const std::tuple distance(isLast, isFarAside, apart, ahead + 3 * aside);
        // What lies above or below a wide button is not beside it, nor the other way round.
        const float edges = ownEdge + (direction.x != 0 ? Reach(object, {0, 1}) : 0);
        const bool isBeside = across <= ownReach + reach || ahead >= edges;
        if (&object == selected.Get() || ahead <= 0.01f || (isFarAside && isLast) || !isBeside ||
            (nearest && distance >= least) || IsReachedOtherwise(*other, direction) ||
            (direction.y != 0 && StandsBeside(object)))
          continue;
        const bool isRow = isList && isInGroup;  // one out of sight is scrolled to
        if (!isRow && !IsOpen(object)) continue;
        nearest = object;
        least = distance;
      }
    // Who comes to a list from outside doesn't change the choice.
    return nearest && nearest->Parent() != selected->Parent() ? ChosenBeside(*nearest) : nearest;
  }

  // The list that the selected thing is in, or else whatever it stands in.
  const Object& Group() const {
    const Ref<ScrollView> list = selected->GetAbove<ScrollView>();
    return list ? list->Host() : *selected->Parent();
  }

  // An arrow that is held stops at the end of a list, before what comes last, and before a text field, where
  // a letter would go on writing.
  bool StopsBefore(const Object& next) const {
    const Object& group = Group();
    const bool isList = group.Get<ScrollView>() || group.Get<Layout>();
    const Ref<Selectable> thing = next.Get<Selectable>();
    return thing->KeepsKeys() || (!next.IsBelow(group) && (isList || thing->ComesLast()));
  }

  static bool IsBeyond(const Object& group, const Object& other, Vec2 direction) {
    const Rect* rect = Rect::Of(group);
    if (!rect) return true;
    const Vec2 edge = direction.x + direction.y > 0 ? rect->World().max : rect->World().min;
    const Vec2 way = Middle(other) - edge;
    return way.x * direction.x + way.y * direction.y > 0;
  }

  // Whether it is in a list to the left or right of the selected thing's list.
  bool StandsBeside(const Object& other) const {
    if (!selected->Parent()->Get<Layout>() || !other.Parent()->Get<Layout>()) return false;
    const Box own = Rect::Of(*selected->Parent())->World(), its = Rect::Of(*other.Parent())->World();
    const float height = Middle(*selected).y;
    return (its.min.x >= own.max.x || its.max.x <= own.min.x) && its.min.y < height && height < its.max.y;
  }

  static Vec2 Middle(const Object& object) {
    const Rect* rect = Rect::Of(object);
    return rect ? object.ToWorld(rect->Local().Center()) : Vec2(object.Position());
  }

  // A tab that names its page as what lies to the right is reached by going left, not up or down from there.
  bool IsReachedOtherwise(const Selectable& other, Vec2 direction) const {
    for (const Vec2 way : {Vec2{0, 1}, Vec2{0, -1}, Vec2{1, 0}, Vec2{-1, 0}})
      if (const Ref<Object> named = other.Neighbour(way);
          named && way != direction * -1 && selected->IsBelow(*named))
        return true;
    return false;
  }

  // Half of the extent across that direction.
  static float Reach(const Object& object, Vec2 direction) {
    const Rect* rect = Rect::Of(object);
    const Vec2 size = rect ? rect->World().max - rect->World().min : Vec2();
    return (direction.y == 0 ? size.y : size.x) / 2;
  }

  static bool IsOpen(const Object& object) {
    bool isOpen = false;
    VisitAt(Middle(object), [&](const Object& hit) {
      isOpen = hit.IsBelow(object);
      return true;
    });
    return isOpen;
  }

  // Where the selected widget takes what is typed.
  std::optional<Box> Writing() const {
    const Ref<Selectable> field = selected ? selected->Get<Selectable>() : nullptr;
    if (!field || !field->KeepsKeys()) return {};
    const Box box = Rect::Of(*selected)->World();
    return Box{Ui::instance().ToScreen(box.min), Ui::instance().ToScreen(box.max)};
  }

  void Move(bool isRepeated) {
    bool isTaken = direction == Vec2();
    if (!isTaken) Tell<Selectable>(selected, [&](Selectable& s) { isTaken |= s.OnMove(direction); });
    if (isTaken || !selected) return;
    const Ref<Object> next = Neighbour(direction);
    if (!next || (isRepeated && StopsBefore(*next))) return;
    Ui::instance().Select(next);
    if (const Ref<ScrollView> list = next->GetAbove<ScrollView>()) list->Reveal(*next);
  }

  void Keys(const Input& input) {
    const auto isOn = [&](Key key, int padButton, bool isHeld = false) {
      const bool isForText = input.IsTyping() && key != Key::Up && key != Key::Down;  // it is a single line
      return (!isForText && (isHeld ? input.IsHeld(key) : input.IsDown(key))) ||
             (isHeld ? input.IsPadHeld(padButton) : input.IsPadDown(padButton));
    };
    const auto arrow = [&](bool isHeld) {
      const auto leads = [&](Key key, Key letter, int padButton, int side) {
        return isOn(key, padButton, isHeld) || isOn(letter, side, isHeld);
      };
      return leads(Key::Up, Key::W, kPadUp, kStickUp)            ? Vec2{0, 1}
             : leads(Key::Down, Key::S, kPadDown, kStickDown)    ? Vec2{0, -1}
             : leads(Key::Left, Key::A, kPadLeft, kStickLeft)    ? Vec2{-1, 0}
             : leads(Key::Right, Key::D, kPadRight, kStickRight) ? Vec2{1, 0}
                                                                 : Vec2();
    };
    const bool isLedHere = direction != Vec2();  // by an arrow, in the last frame
    if (std::exchange(reached, selected) != selected && !isLedHere) goesOn = false;
    direction = arrow(false);
    if (direction != Vec2()) goesOn = true;
    if (!selected || !selected->IsActive()) return;
    const Vec2 held = goesOn ? arrow(true) : Vec2();
    if (held != Vec2()) isByKeys = true;  // the frame stays where it leads, though the mouse trembles
    const bool isRepeated = direction == Vec2() && input.IsRepeating(kStep);
    if (isRepeated) direction = held;
    Move(isRepeated);
    if (isOn(Key::Return, kPadAccept) || isOn(Key::KeypadEnter, kPadAccept) || input.IsAxisDown("Interact"))
      Tell<Selectable>(selected, [](Selectable& s) { s.OnSubmit(); });
    if (isOn(Key::Escape, kPadBack)) Tell<Selectable>(selected, [](Selectable& s) { s.OnCancel(); });
  }
};

Ui::Ui() : _state(std::make_unique<State>()) {}
Ui::~Ui() = default;

std::vector<Ref<Object>> Ui::At(Vec2 pixel) const {
  std::vector<Ref<Object>> hits;
  VisitAt(FromScreen(pixel), [&hits](Object& object) {
    hits.push_back(object);
    return false;
  });
  return hits;
}

bool Ui::PointsAtWorld() const {
  return !Input::instance().IsPointerAway() && !(_state->top && _state->top->IsActive());
}

Vec2 Ui::Direction() const { return _state->direction; }

void Ui::Move() { _state->Move(/*isRepeated=*/false); }

Ref<Object> Ui::Selected() const { return _state->selected; }

bool Ui::IsByKeys() const { return _state->isByKeys; }

Ref<Object> Ui::SelectedByKeys() const { return _state->isByKeys ? _state->selected : nullptr; }

void Ui::Select(Ref<Object> object) {
  const Ref<Object> before = _state->selected;
  if (object == before) return;
  _state->selected = object;
  if (TakesText(object)) Input::instance().SetTyping(true);  // the key that led here has done its work
  Tell<Selectable>(before, [](Selectable& s) { s.OnDeselect(); });
  if (_state->selected == object) Tell<Selectable>(object, [](Selectable& s) { s.OnSelect(); });
}

Ref<Object> Ui::ChosenBeside(Object& widget) {
  for (Object* sibling : widget.Parent()->Children())
    if (const Ref<Selectable> one = sibling->IsActive() ? sibling->Get<Selectable>() : nullptr;
        one && one->IsChosen() && one->CanBeSelected())
      return sibling;
  return widget;
}

Vec2 Ui::ToScreen(Vec2 world) const {
  const Vec2 screen = Canvas::ScreenSize();
  return screen * 0.5f + world * (screen.y / Canvas::kUnitsHigh);
}

Vec2 Ui::FromScreen(Vec2 pixel) const {
  const Vec2 screen = Canvas::ScreenSize();
  return (pixel - screen * 0.5f) * (Canvas::kUnitsHigh / screen.y);
}

Vec2 Ui::ScreenPoint(const Object& widget) const {
  const Rect* rect = Rect::Of(widget);
  return ToScreen(rect ? widget.ToWorld(rect->Local().Center()) : Vec2(widget.Position()));
}

void Ui::RunFrame() {
  State& state = *_state;
  Input& input = Input::instance();
  for (const Ref<Canvas>& canvas : Canvas::All()) canvas->Fit();
  const Vec2 moved = input.Pointer() - state.pointer;
  state.pointer = input.Pointer();
  if (moved != Vec2()) state.isByKeys = false;
  input.SetTyping(TakesText(state.selected));
  if (IsAnyKeyDown(input, input.IsTyping())) state.isByKeys = true;
  // A finger that was lifted hovers over nothing, and neither does a pointer that has left.
  state.isTouch = input.Touches() > 0 || (state.isTouch && moved == Vec2());
  const auto look = [&] {
    state.top = nullptr;
    if (input.IsPointerAway() && !state.presses[0].isOn) return;
    if (state.isTouch && input.Touches() == 0 && !input.IsButtonUp(0)) return;
    const Vec2 at = FromScreen(state.pointer);
    state.top = TopAt(at);
    if (state.isTouch && state.top && !ButtonOf(state.top)) state.top = NearFinger(at, state.top);
  };
  bool isResting = moved == Vec2() && input.Touches() == 0 && input.Wheel() == 0;
  for (int button = 0; button < kButtons; ++button)
    isResting = isResting && !state.presses[button].isOn && !input.IsButtonDown(button);
  constexpr int64_t kFrames = 10;  // between two looks at what has appeared below a resting pointer
  if (!isResting || Time::instance().FrameCount() % kFrames == 0) look();
  for (int button = 0; button < kButtons; ++button) {
    if (!state.presses[button].isOn) continue;
    state.Hold(button, moved);
    if (state.presses[button].isDragging) look();  // a list has moved below the hand
  }
  PointerEvent event = state.MakeEvent(0);
  event.moved = moved;
  const bool isLifted = state.isTouch && !input.IsButtonHeld(0) && !input.IsButtonUp(0);
  state.Hover(event, isLifted ? nullptr : state.top);
  for (int button = 0; button < kButtons; ++button) {
    if (input.IsButtonUp(button) && state.presses[button].isOn) state.Up(button);
    if (input.IsButtonDown(button) && !input.IsResting()) state.Down(button);
  }
  input.SetKeepsPointer(state.KeepsPointer());
  if (event.wheel = input.Wheel(); event.wheel != 0)
    Tell<PointerTarget>(
        FindAbove<PointerTarget>(state.top, [](const PointerTarget& t) { return t.TakesDrags(); }),
        [&](PointerTarget& t) { t.OnScroll(event); });
  state.Keys(input);
  if (Screen::IsRunning()) Screen::instance().OfferKeys(state.Writing());
}

void Ui::Draw(Painter& painter) {
  const Vec2 screen = Canvas::ScreenSize();
  const float scale = screen.y / Canvas::kUnitsHigh;
  painter.SetView({scale, 0, 0, scale, screen.x * 0.5f, screen.y * 0.5f});
  const Box seen{FromScreen({}), FromScreen(screen)};
  Drawing drawing(painter, SelectedByKeys());
  for (const Ref<Canvas>& canvas : Canvas::All())
    if (canvas) drawing.Below(canvas->Host(), 1, seen);
  drawing.Finish();
}

void Ui::Prepare() {
  constexpr int64_t kFrames = 3;  // between two looks
  // The large pictures of closed panels take much memory. They get sharp in the first moments of opening.
  constexpr float kClosed = 0.75f;
  if (!Screen::instance().HasWindow() || Pictures::instance().Frame() % kFrames != 0) return;
  const float scale = Canvas::ScreenSize().y / Canvas::kReference.y;
  std::vector<const Object*> panels;
  for (const Ref<Canvas>& canvas : Canvas::All())
    panels.insert(panels.end(), canvas->Host().Children().begin(), canvas->Host().Children().end());
  if (panels.empty()) return;
  Pictures::instance().Prepare(Pictures::instance().Get("kit_focus"), scale);  // for the first use of a key
  const auto round = kFrames * static_cast<int64_t>(panels.size());
  const Object& panel = *panels[_state->prepared++ % panels.size()];  // one at a time, since there are many
  for (const Ref<Image>& image : panel.AllBelow<Image>(Inactive::Include))
    if (image->Sprite()) Pictures::instance().Prepare(*image->Sprite(), kClosed * scale, round);
}

}  // namespace seaside
