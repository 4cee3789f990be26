/*
 * Reads, changes and calls parts of the running program through dotted paths such as
 * "@town/Door.position.x" or "Time.now". A Place finds where the path starts, at an object, a
 * component or a name registered by an Inspected, and follows its steps through fields, references
 * and finally the Json value of a field. Until it reaches a value, _describe offers the fields and
 * operations, and small visitors pick the wanted one. Following the steps changes a Place, so each
 * request builds its own.
 */
#include "engine/driver/Inspector.h"

#include "engine/assets/Blueprint.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Text.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"
#include "engine/ui/Ui.h"

#include <map>

namespace seaside {

namespace {

using Describer = std::function<void(Fields&)>;

std::map<std::string, Describer, std::less<>>& Named() {
  static auto* named = new std::map<std::string, Describer, std::less<>>;  // outlives the statics in it
  return *named;
}

// What every object has. A changed value is applied at once.
void DescribeObject(Object& object, Fields& fields) {
  // Gives the visitor a copy and calls the setter only if the copy has changed, so merely reading
  // an object sets nothing. Each value is read when its turn comes, so localPosition already shows
  // a position set just before.
  const auto field = [&fields](std::string_view name, auto value, auto set) {
    const auto before = value;
    fields(name, value);
    if (!(value == before)) set(value);
  };
  field("active", object.IsActive(), [&](bool value) { object.SetActive(value); });
  field("name", object.Name(), [&](const std::string& value) { object.SetName(value); });
  field("tag", object.Tag(), [&](const std::string& value) { object.SetTag(value); });
  field("layer", Layers::Name(object.Layer()), [&](const std::string& value) {
    if (Layers::Index(value) < 0) throw std::runtime_error("there is no layer \"" + value + "\"");
    object.SetLayer(Layers::Index(value));
  });
  field("position", object.Position(), [&](Vec3 value) { object.SetPosition(value); });
  field("localPosition", object.LocalPosition(), [&](Vec3 value) { object.SetLocalPosition(value); });
  field("rotation", object.Rotation(), [&](float value) { object.SetRotation(value); });
  field("scale", object.LocalScale(), [&](Vec2 value) { object.SetLocalScale(value); });
  fields.Read("path", [&] { return object.Path(); });
  fields.Read("template", [&] { return object.TemplateId(); });
  fields.Read("id", [&] { return object.SavedId(); });
  // A path can lead on through parent like through any single reference. The list of children
  // reaches Go as texts instead, which it turns back into objects one step later.
  fields.Read("parent", [&] { return object.Parent(); });
  fields.Read("children", [&] {
    std::vector<Ref<Object>> children;
    for (Object* child : object.Children()) children.emplace_back(child);
    return children;
  });
}

void DescribeComponent(Component& component, Fields& fields) {
  // The component's own fields come first, so one of them called "enabled" or "object" is found
  // before those below.
  component.Describe(fields);
  bool isEnabled = component.IsEnabled();
  fields("enabled", isEnabled);
  component.SetEnabled(isEnabled);
  fields.Read("object", [&] { return Ref<Object>(component.Host()); });
}

// Finds one field, and leaves it as it is or sets it.
struct FieldFinder : Fields {
  std::string_view wanted;
  std::function<void(Field&)> use;
  bool isFound = false;
  std::string names;
  void OnField(std::string_view name, Field& field) override {
    names += (names.empty() ? "" : ", ") + std::string(name);
    if (name != wanted || isFound) return;
    isFound = true;
    // Must happen during the visit: the field may stand for a local variable of the describer,
    // which applies the new value after this returns.
    use(field);
  }
};

struct OperationFinder : Fields {
  std::string_view wanted;
  Operation found;
  void OnField(std::string_view, Field&) override {}
  void OnOperation(std::string_view name, const Operation& operation) override {
    // A copy, because Call uses it after the description has ended.
    if (name == wanted) found = operation;
  }
};

Component* ComponentNamed(const Object& object, std::string_view type) {
  for (Component* component : object.Components())
    if (ComponentType::NameOf(*component) == type) return component;
  return nullptr;
}

// How far a path has led: to something that describes itself, and from there into the value of a field.
class Place {
 public:
  explicit Place(std::string_view path) : _path(path) {
    // In "@town/Door.position.x" the start is "@town/Door" and the steps are position and x.
    // Without a dot there are no steps.
    const size_t dot = path.find('.');
    const std::string_view start = path.substr(0, dot);
    if (start.starts_with('@'))
      StartAtObject(start.substr(1));
    else
      StartAtName(start);
    if (dot != path.npos) _steps = Split(path.substr(dot + 1), '.');
  }

