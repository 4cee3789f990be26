#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <bit>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <vector>

namespace seaside {

class World;

enum class Keep { World, Local };       // what stays the same when an object changes its parent
enum class Inactive { Skip, Include };  // whether searches see inactive objects

// A thing in the world, with a name, a placement, an ordered list of children and any number of components.
// The World or a template creates it. Other code refers to it with Ref<Object>.
class Object final : public Tracked {
 public:
  // Name, tag and layer
  const std::string& Name() const { return _namesakes->first; }
  void SetName(std::string_view name);
  const std::string& Tag() const { return _tag; }
  void SetTag(std::string tag) { _tag = std::move(tag); }
  int Layer() const { return _layer; }
  void SetLayer(int layer);
  void SetLayerBelow(int layer);  // sets the layer of this object and of all descendants
  std::string Path() const;       // "yard/house/door"
  // The template from which it was created, or empty.
  const std::string& TemplateId() const { return _templateId; }
  void SetTemplateId(std::string id) { _templateId = std::move(id); }
  // The same in every run, for what a scene file saves.
  const std::string& SavedId() const { return _savedId; }
  void SetSavedId(std::string id) { _savedId = std::move(id); }

  // An object is active if its own switch and those of all ancestors are on
  bool IsActiveSelf() const { return _isActiveSelf; }
  bool IsActive() const { return _isActive; }
  void SetActive(bool active);

  // Parent and children
  Ref<Object> Parent() const;  // none at the top of a scene
  Object& Scene() const;       // the scene's own object, above all others
  void SetParent(Ref<Object> parent, Keep keep = Keep::World);
  const std::vector<Object*>& Children() const { return _children; }
  int SiblingIndex() const;
  void SetSiblingIndex(int index);             // limited to the valid range; a large number makes it the last
  bool IsBelow(const Object& ancestor) const;  // true for the ancestor itself, too

  // The placement in the parent, and in the world. Rotations are in degrees, counter-clockwise. A scale of -1
  // mirrors.
  Vec3 LocalPosition() const { return _position; }
  float LocalRotation() const { return _rotation; }
  Vec2 LocalScale() const { return _scale; }
  void SetLocalPosition(Vec3 position);
  void SetLocalRotation(float degrees);
  void SetLocalScale(Vec2 scale);
  Vec3 Position() const {
    const Affine& place = ToWorld();
    return {place.e, place.f, _worldZ};
  }
  float Rotation() const;
  Vec2 Scale() const;
  void SetPosition(Vec3 position);
  void SetPosition(Vec2 position) { SetPosition(Vec3(position, Position().z)); }
  void SetRotation(float degrees);
  const Affine& ToWorld() const {
    if (_isPlaceStale) FindPlace();
    return _toWorld;
  }
  Vec2 ToWorld(Vec2 local) const { return ToWorld().Apply(local); }
  Vec2 ToLocal(Vec2 world) const { return ToWorld().Inverse().Apply(world); }

  // Components. T may also be an interface that a component implements.
  template <class T>
  Ref<T> Add() {
    return Add<T>([](T&) {});
  }
  template <class T>
  Ref<T> Add(const std::function<void(T&)>& prepare) {  // `prepare` runs before the component wakes
    T* component = static_cast<T*>(ComponentMaker<T>::Make());
    const Ref<T> added = component;
    Attach(component);
    prepare(*component);
    Wake(component);
    return added;
  }
  Ref<Component> Add(std::string_view type);  // none (and a log line) when no class has that name
  template <class T>
  Ref<T> Get() const {
    for (Component* component : _components)
      if (T* found = As<T>(component)) return found;
    return nullptr;
  }
  template <class T>
  Ref<T> GetAbove() const {  // on it or the nearest ancestor
    for (const Object* object = this; object; object = object->_parent)
      if (Ref<T> found = object->Get<T>()) return found;
    return nullptr;
  }
  template <class T>
  Ref<T> GetBelow(Inactive inactive = Inactive::Skip) const {  // on it or below, in hierarchy order
    std::vector<Ref<T>> found;
    Collect(found, BitsOf<T>(), inactive, true);
    return found.empty() ? nullptr : found.front();
  }
  template <class T>
  std::vector<Ref<T>> AllBelow(Inactive inactive = Inactive::Skip) const {
    std::vector<Ref<T>> found;
    Collect(found, BitsOf<T>(), inactive, false);
    return found;
  }
  // Finds components of several classes in one walk: `const auto [cats, dogs] = house.AllBelow<Cat, Dog>();`
  template <class First, class Second, class... More>
  std::tuple<std::vector<Ref<First>>, std::vector<Ref<Second>>, std::vector<Ref<More>>...> AllBelow() const {
    std::tuple<std::vector<Ref<First>>, std::vector<Ref<Second>>, std::vector<Ref<More>>...> found;
    CollectEach(found, BitsOf<First>() | BitsOf<Second>() | (BitsOf<More>() | ... | 0));
    return found;
  }
  const std::vector<Component*>& Components() const { return _components; }

  // Other objects, including inactive ones
  Ref<Object> Child(std::string_view path) const;      // "body" or "body/hand"
  Ref<Object> FindBelow(std::string_view name) const;  // the first of that name, depth first

  // Destroying: at the end of the frame, or at once (the memory is kept until the running hook has ended).
  void Destroy();
  void DestroyNow();

 private:
  friend class Component;
  friend class World;

  explicit Object(std::string_view name);
  ~Object() override;
  void FindPlace() const;

  // Which component classes are a T, by class number: how many bytes their T lies behind the component. So
  // dynamic_cast, which is slow, answers once for each class.
  struct Kinds {
    static constexpr std::ptrdiff_t kUnknown = PTRDIFF_MIN, kNone = PTRDIFF_MAX;
    std::vector<std::ptrdiff_t> offsets;
    uint64_t bits = 0;  // of all classes that are a T, or may be one
    bool areBitsStale = true;
    size_t asked = 1;  // the classes of which an example has been asked

