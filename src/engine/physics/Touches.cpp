/*
 * Turns changes of contact into component hooks in two stages. Press, Release, Begin and End only
 * edit the colliders' lists and the queues _begun, _released and _ended; Tell then takes the
 * queues and calls the hooks, which may begin or end touches meanwhile. A solid touch without
 * touching parts moves to _ended only in EndReleased, so that has to run before Tell if the end is
 * to be reported in the same round.
 */
#include "engine/physics/Touches.h"

#include "engine/base/Log.h"
#include "engine/physics/Simulation.h"

namespace seaside {

namespace {

// An object that is inactive although no ancestor is switched off is being destroyed. Objects of an ending
// scene don't report their touches.
bool IsEnding(const Object& object) {
  if (object.IsActive()) return false;
  for (const Object* each = &object; each; each = each->Parent().Get())
    if (!each->IsActiveSelf()) return false;
  return true;
}

// The components on the collider's own object, then those on its body's. Listeners may do anything meanwhile.
template <class Call>
void TellSide(const Touch::Side& side, Call call) {
  const auto tellAll = [&](Object& object) {
    if (IsEnding(object)) return;
    const std::vector<Component*>& components = object.Components();
    for (size_t i = 0; i < components.size(); ++i) {
      Component* component = components[i];
      if (!Tracked::IsAlive(component->GetLife())) continue;
      Guarded([&] { call(*component); }, [&] { return component->Path(); });
    }
  };
  Object& host = side.collider->Host();
  tellAll(host);
  if (Object* carrier = side.carrier.Get(); carrier && carrier != &host) tellAll(*carrier);
}

void TellBegin(Touch& touch) {
  for (Touch::Side& side : touch.sides) {
    if (touch.isOver) return;
    // Set before the hooks run: if one of them ends the touch, TellEnd still reports the end to
    // this side, but skips a side that hasn't had its turn.
    side.isTold = true;
    const Contact contact{*side.collider, touch.Other(*side.collider), touch.point};
    TellSide(side, [&](Component& component) {
      if (touch.isOver) return;
      if (touch.kind == Touch::Solid)
        component.OnCollisionEnter(contact);
      else
        component.OnTriggerEnter(contact.mine, contact.other);
    });
  }
}

void TellEnd(const Touch& touch) {
  for (const Touch::Side& side : touch.sides) {
    if (!side.isTold) continue;
    Collider &mine = *side.collider, &other = touch.Other(mine);
    TellSide(side, [&](Component& component) {
      if (touch.kind == Touch::Solid)
        component.OnCollisionExit(mine, other);
      else
        component.OnTriggerExit(mine, other);
    });
  }
}

}  // namespace

std::shared_ptr<Touch> Touches::FindSolid(const Collider& a, const Collider& b) {
  // The touch is in the lists of both colliders, so searching the shorter one is enough: with 2
  // and 40 touches, at most 2 are compared.
  const bool isAFewer = a._state->touches.size() < b._state->touches.size();
  const Collider &fewer = isAFewer ? a : b, &more = isAFewer ? b : a;
  for (const std::shared_ptr<Touch>& touch : fewer._state->touches)
    if (touch->kind == Touch::Solid && &touch->Other(fewer) == &more) return touch;
  return nullptr;
}

void Touches::Press(Collider& a, Collider& b, Vec2 point) {
  // Begin leaves contacts at 0, so the first pair of parts counts to 1. A touch that fell to 0 but
  // hasn't ended yet is found and used again, without a new beginning.
  if (!FindSolid(a, b)) Begin(a, b, Touch::Solid, point);
  ++FindSolid(a, b)->contacts;
}

void Touches::Release(Collider& a, Collider& b) {
  const std::shared_ptr<Touch> touch = FindSolid(a, b);
  if (touch && --touch->contacts == 0) _released.push_back(touch);
}

void Touches::EndReleased(const std::function<bool(Collider&, Collider&)>& isHolding) {
  std::erase_if(_released, [&](const std::shared_ptr<Touch>& touch) {
    // Touched again, or queued twice: if contacts goes 1, 0, 1, 0, there are two entries, and the
    // second is over once the first has ended it.
    if (touch->isOver || touch->contacts > 0) return true;
    // A contact that began in this step is reported first, and ends with the next step.
    if (!touch->sides[0].isTold || isHolding(*touch->sides[0].collider, *touch->sides[1].collider))
      return false;
    End(*touch);
    return true;
  });
}

void Touches::Begin(Collider& a, Collider& b, Touch::Kind kind, Vec2 point) {
  auto touch = std::make_shared<Touch>();
  const bool isAOlder = a._state->age < b._state->age;
  Collider* both[] = {isAOlder ? &a : &b, isAOlder ? &b : &a};
  for (int i = 0; i < 2; ++i) {
    const Body* body = both[i]->_state->body;
    touch->sides[i] = {both[i], body ? Ref<Object>(body->Host()) : nullptr};
    both[i]->_state->touches.push_back(touch);
  }
  touch->kind = kind;
  touch->point = point;
  _begun.push_back(std::move(touch));
}

void Touches::End(Touch& touch) {
  if (touch.isOver) return;
  touch.isOver = true;
  for (const Touch::Side& side : touch.sides) {
    List& list = side.collider->_state->touches;
    const auto found =
        std::find_if(list.begin(), list.end(), [&](const auto& each) { return each.get() == &touch; });
    // Queued once, not once for each side. The copy also keeps the touch alive when both lists
    // have dropped it.
    if (&side == &touch.sides[0]) _ended.push_back(*found);
    std::swap(*found, list.back());
    list.pop_back();
  }
}

void Touches::EndAll(Collider& collider) {
  List& list = collider._state->touches;
  while (!list.empty()) End(*list.back());
}

void Touches::Forget(Collider& collider) {
  EndAll(collider);
  TellEnded();
}

void Touches::Tell() {
  List begun;
  // Taken before the ends are told, so a touch that an exit hook begins waits for the next Tell.
  // One that began and ended since the last Tell is in both queues, but no side was told, so no
  // hook hears of it.
  begun.swap(_begun);
  TellEnded();
  Sort(begun);
  for (const std::shared_ptr<Touch>& touch : begun) TellBegin(*touch);
}

void Touches::TellEnded() {
  if (_ended.empty()) return;
  List ended;
  // A hook may get here again through Forget; it then finds a fresh queue instead of the one being
  // walked.
  ended.swap(_ended);
  Sort(ended);
  for (const std::shared_ptr<Touch>& touch : ended) TellEnd(*touch);
}

void Touches::Sort(List& list) {
  const auto age = [](const Touch& touch, int side) { return touch.sides[side].collider->_state->age; };
  std::stable_sort(list.begin(), list.end(), [&](const auto& a, const auto& b) {
    return std::pair(age(*a, 0), age(*a, 1)) < std::pair(age(*b, 0), age(*b, 1));
  });
}

}  // namespace seaside
