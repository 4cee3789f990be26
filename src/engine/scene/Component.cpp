/*
 * Maps registered names to functions that make components, and C++ types back to those names for
 * logs. It also holds the table of class numbers that makers and destructors share, and passes on
 * changes of a component's switch and its destruction to the World.
 */
#include "engine/scene/Component.h"

#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <typeindex>
#include <unordered_map>

namespace seaside {

namespace {

struct KnownTypes {
  std::unordered_map<std::string, Component* (*)(), detail::TextHash, std::equal_to<>> makers;
  std::unordered_map<std::type_index, std::string> names;
};
// Components are registered by static objects in several .cpp files, whose order of construction
// isn't fixed. A local static exists as soon as the first of them needs it.
KnownTypes& Known() {
  static KnownTypes known;
  return known;
}

}  // namespace

ComponentType::ComponentType(const char* name, const std::type_info& type, Component* (*make)()) {
  // The first class keeps the name: Make goes on creating that one, while the second is only
  // logged.
  if (!Known().makers.emplace(name, make).second)
    Log::Error(std::string("two component classes are called ") + name);
  Known().names.emplace(type, name);
}

Component* ComponentType::Make(std::string_view name) {
  const auto found = Known().makers.find(name);
  return found == Known().makers.end() ? nullptr : found->second();
}

bool ComponentType::Exists(std::string_view name) { return Known().makers.contains(name); }

std::vector<std::string> ComponentType::Names() {
  std::vector<std::string> names;
  for (const auto& [name, make] : Known().makers) names.push_back(name);
  std::sort(names.begin(), names.end());
  return names;
}

std::string ComponentType::NameOf(const std::type_info& type) {
  const auto found = Known().names.find(type);
  return found == Known().names.end() ? type.name() : found->second;
}

// It starts with one entry because _class is 0 until the maker sets it, and the destructor uses it
// as an index in any case. Real classes therefore count from 1.
std::vector<Component::Class>& Component::_classes = *new std::vector<Class>(1);  // outlives all statics

size_t Component::AddClass() {
  _classes.push_back({Object::RarestBit(), nullptr});
  return _classes.size() - 1;
}

Component::~Component() {
  if (_classes[_class].example == this) _classes[_class].example = nullptr;
}

void Component::SetEnabled(bool enabled) {
  if (_isEnabled == enabled) return;
  _isEnabled = enabled;
  World::instance().Update(*this);
}

void Component::Destroy() { World::instance()._endingComponents.push_back(this); }

std::string Component::Path() const {
  return (_host ? _host->Path() : std::string("(no object)")) + ":" + ComponentType::NameOf(*this);
}

}  // namespace seaside