  // A plain value is returned as it is, a component or a named thing as all its fields, and an
  // object as a reference: a slash and its path.
  Json Get() {
    for (const std::string_view step : _steps) Go(step);
    if (_hasValue) return _value;
    if (_component || !_object) {
      detail::FieldWriter writer;
      _describe(writer);
      return writer.result;
    }
    return "/" + _object->Path();
  }

  void Set(const Json& value) {
    if (_steps.empty()) throw std::runtime_error("\"" + _path + "\" names no field");
    // The last thing that describes itself gets the whole field anew, with the change inside.
    Place holder = *this;
    // For "@Door.parent.position.x" the walk stands on the parent after the first step, so holder
    // moves there and field becomes 1. The next step, position, yields a value, so holder stays.
    // What is left inside is x, which is replaced in the whole position before that goes back to
    // the field.
    size_t field = 0;
    for (size_t i = 0; i + 1 < _steps.size(); ++i) {
      Go(_steps[i]);
      if (_hasValue) continue;
      holder = *this;
      field = i + 1;
    }
    const std::span<const std::string_view> inside = std::span(_steps).subspan(field + 1);
    holder.UseField(_steps[field], [&](Field& found) {
      Json whole = inside.empty() ? value : found.Get();
      Json* part = &whole;
      for (const std::string_view step : inside) part = &Member(*part, step);
      *part = value;
      found.Set(whole, holder._object);
    });
  }

  void Call(const Json& argument) {
    if (_steps.empty()) throw std::runtime_error("\"" + _path + "\" names no operation");
    for (size_t i = 0; i + 1 < _steps.size(); ++i) Go(_steps[i]);
    OperationFinder finder;
    finder.wanted = _steps.back();
    if (!_hasValue) _describe(finder);
    // An object describes no operations of its own, so its components are asked in turn until one
    // has it.
    if (!_hasValue && !_component && _object)
      for (Component* component : _object->Components())
        if (!finder.found) component->Describe(finder);
    if (!finder.found) throw std::runtime_error("\"" + _path + "\" is no operation");
    finder.found(argument);
  }

  Object* GetObject() {
    for (const std::string_view step : _steps) Go(step);
    return _hasValue || _component ? nullptr : _object;
  }

 private:
  void StartAtObject(std::string_view path) {
    // The whole path is tried as an object first. Only then is its last part taken for a component
    // type: "@town/Door/Animator" means the Animator on town/Door unless an object has that path.
    if (const Ref<Object> object = World::instance().Find(path)) return Stand(*object);
    const size_t slash = path.rfind('/');
    if (slash != path.npos)
      if (const Ref<Object> object = World::instance().Find(path.substr(0, slash)))
        if (Component* component = ComponentNamed(*object, path.substr(slash + 1))) return Stand(*component);
    throw std::runtime_error("there is no object \"" + std::string(path) + "\"");
  }

  void StartAtName(std::string_view name) {
    if (const auto found = Named().find(name); found != Named().end()) {
      _describe = found->second;
      return;
    }
    // Inactive ones are used only if no active one has that type.
    for (const Inactive inactive : {Inactive::Skip, Inactive::Include})
      for (const Ref<Component>& component : World::instance().All<Component>(inactive))
        if (ComponentType::NameOf(*component) == name) return Stand(*component);
    throw std::runtime_error("nothing is called \"" + std::string(name) + "\" (objects are written @name)");
  }

