/*
 * Turns a JSON record and its children into objects in two steps, so that fields can refer to
 * objects that are made later. The constructor checks the record once; Make creates the objects
 * and notes in a Wiring which part of the record belongs to which component, and Connect then sets
 * the fields. Restore brings existing objects back to the record, with Mend replacing what is
 * missing and filling the same kind of list. A Wiring points into the Blueprint, which must stay
 * in place until the list is used.
 */
#include "engine/assets/Blueprint.h"

#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

namespace seaside {

const Json& Blueprint::DefaultsOf(const std::string& type) {
  struct Writable : detail::FieldWriter {
    void OnField(std::string_view name, Field& field) override {
      if (!field.IsReadOnly() && !field.IsReference()) FieldWriter::OnField(name, field);
    }
  };
  // Each class is measured once, on a throwaway object. Entries don't move when the map grows, so
  // the returned reference stays valid.
  static std::unordered_map<std::string, Json> known;
  const auto [entry, isNew] = known.try_emplace(type);
  if (isNew) {
    const Ref<Object> sample = World::instance().CreateInactive(type);
    Writable writer;
    if (const Ref<Component> component = sample->Add(type)) component->Describe(writer);
    entry->second = std::move(writer.result);
    sample->DestroyNow();
  }
  return entry->second;
}

Blueprint::Blueprint(const Json& record, const std::string& name, const std::string& place, int layer)
    : _name(name), _layer(layer) {
  const auto read = [&](std::string_view key, auto& value) {
    if (!record.Has(key)) return;
    try {
      detail::Read(value, record[key], nullptr);
    } catch (const std::exception& error) {
      Log::Error(place + "." + std::string(key) + ": " + error.what());
    }
  };
  read("name", _name);
  read("tag", _tag);
  read("id", _savedId);
  read("active", _isActive);
  read("position", _position);
  read("rotation", _rotation);
  if (record["scale"].IsNumber())
    _scale = {record["scale"].AsFloat(), record["scale"].AsFloat()};
  else
    read("scale", _scale);
  std::string layerName;
  read("layer", layerName);
  // An unknown name leaves the layer that was passed in. The children are built further down with
  // the result, so they inherit it.
  if (const int index = Layers::Index(layerName); index >= 0)
    _layer = index;
  else if (!layerName.empty())
    Log::Error(place + ": there is no layer \"" + layerName + "\"");

  // Keys that start with a capital letter are component classes; the others belong to the object
  // itself. An array adds several components of one class, and null adds none.
  for (const auto& [key, value] : record.Members()) {
    const std::string type(key);
    if (value.IsNull() || type.empty() || type[0] < 'A' || type[0] > 'Z') continue;
    if (!ComponentType::Exists(type)) {
      Log::Error(place + ": there is no component class " + type);
      continue;
    }
    for (const Json& fields : value.IsArray() ? std::span(value.Items()) : std::span(&value, 1)) {
      if (fields.IsNull()) continue;
      if (!fields.IsObject()) {
        Log::Error(place + "/" + type + ": expected an object, found " + fields.KindName());
        continue;
      }
      Part part{type, fields, true, place + "/" + type, {}};
      // Removed from the copied fields, because Make and Mend set it with SetEnabled.
      if (const Json& enabled = fields["enabled"]; enabled.IsBool()) {
        part.isEnabled = enabled.AsBool();
        part.fields.Members().Remove("enabled");
      }
      _parts.push_back(std::move(part));
    }
  }
  for (const Json& child : record["children"].Items()) {
    _children.emplace_back(child, "object", place + "/" + child.Get("name", "object"), _layer);
    _objectCount += _children.back()._objectCount;
  }
}

void Blueprint::SetPlace(Object& object) const {
  object.SetLocalPosition(_position);
  object.SetLocalRotation(_rotation);
  object.SetLocalScale(_scale);
}

Ref<Object> Blueprint::Make(Ref<Object> parent, Wiring& wiring) const {
  const Ref<Object> object = World::instance().CreateInactive(_name, parent);
  object->SetTag(_tag);
  object->SetSavedId(_savedId);
  object->SetLayer(_layer);
  SetPlace(*object);
  for (const Part& part : _parts) {
    const Ref<Component> component = object->Add(part.type);
    component->SetEnabled(part.isEnabled);
    wiring.emplace_back(component, &part);
  }
  for (const Blueprint& child : _children) {
    // Only children get their active flag here. The top object stays inactive, so that the caller
    // can run Connect before activating it.
    const Ref<Object> made = child.Make(object, wiring);
    made->SetActive(child._isActive);
  }
  return object;
}

void Blueprint::Connect(std::span<const Wire> wiring) {
  for (const auto& [component, part] : wiring)
    if (component) FromJson(*component, part->fields, &component->Host(), part->place, Unknown::Report);
}

void Blueprint::Restore(Object& object) const {
  // So that components with fields that they read at the start set themselves up again.
  object.SetActive(false);
  SetPlace(object);
  Wiring wiring;
  Mend(object, wiring);
  // DefaultsOf leaves out references, so writing the defaults wouldn't clear one that the record
  // doesn't set.
  struct Unbind : Fields {
    void OnField(std::string_view, Field& field) override {
      if (field.IsReference()) field.Set(Json(), nullptr);
    }
  } unbind;
  for (const auto& [component, part] : wiring) {
    component->Describe(unbind);
    if (part->whole.IsNull()) {
      part->whole = DefaultsOf(part->type);
      // The record's values go over the defaults: a SkinnedMesh record that sets only "unlit" also
      // gets its softness of 0.09 back.
      for (const auto& [name, value] : part->fields.Members()) part->whole[name] = value;
    }
    FromJson(*component, part->whole, &component->Host(), part->place);
  }
  // This is a second loop so that each OnReset finds the fields of all these components already
  // restored.
  for (const auto& [component, part] : wiring)
    if (component && component->IsWoken())
      Guarded([&] { component->OnReset(); }, [&] { return component->Path(); });
  object.SetActive(_isActive);
}

void Blueprint::Mend(Object& object, Wiring& wiring) const {
  object.SetTag(_tag);
  object.SetLayer(_layer);

  std::vector<const Component*> used;
  for (const Part& part : _parts) {
    Ref<Component> match;
    // Components of one class are matched in order and each only once, so two parts of a class
    // take the first two. A missing one is added.
    for (Component* component : object.Components())
      if (!match && ComponentType::NameOf(*component) == part.type &&
          std::find(used.begin(), used.end(), component) == used.end())
        match = component;
    if (!match) match = object.Add(part.type);
    match->SetEnabled(part.isEnabled);
    used.push_back(match.Get());
    wiring.emplace_back(match, &part);
  }
  // Objects that were added later stay, behind the template's children.
  int index = 0;
  for (const Blueprint& child : _children) {
    const std::vector<Object*>& all = object.Children();
    // Children before index are already in place, so equal names aren't matched twice. With A, B
    // in the template, the children X, B, A become A, X, B and then A, B, X.
    const auto match =
        std::find_if(all.begin() + index, all.end(), [&](Object* o) { return o->Name() == child._name; });
    if (match == all.end()) {
      child.Make(object, wiring)->SetSiblingIndex(index);
    } else {
      Object& same = **match;
      same.SetSiblingIndex(index);
      child.SetPlace(same);
      child.Mend(same, wiring);
    }
    object.Children()[static_cast<size_t>(index)]->SetActive(child._isActive);
    ++index;
  }
}

}  // namespace seaside
