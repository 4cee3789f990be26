#include "engine/scene/Object.h"

#include <algorithm>
#include <numbers>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

namespace seaside {

Object::~Object() = default;

void Object::SetLayer(int layer) {
  if (layer < 0 || layer >= Layers::kMost || layer == _layer) return;
  _layer = layer;
  if (_hearsMoves)
    for (Component* component : _components)
      if (component->_hearsMoves) component->OnMoved();
}

void Object::SetLayerBelow(int layer) {
  Walk([layer](Object& object) { object.SetLayer(layer); });
}

std::string Object::Path() const { return _parent ? _parent->Path() + "/" + _name : _name; }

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
    for (Object* child : object._children)
      if (child->_isActiveSelf) self(self, *child, isActive);
  };
  spread(spread, *this, active);
  // All are woken before any is switched on, so that each finds the others ready.
  const auto each = [this](auto call) {
    Walk([&](Object& object) {
      for (size_t i = 0; i < object._components.size(); ++i) call(*object._components[i]);
    });
  };
  if (active) each([&world](Component& component) { world.Wake(component); });
  each([&world](Component& component) { world.Update(component); });
}

Ref<Object> Object::Parent() const { return _parent && !_parent->_isScene ? _parent : nullptr; }

void Object::SetParent(Ref<Object> newParent, Keep keep) {
  Object* parent = newParent ? newParent.Get() : World::instance().ActiveScene().Get();
  if (parent == _parent || _isScene) return;
  if (parent->IsBelow(*this)) return Log::Error("can't put " + Path() + " below itself");
  const Vec3 position = Position();
  const float rotation = Rotation();
  const Vec2 scale = Scale();
  Detach();
  parent->Insert(this, parent->_children.size());
  if (keep == Keep::World) {
    SetPosition(position);
    const Vec2 above = parent->Scale();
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
  if (from < to) std::rotate(from, from + 1, to + 1);
  else std::rotate(to, from, from + 1);
}

bool Object::IsBelow(const Object& ancestor) const {
  const Object* object = this;
  while (object && object != &ancestor) object = object->_parent;
  return object != nullptr;
}

void Object::Insert(Object* child, size_t index) {
  _children.insert(_children.begin() + static_cast<std::ptrdiff_t>(index), child);
  child->_parent = this;
  child->_isPlaceStale = false;  // so that the mark reaches everything below
  child->MarkMoved();
}

void Object::Detach() {
  if (!_parent) return;
  std::erase(_parent->_children, this);
  _parent = nullptr;
}

// Place

void Object::MarkMoved() {
  if (_isPlaceStale) return;
  _isPlaceStale = true;
  if (_hearsMoves)
    for (Component* component : _components)
      if (component->_hearsMoves) component->OnMoved();
  for (Object* child : _children) child->MarkMoved();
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

const Affine& Object::ToWorld() const {
  if (_isPlaceStale) {
    _toWorld = Affine::Place(_position, _rotation, _scale);
    _worldZ = _position.z;
    if (_parent) {
      _toWorld = _parent->ToWorld() * _toWorld;
      _worldZ += _parent->_worldZ;
    }
    _isPlaceStale = false;
  }
  return _toWorld;
}

Vec3 Object::Position() const {
  const Affine& place = ToWorld();
  return {place.e, place.f, _worldZ};
}

float Object::Rotation() const {
  const Affine& place = ToWorld();
  if (place.c == 0) return place.d < 0 ? 180.f : 0.f;
  return std::atan2(-place.c, place.d) * 180 / std::numbers::pi_v<float>;  // mirroring leaves the y axis alone
}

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
  SetLocalRotation(_parent->ToWorld().Determinant() < 0 ? -turn : turn);
}

// Components

void Object::Attach(Component* component) {
  component->_host = this;
  _components.push_back(component);
  _hearsMoves |= component->_hearsMoves;
}

void Object::Wake(Component* component) {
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
  for (Object* child : _children)
    if (child->_name == path.substr(0, end)) {
      if (end == path.npos) return child;
      if (Ref<Object> found = child->Child(path.substr(end + 1))) return found;
    }
  return nullptr;
}

Ref<Object> Object::FindBelow(std::string_view name) const {
  for (Object* child : _children) {
    if (child->_name == name) return child;
    if (Ref<Object> found = child->FindBelow(name)) return found;
  }
  return nullptr;
}

// The end

void Object::Destroy() { World::instance()._endingObjects.push_back(this); }

void Object::DestroyNow() {
  if (_isEnding) return;
  World& world = World::instance();
  Walk([](Object& object) {
    object._isEnding = true;
    object._isActive = false;
  });
  const auto each = [this](auto call) {
    Walk([&](Object& object) {
      for (size_t i = 0; i < object._components.size(); ++i) call(*object._components[i]);
    });
  };
  each([&world](Component& component) { world.Update(component); });
  each([&world](Component& component) { world.End(component); });
  Detach();
  Walk([&world](Object& object) {
    world._deadComponents.insert(world._deadComponents.end(), object._components.begin(), object._components.end());
    world._deadObjects.push_back(&object);
    object.EndLife();
  });
}

}  // namespace seaside
