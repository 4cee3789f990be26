/*
 * Decides what is drawn and in which order. DrawAll filters the enabled drawables, collects them
 * in units for the world or for their sorting groups, sorts each list and draws it, with the glow
 * between the lower and the upper part. Drawables remember the nearest group and light above them,
 * and look again after a move or when a group or light below which they hang is switched. The
 * lists are shared by all calls, so a drawable must not call DrawAll while it is being drawn.
 */
#include "engine/draw/Drawable.h"

#include "engine/base/Log.h"
#include "engine/draw/Bloom.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"

#include <algorithm>
#include <bit>

namespace seaside {

namespace {

REGISTER_COMPONENT(SortingGroup);
REGISTER_COMPONENT(SceneLight);

std::vector<Drawable*> active;       // in no order
std::vector<SceneLight*> topLights;  // those that light everything, the latest last

// What is drawn in one piece, and the numbers that say when.
struct Unit {
  uint64_t order, depth;
  Drawable* drawable;
  SortingGroup* group;

  // The layer fills the upper half of `order`, so layer 0 with order 2 comes before layer 1 with
  // order -5. In `depth`, the complement puts a greater z first, and so behind; at the same z, the
  // lower age comes first.
  Unit(int layer, int order, float z, uint32_t age, Drawable* drawable, SortingGroup* group)
      : order(Rising(layer) << 32 | Rising(order)),
        depth(~Rising(z) << 32 | age),
        drawable(drawable),
        group(group) {}
  // Compares with layer 0, so everything in a higher layer is above, whatever its own order.
  bool IsAbove(int sortingOrder) const { return order >= (Rising(0) << 32 | Rising(sortingOrder)); }
  bool operator<(const Unit& other) const {
    return order != other.order ? order < other.order : depth < other.depth;
  }