  // Clears _hasValue, so the steps after a reference work on fields again. The describer keeps a
  // plain reference, so a Place must not be used after its object is gone.
  void Stand(Object& object) {
    _hasValue = false;
    _object = &object;
    _component = nullptr;
    _describe = [&object](Fields& fields) { DescribeObject(object, fields); };
  }
  void Stand(Component& component) {
    _hasValue = false;
    _object = &component.Host();
    _component = &component;
    _describe = [&component](Fields& fields) { DescribeComponent(component, fields); };
  }

  void Go(std::string_view step) {
    if (_hasValue && _value.IsText() && _value.AsText().starts_with('/')) {  // a reference in a list
      // If nothing has that path, the text stays a value and Member rejects the step.
      if (const Ref<Object> object = World::instance().Find(_value.AsText().substr(1))) Stand(*object);
    }
    if (_hasValue) {
      // The copy is made first because Member returns a part of _value, which the assignment
      // replaces.
      _value = Json(Member(_value, step));
      return;
    }
    // On an object, a component type goes before a field of the same name.
    if (_object && !_component)
      if (Component* component = ComponentNamed(*_object, step)) return Stand(*component);
    Json value;
    Tracked* target = nullptr;
    UseField(step, [&](Field& field) {
      // Only noted here. The walk moves on after the visit, because Stand replaces _describe,
      // which may still be running now.
      target = field.Target();
      if (!target) value = field.Get();
    });
    if (auto* object = dynamic_cast<Object*>(target)) return Stand(*object);
    if (auto* component = dynamic_cast<Component*>(target)) return Stand(*component);
    _value = std::move(value);
    _hasValue = true;
  }

  // A field of an object may also be one of its components', the first that has it.
  void UseField(std::string_view name, const std::function<void(Field&)>& use) {
    FieldFinder finder;
    finder.wanted = name;
    finder.use = use;
    if (_hasValue) throw std::runtime_error("\"" + _path + "\" leads through a plain value");
    _describe(finder);
    if (!finder.isFound && _object && !_component)
      for (Component* component : _object->Components())
        if (!finder.isFound) component->Describe(finder);
    if (!finder.isFound)
      throw std::runtime_error("\"" + _path + "\": there is no \"" + std::string(name) + "\" among " +
                               finder.names);
  }

  Json& Member(Json& value, std::string_view step) const {
    static Json count;
    // The size of a list or object, unless the object has a key called count itself. It is static
    // because a reference is returned, and the next count overwrites it.
    if (step == "count" && (value.IsArray() || value.IsObject()) && !value.Has(step))
      return count = value.Size();
    if (value.IsObject() && value.Has(step)) return value[step];
    if (value.IsArray()) {
      int index = 0;
      // x, y, z and w stand for the items 0 to 3; other steps have to be a number. -1 marks a step
      // that is neither, and the range test below rejects it.
      const size_t letter = step.size() == 1 ? std::string_view("xyzw").find(step[0]) : step.npos;
      if (letter != step.npos)
        index = static_cast<int>(letter);
      else if (!ParseInt(step, index))
        index = -1;
      if (index >= 0 && static_cast<size_t>(index) < value.Size())
        return value.Items()[static_cast<size_t>(index)];
    }
    throw std::runtime_error("\"" + _path + "\": there is no \"" + std::string(step) + "\" in " +
                             Inspector::Readable(value));
  }