    uint64_t Bits();
  };
  template <class T>
  static Kinds& KindsOf() {
    static auto& kinds = *new Kinds;  // outlives every static that still holds objects
    return kinds;
  }
  // Searches skip what lies below an object by the bits of its classes. Hundreds of classes share 64 bits:
  // rare ones with each other, so that a search for them skips most of the world.
  static uint64_t BitOf(const Component& component) { return uint64_t{1} << component._bit; }
  static uint8_t RarestBit();

  template <class T>
  static T* As(Component* component) {
    if (component->_isEnding) return nullptr;
    if constexpr (std::is_same_v<T, Component>) {
      return component;
    } else {
      if (!component->_class) return dynamic_cast<T*>(component);
      Kinds& kinds = KindsOf<T>();
      if (component->_class >= kinds.offsets.size())
        kinds.offsets.resize(component->_class + 1, Kinds::kUnknown);
      std::ptrdiff_t& offset = kinds.offsets[component->_class];
      char* begin = reinterpret_cast<char*>(component);
      if (offset == Kinds::kUnknown) {
        T* found = dynamic_cast<T*>(component);
        offset = found ? reinterpret_cast<char*>(found) - begin : Kinds::kNone;
        kinds.areBitsStale = true;
      }
      return offset == Kinds::kNone ? nullptr : reinterpret_cast<T*>(begin + offset);
    }
  }
  template <class T>
  uint64_t BitsOf() const {
    if constexpr (std::is_same_v<T, Component>) return ~uint64_t{0};
    Kinds& kinds = KindsOf<T>();
    // A class that no search for a T has met may be one. Below so many classes, it is worth finding out.
    constexpr int kMany = 48;
    if (std::popcount(_classesBelow) > kMany)
      for (; kinds.asked < Component::_classes.size(); ++kinds.asked)
        if (Component* example = Component::_classes[kinds.asked].example) As<T>(example);
    return kinds.Bits();
  }

  // `wanted` has the bits of the classes that are looked for.
  template <class T>
  void Collect(std::vector<Ref<T>>& found, uint64_t wanted, Inactive inactive, bool firstOnly) const {
    if (!(_classesBelow & wanted) || (inactive == Inactive::Skip && !_isActive)) return;
    for (Component* component : _components) {
      T* match = BitOf(*component) & wanted ? As<T>(component) : nullptr;
      if (!match) continue;
      found.push_back(match);
      if (firstOnly) return;
    }
    for (const Object* child : _children) {
      if (!(child->_classesBelow & wanted)) continue;
      child->Collect(found, wanted, inactive, firstOnly);
      if (firstOnly && !found.empty()) return;
    }
  }

  template <class... T>
  void CollectEach(std::tuple<std::vector<Ref<T>>...>& found, uint64_t wanted) const {
    if (!(_classesBelow & wanted) || !_isActive) return;
    const auto add = [](Component* component, auto& list) {
      using Wanted = std::remove_cvref_t<decltype(*list.front())>;
      if (Wanted* match = As<Wanted>(component)) list.push_back(match);
    };
    for (Component* component : _components)
      if (BitOf(*component) & wanted)
        std::apply([&](auto&... lists) { (add(component, lists), ...); }, found);
    for (const Object* child : _children)
      if (child->_classesBelow & wanted) child->CollectEach(found, wanted);
  }

  void Attach(Component* component);
  void Wake(Component* component);
  void Insert(Object* child, size_t index);
  void AddClassesBelow(uint64_t bits);
  void Detach();
  void UpdateActive();  // call it after its own or an ancestor's switch has changed
  void MarkMoved();
  void TellMoved();
  void Bury();                               // the last step of the destruction: removes all references to it
  bool IsBefore(const Object& other) const;  // in hierarchy order, within one scene
  // Calls `visit` here and on every descendant; visits must not change the tree.
  template <class Visit>
  void Walk(Visit visit) {
    visit(*this);
    for (Object* child : _children) child->Walk(visit);
  }
  // In hierarchy order. This is a copy, because hooks can change the tree.
  std::vector<Component*> ComponentsBelow();

  // What searches read comes first, so that the processor fetches it at once.
  // The bits of all component classes on this object and below it. They stay when components go.
  uint64_t _classesBelow = 0;
  mutable bool _isPlaceStale = true;  // if set, those of all descendants are outdated, too
  bool _hearsMoves = false;           // a component of this object overrides OnMoved
  bool _isActiveSelf = true;
  bool _isActive = false;
  bool _isScene = false;
  bool _isEnding = false;
  bool _isBuried = false;
  std::vector<Object*> _children;
  std::vector<Component*> _components;

  // Objects of one name form a chain, so that a name is found without a search: the name and the newest of
  // them.
  using Namesakes = std::pair<const std::string, Object*>;
  static Object* NewestNamed(std::string_view name);
  Object* FirstBelow(const Namesakes* name) const;
  void LeaveNamesakes();
  Namesakes* _namesakes = nullptr;
  Object *_older = nullptr, *_newer = nullptr;

  std::string _tag, _templateId, _savedId;
  Object* _parent = nullptr;  // the topmost parent is the scene's own object
  int _layer = 0;
  Vec3 _position;
  float _rotation = 0;
  Vec2 _scale{1, 1};
  mutable Affine _toWorld;
  mutable float _worldZ = 0;
};

// Shows or hides a part that may be missing.
inline void SetShown(const Ref<Object>& part, bool isShown) {
  if (part) part->SetActive(isShown);
}

}  // namespace seaside