 private:
  // Flipping the sign bit makes unsigned comparison follow the signed order: -1 becomes 0x7FFFFFFF
  // and 0 becomes 0x80000000.
  static uint64_t Rising(int value) { return static_cast<uint32_t>(value) ^ 0x80000000u; }
  static uint64_t Rising(float value) {
    const auto bits = std::bit_cast<uint32_t>(value + 0.f);  // no negative zero
    // The bits of negative floats rise as the value falls, so all are inverted: -2 gives
    // 0x3FFFFFFF, -1 gives 0x407FFFFF and 1 gives 0xBF800000.
    return bits & 0x80000000u ? ~bits : bits | 0x80000000u;
  }
};

using Units = std::vector<Unit>;

void Sort(Units& units) {
  if (!std::is_sorted(units.begin(), units.end())) std::sort(units.begin(), units.end());
}

}  // namespace

struct SortingGroup::Members {
  Units units;  // those in view, while a camera draws
};

uint32_t Drawable::NextAge() {
  static uint32_t newest = 0;
  return ++newest;
}

void Drawable::Describe(Fields& fields) {
  fields("tint", _tint);
  fields("sortingLayer", _sortingLayer);
  fields("sortingOrder", _sortingOrder);
}

void Drawable::OnEnable() {
  _slot = static_cast<uint32_t>(active.size());
  active.push_back(this);
  _hasMoved = true;
}

void Drawable::OnDisable() {
  // The last one takes over the free slot, which avoids a search. This needs each _slot to match
  // the index in `active`.
  active[_slot] = active.back();
  active[_slot]->_slot = _slot;
  active.pop_back();
}

// Finds the nearest group and light above, unless it still hangs below the same objects.
void Drawable::LookAbove() {
  uint64_t family = 1;
  for (const Object* object = &Host(); object; object = object->Parent().Get()) {
    const Life life = object->GetLife();
    family = (family ^ (uint64_t{life.generation} << 32 | life.slot)) * 0x9E3779B97F4A7C15u;
  }
  // Never 0, because LookAgainBelow uses 0 to force a new search.
  family |= 1;
  if (family == _family) return;
  _family = family;
  _light = nullptr;
  // Points to where the next group found belongs. For a drawable in group A inside group B, _group
  // becomes A, A's _above becomes B, and B's is cleared.
  Ref<SortingGroup>* nextGroup = &_group;
  *nextGroup = nullptr;
  for (const Object* object = &Host(); object; object = object->Parent().Get())
    for (Component* component : object->Components()) {
      if (!component->IsActive()) continue;
      if (auto* light = dynamic_cast<SceneLight*>(component); light && !_light) _light = light;
      if (auto* group = dynamic_cast<SortingGroup*>(component)) {
        *nextGroup = group;
        nextGroup = &group->_above;
        *nextGroup = nullptr;
      }
    }
}

// The family covers objects but not their components, so a switched group or light must reset it.
// Inactive drawables are included, or they would return with an outdated group. The search itself
// waits for the next drawing.
void Drawable::LookAgainBelow(const Object& object) {
  for (const Ref<Drawable>& drawable : object.AllBelow<Drawable>(Inactive::Include)) {
    drawable->_hasMoved = true;
    drawable->_family = 0;
  }
}

void Drawable::DrawAll(Painter& painter, const Box& view, LayerMask seen, const Bloom& bloom,
                       bool transparentToo) {
  static Units world, above;
  world.clear();
  above.clear();
  const auto gather = [&](Drawable* drawable) {
    const Object& host = drawable->Host();
    if (!(seen >> host.Layer() & 1) || (drawable->_tint.a <= 0 && !transparentToo) ||
        !drawable->Bounds().Overlaps(view))
      return;
    const float z = host.Position().z;  // after this, its next move is told again
    if (drawable->_hasMoved) {
      drawable->LookAbove();
      drawable->_hasMoved = false;
    }
    Unit unit(drawable->_sortingLayer, drawable->_sortingOrder, z, drawable->_age, drawable, nullptr);
    // Each group that has something to draw is a unit of the group above it, or of the world.
    SortingGroup* group = drawable->_sortingLayer > 0 ? nullptr : drawable->_group.Get();
    // Anything in a layer above 0 leaves its groups and is sorted directly in the world.
    for (; group; group = group->_sortingLayer > 0 ? nullptr : group->_above.Get()) {
      Units& members = group->_members->units;
      members.push_back(unit);
      // The first member has already entered the group in the list above it. So of three sprites
      // in a group, the second and third just join, and `group` stays set to keep them out of the
      // world.
      if (members.size() > 1) break;
      unit = Unit(group->_sortingLayer, group->_sortingOrder, group->Host().Position().z, group->_age,
                  nullptr, group);
    }
    if (!group) (unit.IsAbove(bloom.below) ? above : world).push_back(unit);
  };
  for (Drawable* drawable : active) Guarded([&] { gather(drawable); }, [&] { return drawable->Path(); });

  const Color everywhere = topLights.empty() ? Color() : topLights.back()->Tint();
  const auto draw = [&](auto& self, Units& units, Color tint) -> void {
    Sort(units);
    for (const Unit& unit : units) {
      if (unit.group) {
        self(self, unit.group->_members->units, tint * unit.group->_tint);
        continue;
      }
      // A light above the drawable replaces the one for everything; they aren't multiplied. The
      // tints of nested groups are: two of 0.5 give 0.25.
      const SceneLight* light = unit.drawable->_light.Get();
      Guarded([&] { unit.drawable->Draw(painter, tint * (light ? light->Tint() : everywhere)); },
              [&] { return unit.drawable->Path(); });
    }
    // Must be empty for the next camera, because gathering recognises a group's first member by
    // the size of this list.
    units.clear();
  };
  draw(draw, world, Color());
  painter.AddGlow(bloom);
  draw(draw, above, Color());
}

// Groups and lights

SortingGroup::SortingGroup() : _age(Drawable::NextAge()), _members(std::make_unique<Members>()) {}
// Defined here, where Members is complete and can be deleted.
SortingGroup::~SortingGroup() = default;

void SortingGroup::Describe(Fields& fields) {
  fields("tint", _tint);
  fields("sortingLayer", _sortingLayer);
  fields("sortingOrder", _sortingOrder);
}

void SortingGroup::OnEnable() { Drawable::LookAgainBelow(Host()); }
void SortingGroup::OnDisable() { Drawable::LookAgainBelow(Host()); }

void SceneLight::Describe(Fields& fields) { fields("tint", _tint); }

void SceneLight::OnEnable() {
  if (!Host().Parent() && !_other) topLights.push_back(this);
  Drawable::LookAgainBelow(Host());
}

void SceneLight::OnDisable() {
  // Erases without checking the conditions of OnEnable, which may have changed since; if the light
  // isn't listed, nothing happens.
  std::erase(topLights, this);
  Drawable::LookAgainBelow(Host());
}

}  // namespace seaside