  std::string _path;
  // Views into the text given to the constructor, not into _path, so that text has to outlive this
  // Place and its copies.
  std::vector<std::string_view> _steps;
  Object* _object = nullptr;        // whose paths a value may use
  Component* _component = nullptr;  // when it is this that is described
  Describer _describe;
  bool _hasValue = false;
  Json _value;
};

void AddTree(Object& object, int depth, std::string& text) {
  const std::string indent(static_cast<size_t>(depth) * 2, ' ');
  text += indent + object.Name() + (object.IsActiveSelf() ? "" : " (off)") + "\n";
  for (Component* component : object.Components()) {
    text += indent + "  :" + ComponentType::NameOf(*component) + (component->IsEnabled() ? "" : " (off)");
    const std::string type = ComponentType::NameOf(*component);
    const Json fields = ToJson(*component);
    // Fields equal to the defaults of their type are left out of the tree. Defaults are only asked
    // for if the type exists.
    const Json usual = ComponentType::Exists(type) ? Blueprint::DefaultsOf(type) : Json();
    for (const auto& [name, value] : fields.Members())
      if (!(usual[name] == value)) text += " " + name + "=" + Inspector::Readable(value);
    text += "\n";
  }
  for (Object* child : object.Children()) AddTree(*child, depth + 1, text);
}

}  // namespace

Json Inspector::Get(std::string_view path) { return Place(path).Get(); }
void Inspector::Set(std::string_view path, const Json& value) { Place(path).Set(value); }
void Inspector::Call(std::string_view path, const Json& argument) { Place(path).Call(argument); }

std::string Inspector::Show(std::string_view path) {
  // Get walks the path once more with a Place of its own, because this one has already followed
  // its steps.
  if (Object* object = Place(path).GetObject()) return Tree(*object);
  return Readable(Get(path));
}

// Calls itself for items and members: {"at": ["Door", null]} becomes {at: ["Door", none]}. Texts
// get quotes but no escapes, so the result is for reading and not for Json::Parse.
std::string Inspector::Readable(const Json& value) {
  if (value.IsNull()) return "none";
  if (value.IsText()) return '"' + value.AsText() + '"';
  if (!value.IsArray() && !value.IsObject()) return value.Write();
  std::string text;
  if (value.IsArray()) {
    for (const Json& item : value.Items()) text += (text.empty() ? "" : ", ") + Readable(item);
    return "[" + text + "]";
  }
  for (const auto& [name, member] : value.Members())
    text += (text.empty() ? "" : ", ") + name + ": " + Readable(member);
  return "{" + text + "}";
}

std::string Inspector::Tree(Object& object) {
  std::string text;
  AddTree(object, 0, text);
  return text;
}

Json Inspector::ValueOf(const std::string& word) {
  if (word == "none") return {};
  int64_t whole = 0;
  double real = 0;
  // Whole numbers are tried before real ones, so 3 stays whole while 3.5 becomes real. 1 is a
  // number here and not true.
  if (ParseInt(word, whole)) return whole;
  if (ParseFloat(word, real)) return real;
  if (word == "true" || word == "false") return word == "true";
  if (word.starts_with('[') || word.starts_with('{')) return Json::Parse(word);
  if (word.starts_with('@')) return Get(word);
  return word;
}

Inspected::Inspected(std::string name, Describer describe) : _name(std::move(name)) {
  // A second Inspected of the same name replaces the first description, and the destructor of
  // either removes the entry, so names have to be unique.
  Named()[_name] = std::move(describe);
}
Inspected::~Inspected() { Named().erase(_name); }

// The engine's own

namespace {

const Inspected timeFields("Time", [](Fields& fields) {
  Time& time = Time::instance();
  float scale = time.Scale();
  FIELDS(scale);
  if (scale != time.Scale()) time.SetScale(scale);
  fields.Read("now", [&] { return time.Now(); });
  fields.Read("realNow", [&] { return time.RealNow(); });
  fields.Read("frames", [&] { return time.FrameCount(); });
});
const Inspected screenFields("Screen", [](Fields& fields) {
  Screen& screen = Screen::instance();
  fields.Read("width", [&] { return screen.Width(); });
  fields.Read("height", [&] { return screen.Height(); });
  fields.Read("drawCalls", [&] { return screen.DrawCalls(); });
});
const Inspected pictureFields("Pictures", [](Fields& fields) {
  // The member itself is handed over, so a new value needs no setter.
  fields("longestWait", Pictures::instance().longestWait);
});
const Inspected uiFields("Ui", [](Fields& fields) {
  fields.Read("selected", [] { return Ui::instance().Selected(); });
  fields.Read("pointsAtWorld", [] { return Ui::instance().PointsAtWorld(); });
});
const Inspected sceneFields("Scenes", [](Fields& fields) {
  fields.Read("active", [] { return Scenes::instance().ActiveName(); });
});

}  // namespace

}  // namespace seaside
