/*
 * Keeps the tree of objects with their names, activity, placement and components. A changed switch
 * spreads down the tree at once and is passed to World, which runs the hooks, whereas a changed
 * placement only marks the subtree as stale until someone asks for the place. Two shared tables
 * serve all objects: one leads from a name to the chain of objects that bear it, the other counts
 * components per class bit. Destruction runs the hooks first, then hands the objects to World,
 * which deletes them in EndFrame.
 */
#include "engine/scene/Object.h"

#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Text.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <numbers>
#include <unordered_map>

namespace seaside {

namespace {
using NameTable = std::unordered_map<std::string, Object*, detail::TextHash, std::equal_to<>>;
NameTable& Names() {
  static auto* names = new NameTable;  // outlives every static that still holds objects
  return *names;
}

uint32_t componentsOf[64] = {};  // how many were made of the classes of each bit
}  // namespace

Object::Object(std::string_view name) { SetName(name); }

uint8_t Object::RarestBit() {
  return static_cast<uint8_t>(std::ranges::min_element(componentsOf) - std::begin(componentsOf));
}

Object::~Object() { LeaveNamesakes(); }

void Object::SetName(std::string_view name) {
  if (_namesakes && name == Name()) return;
  // The new entry is found before the old one is left, because `name` may be a view into the old
  // name, which LeaveNamesakes can erase.
  auto entry = Names().find(name);
  if (entry == Names().end()) entry = Names().emplace(name, nullptr).first;
  if (_namesakes) LeaveNamesakes();
  _namesakes = &*entry;
  _older = entry->second;
  if (_older) _older->_newer = this;
  entry->second = this;
}

void Object::LeaveNamesakes() {
  if (_older) _older->_newer = _newer;
  if (_newer)
    _newer->_older = _older;
  else
    _namesakes->second = _older;
  // The last object of a name takes the entry with it, so Name() must not be called again before
  // SetName has set a new one.
  if (!_namesakes->second) Names().erase(Names().find(_namesakes->first));
  _namesakes = nullptr;
  _older = _newer = nullptr;
}

Object* Object::NewestNamed(std::string_view name) {
  const auto entry = Names().find(name);
  return entry == Names().end() ? nullptr : entry->second;
}

void Object::SetLayer(int layer) {
  if (layer < 0 || layer >= Layers::kMost || layer == _layer) return;
  _layer = layer;
  // The layer isn't part of the placement, but components hear of its change through OnMoved, too.
  TellMoved();
}

void Object::SetLayerBelow(int layer) {
  Walk([layer](Object& object) { object.SetLayer(layer); });
}

std::string Object::Path() const { return _parent ? _parent->Path() + "/" + Name() : Name(); }

void Object::SetActive(bool active) {
  _isActiveSelf = active;
  UpdateActive();
}

void Object::UpdateActive() {
  const bool active = _isActiveSelf && !_isEnding && (_isScene || (_parent && _parent->_isActive));
  if (active == _isActive) return;
  World& world = World::instance();
  const auto spread = [](auto& self, Object& object, bool isActive) -> void {
    object._isActive = isActive;
    // A child whose own switch is off was inactive before and stays so, with everything below it.
    for (Object* child : object._children)
      if (child->_isActiveSelf) self(self, *child, isActive);
  };
  spread(spread, *this, active);
  // Wakes all components before it enables the first one, so that they can use each other.
  const std::vector<Component*> components = ComponentsBelow();
  // The list also holds components of parts that stay inactive; World passes over them, because it
  // checks each host itself.
  if (active)
    for (Component* component : components) world.Wake(*component);
  for (Component* component : components) world.Update(*component);
}

std::vector<Component*> Object::ComponentsBelow() {
  std::vector<Component*> all;
  Walk([&all](Object& object) {
    all.insert(all.end(), object._components.begin(), object._components.end());
  });
  return all;
}

Ref<Object> Object::Parent() const { return _parent && !_parent->_isScene ? _parent : nullptr; }

Object& Object::Scene() const {
  const Object* top = this;
  while (top->_parent) top = top->_parent;
  return const_cast<Object&>(*top);
}

void Object::SetParent(Ref<Object> newParent, Keep keep) {
  Object* parent = newParent ? newParent.Get() : World::instance().ActiveScene().Get();
  if (parent == _parent || _isScene || _isEnding) return;
  if (parent->IsBelow(*this)) return Log::Error("can't put " + Path() + " below itself");
  // Read before Detach, because these values depend on the old parent.
  const Vec3 position = Position();
  const float rotation = Rotation();
  const Vec2 scale = Scale();
  Detach();
  parent->Insert(this, parent->_children.size());
  if (keep == Keep::World) {
    SetPosition(position);
    const Vec2 above = parent->Scale();
    // A world scale of 2 below a parent of scale 4 becomes a local 0.5. Where the parent's scale
    // is 0, there is nothing to divide by, and 1 is used.
    SetLocalScale({above.x == 0 ? 1 : scale.x / above.x, above.y == 0 ? 1 : scale.y / above.y});
    SetRotation(rotation);
  }
  UpdateActive();
}

int Object::SiblingIndex() const {
  if (!_parent) return 0;
  const auto& siblings = _parent->_children;
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  if (!_parent) return;
  auto& siblings = _parent->_children;
  const auto from = siblings.begin() + SiblingIndex();
  const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  // Shifts only the objects between the two places: in a, b, c, d, moving a to 2 gives b, c, a, d,
  // and moving d to 1 gives a, d, b, c.
  if (from < to)
    std::rotate(from, from + 1, to + 1);
  else
    std::rotate(to, from, from + 1);
}

bool Object::IsBelow(const Object& ancestor) const {
  const Object* object = this;
  while (object && object != &ancestor) object = object->_parent;
  return object != nullptr;
}

// Lifts the deeper object to the depth of the other, then both together until they share a parent,
// whose list of children decides. An object comes before all that lies below it. Objects of
// different scenes share no parent, so neither is before the other.
bool Object::IsBefore(const Object& other) const {
  const auto depth = [](const Object* object) {
    int count = 0;
    while ((object = object->_parent)) ++count;
    return count;
  };
  const int mine = depth(this), others = depth(&other);
  const Object *a = this, *b = &other;
  for (int i = mine; i > others; --i) a = a->_parent;
  for (int i = others; i > mine; --i) b = b->_parent;
  if (a == b) return mine < others;  // one is above the other
  while (a->_parent != b->_parent) a = a->_parent, b = b->_parent;
  if (!a->_parent) return false;
  for (const Object* sibling : a->_parent->_children)
    if (sibling == a || sibling == b) return sibling == a;
  return false;
}

void Object::Insert(Object* child, size_t index) {
  _children.insert(_children.begin() + static_cast<std::ptrdiff_t>(index), child);
  child->_parent = this;
  child->_isPlaceStale = false;  // else MarkMoved would skip everything below
  child->MarkMoved();
  AddClassesBelow(child->_classesBelow);
}

// Can stop at the first object that has all the bits, because each ancestor has at least the bits
// of what lies below it. Insert keeps this true by passing on the bits of the child's whole
// subtree.
void Object::AddClassesBelow(uint64_t bits) {
  for (Object* object = this; object && (bits & ~object->_classesBelow); object = object->_parent)
    object->_classesBelow |= bits;
}

// Classes not yet tested count as possible matches, so that a search doesn't skip a part of the
// tree where one of them could be a T. The mask is computed again after a test or when new classes
// have appeared.
uint64_t Object::Kinds::Bits() {
  if (areBitsStale || offsets.size() < Component::_classes.size()) {
    offsets.resize(Component::_classes.size(), kUnknown);
    bits = 0;
    for (size_t i = 1; i < offsets.size(); ++i)
      if (offsets[i] != kNone) bits |= uint64_t{1} << Component::_classes[i].bit;
    areBitsStale = false;
  }
  return bits;
}

void Object::Detach() {
  if (!_parent) return;
  auto& siblings = _parent->_children;
  if (const auto place = std::find(siblings.begin(), siblings.end(), this); place != siblings.end())
    siblings.erase(place);
  _parent = nullptr;
}

// Place

void Object::MarkMoved() {
  // Several moves in a row walk the subtree only once, until someone reads the place and so clears
  // the mark.
  if (_isPlaceStale) return;
  _isPlaceStale = true;
  TellMoved();
  for (Object* child : _children) child->MarkMoved();
}

void Object::TellMoved() {
  if (!_hearsMoves) return;
  for (Component* component : _components)
    if (component->_hearsMoves) component->OnMoved();
}

void Object::SetLocalPosition(Vec3 position) {
  if (position == _position) return;
  _position = position;
  MarkMoved();
}
void Object::SetLocalRotation(float degrees) {
  if (degrees == _rotation) return;
  _rotation = degrees;
  MarkMoved();
}
void Object::SetLocalScale(Vec2 scale) {
  if (scale == _scale) return;
  _scale = scale;
  MarkMoved();
}

void Object::FindPlace() const {
  _toWorld = Affine::Place(_position, _rotation, _scale);
  _worldZ = _position.z;
  if (_parent) {
    // ToWorld also brings the parent's _worldZ up to date, which the next line reads.
    _toWorld = _parent->ToWorld() * _toWorld;
    _worldZ += _parent->_worldZ;
  }
  _isPlaceStale = false;
}

float Object::Rotation() const {
  const Affine& place = ToWorld();
  // Here -c can be -0, for which atan2 would give -180 instead of 180.
  if (place.c == 0) return place.d < 0 ? 180.f : 0.f;
  // From the y axis, which mirroring doesn't change.
  return std::atan2(-place.c, place.d) * 180 / std::numbers::pi_v<float>;
}

// Mirroring is reported as a negative x: an unrotated object without a parent and with a local
// scale of (1, -1) reads as (-1, 1) with a rotation of 180.
Vec2 Object::Scale() const {
  const Affine& place = ToWorld();
  const float x = Length(Vec2{place.a, place.b});
  return {place.Determinant() < 0 ? -x : x, Length(Vec2{place.c, place.d})};
}

void Object::SetPosition(Vec3 position) {
  if (!_parent) return SetLocalPosition(position);
  const Vec2 local = _parent->ToLocal(position);
  SetLocalPosition({local.x, local.y, position.z - _parent->_worldZ});
}

void Object::SetRotation(float degrees) {
  if (!_parent) return SetLocalRotation(degrees);
  const float turn = degrees - _parent->Rotation();
  // Below a mirrored parent, turns run the other way: for 30 degrees in the world, with the parent
  // at 0, the local rotation is -30.
  SetLocalRotation(_parent->ToWorld().Determinant() < 0 ? -turn : turn);
}

// Components

void Object::Attach(Component* component) {
  component->_host = this;
  _components.push_back(component);
  _hearsMoves |= component->_hearsMoves;
  Component::Class& known = Component::_classes[component->_class];
  if (!known.example) known.example = component;
  ++componentsOf[component->_bit];
  AddClassesBelow(BitOf(*component));
}

void Object::Wake(Component* component) {
  // On an inactive object, the component waits until UpdateActive wakes it.
  if (!_isActive) return;
  World::instance().Wake(*component);
  World::instance().Update(*component);
}

Ref<Component> Object::Add(std::string_view type) {
  Component* component = ComponentType::Make(type);
  if (!component) {
    Log::Error(Path() + ": there is no component class " + std::string(type));
    return nullptr;
  }
  const Ref<Component> added = component;
  Attach(component);
  Wake(component);
  return added;
}

// Other objects

Ref<Object> Object::Child(std::string_view path) const {
  const size_t end = path.find('/');
  // Goes on after a dead end: of two children named "body", the second is tried if the first has
  // no "hand".
  for (Object* child : _children)
    if (child->Name() == path.substr(0, end)) {
      if (end == path.npos) return child;
      if (Ref<Object> found = child->Child(path.substr(end + 1))) return found;
    }
  return nullptr;
}

Ref<Object> Object::FindBelow(std::string_view name) const {
  const auto entry = Names().find(name);
  // The walk compares the address of the name's entry instead of its text, and a name that no
  // object bears needs no walk at all.
  return entry == Names().end() ? nullptr : FirstBelow(&*entry);
}

Object* Object::FirstBelow(const Namesakes* name) const {
  for (Object* child : _children) {
    if (child->_namesakes == name) return child;
    if (Object* found = child->FirstBelow(name)) return found;
  }
  return nullptr;
}

// The end

void Object::Destroy() { World::instance()._endingObjects.push_back(this); }

// All components are disabled before the first OnDestroy, and the object is still attached to its
// parent during these hooks. A repeated call does nothing, which also covers a hook that destroys
// its own object again.
void Object::DestroyNow() {
  if (_isEnding) return;
  World& world = World::instance();
  Walk([](Object& object) {
    object._isEnding = true;
    object._isActive = false;
  });
  const std::vector<Component*> components = ComponentsBelow();
  for (Component* component : components) world.Update(*component);
  for (Component* component : components) world.End(*component);
  Detach();
  // Also ends the objects that the hooks have added below this one. From here on, no more can be added.
  Walk([](Object& object) {
    object._isEnding = true;
    object._isActive = false;
    object.EndLife();
  });
  Bury();
}

void Object::Bury() {
  if (_isBuried) return;  // a hook has also destroyed an ancestor
  _isBuried = true;
  World& world = World::instance();
  for (size_t i = 0; i < _children.size(); ++i) _children[i]->Bury();
  // Loops by index, because hooks that End calls may add components to this vector.
  for (size_t i = 0; i < _components.size(); ++i) {
    world.End(*_components[i]);
    world._deadComponents.push_back(_components[i]);
  }
  world._deadObjects.push_back(this);
}

}  // namespace seaside
