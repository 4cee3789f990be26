/*
 * Reads the template files, merges records with those they use, and makes objects from the result.
 * The constructor sorts the records into own ones and families. Merged resolves an id with Apply,
 * which comes back to Merged for a used id, while `merging` holds the ids in progress. Find turns
 * the merged record into a blueprint and keeps it, so that Create and Reset needn't merge again.
 * Read and Build send a loose record through the same Apply but keep no blueprint for it.
 */
#include "engine/assets/Templates.h"

#include "engine/assets/Blueprint.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/time/Tasks.h"

#include <algorithm>
#include <unordered_map>

namespace seaside {

namespace {

// Apply replaces the values of these as a whole, except for "use" and "children", which it handles
// earlier. A key that is neither here nor a class name is logged as unknown.
constexpr std::string_view kPlainKeys[] = {"use",      "name",  "tag",      "layer", "active", "position",
                                           "rotation", "scale", "children", "id",    "lastId"};
// In the texts of a family: the part that matched the "*" of its name.
constexpr char kMatched = '*';
constexpr std::string_view kOwnId = "{id}";  // in the texts of a template: its id

bool IsClassName(std::string_view key) { return !key.empty() && key[0] >= 'A' && key[0] <= 'Z'; }

// A record as written, or merged with everything that it uses.
struct Source {
  Json record;
  std::string place;  // "templates/door.json"
};

// One component class: an object, or a list of them whose items merge one by one.
void MergeClass(Json& base, const Json& own) {
  // Fields that the own record doesn't name keep their value from the base.
  if (own.IsObject() && base.IsObject()) {
    for (const auto& [field, value] : own.Members()) base[field] = value;
  } else if (base.IsNull() || own.IsNull()) {
    // An explicit null in the own record wipes out what the base had.
    base = own;
  } else {
    // A single object counts as a list of one. A base of {a: 1} with an own list of {a: 2} and {a:
    // 3} becomes a list first; then its item turns into {a: 2} and {a: 3} is appended. Merging can
    // lengthen a list but not shorten it.
    if (!base.IsArray()) base = Json::Array{std::move(base)};
    const Json::Array items = own.IsArray() ? own.Items() : Json::Array{own};
    for (size_t i = 0; i < items.size(); ++i)
      if (i < base.Size())
        MergeClass(base.Items()[i], items[i]);
      else
        base.Push(items[i]);
  }
}

// Reaches texts at any depth, but leaves the keys as they are.
void FillIn(Json& value, std::string_view mark, std::string_view text) {
  if (value.IsArray())
    for (Json& item : value.Items()) FillIn(item, mark, text);
  else if (value.IsObject())
    for (auto& [key, member] : value.Members()) FillIn(member, mark, text);
  else if (value.IsText() && value.AsText().find(mark) != std::string::npos)
    value = ReplaceAll(value.AsText(), mark, text);
}

}  // namespace

struct Templates::State {
  OrderedMap<std::string, Source> own, families;
  using Sources = std::unordered_map<std::string, std::unique_ptr<Source>, detail::TextHash, std::equal_to<>>;
  // Shared, because it is also handed to Tasks as the owner of the call that clears it.
  std::shared_ptr<Sources> merged = std::make_shared<Sources>();  // for this frame only
  std::unordered_map<std::string, std::unique_ptr<Blueprint>, detail::TextHash, std::equal_to<>> blueprints;
  std::vector<std::string> merging;  // the ids being merged, to find templates that use themselves

  void LoadFile(const Files::Path& file) {
    const std::string place = "templates/" + file.lexically_relative(Files::Content() / "templates").string();
    Guarded(
        [&] {
          std::string text;
          if (!Files::Read(file, text)) throw std::runtime_error("can't be read");
          Json content = Json::Parse(text);
          // Only the file name counts, so a families.json in a subfolder holds families too. A
          // file without "templates" is one template with the name of the file: door.json gives
          // "door".
          if (file.filename() == "families.json") return Add(families, content, place);
          if (content.Has("templates")) return Add(own, content["templates"], place);
          Add(own, Json::MakeObject({{file.stem().string(), std::move(content)}}), place);
        },
        [&] { return place; });
  }

  // The first record with an id stays, and a later one is logged and dropped.
  static void Add(OrderedMap<std::string, Source>& to, const Json& records, const std::string& place) {
    for (const auto& [id, record] : records.Members()) {
      if (!record.IsObject())
        Log::Error(place + ": " + id + ": expected an object, found " + record.KindName());
      else if (const Source* other = to.Find(id))
        Log::Error(place + ": " + id + " stands in " + other->place + " already");
      else
        to[id] = {record, place};
      // Each name listed under "each" becomes a record that just uses this one: "tree" with "oak"
      // and "pine" adds "oak" and "pine", both as {"use": "tree"}.
      for (const Json& other : record["each"].Items())
        Add(to, Json::MakeObject({{other.AsText(), Json::MakeObject({{"use", std::string_view(id)}})}}),
            place);
    }
  }

  // Returns the family with the longest matching name, and the text that its "*" matched.
  const Source* FindFamily(std::string_view id, std::string_view& matched) const {
    const Source* best = nullptr;
    size_t bestLength = 0;
    for (const auto& [pattern, family] : families) {
      // For "door_*_big" the head is "door_" and the tail "_big", so "door_red_big" matches with
      // "red".
      const size_t star = std::min(pattern.find(kMatched), pattern.size());
      const std::string_view head = std::string_view(pattern).substr(0, star);
      const std::string_view tail = std::string_view(pattern).substr(std::min(star + 1, pattern.size()));
      // An id shorter than head and tail together would let them overlap: "a*a" must not match
      // "a". Among names of equal length the first one stays.
      if (pattern.size() <= bestLength || id.size() < head.size() + tail.size()) continue;
      if (!id.starts_with(head) || !id.ends_with(tail)) continue;
      best = &family;
      bestLength = pattern.size();
      matched = id.substr(head.size(), id.size() - head.size() - tail.size());
    }
    return best;
  }

  // Returns null if there is no such template.
  const Source* Merged(std::string_view id) {
    if (const auto found = merged->find(id); found != merged->end()) return found->second.get();
    std::string_view matched;
    // A record of its own goes before any family, however well the family matches.
    const Source* source = own.Find(id);
    const Source* family = source ? nullptr : FindFamily(id, matched);
    if (!source && !family) return nullptr;
    auto result = std::make_unique<Source>();
    result->place = (source ? source : family)->place + ": " + std::string(id);
    // Stands on the stack while Apply runs, so that ApplyUsed notices when the chain comes back to
    // this id.
    merging.emplace_back(id);
    Json member = family ? family->record : Json();
    FillIn(member, std::string_view(&kMatched, 1), matched);
    Apply(result->record, source ? source->record : member, result->place);
    merging.pop_back();
    // A record with "each" keeps its "{id}" for the ones that use it: "{id}.png" in "tree" stays
    // as it is there and becomes "oak.png" in "oak". Other templates get their own id here, before
    // a user copies their texts.
    if (!source || !source->record.Has("each")) FillIn(result->record, kOwnId, id);
    // The first record stored in a frame orders the clearing, so it is ordered once. Pointers from
    // Merged are therefore good for this frame at most.
    if (merged->empty() && Tasks::IsRunning())  // later the blueprints are used
      Tasks::instance().AtEndOfFrame(merged, [sources = merged.get()] { sources->clear(); });
    return merged->emplace(id, std::move(result)).first->second.get();
  }

  // Merges a record, and everything that it uses, into `base`.
  void Apply(Json& base, const Json& record, const std::string& place) {
    // What is used goes in first, so that the keys of the record itself win over it.
    if (record.Has("use")) ApplyUsed(base, record["use"], place);
    for (const auto& [key, value] : record.Members()) {
      if (key == "use" || key == "each") continue;
      if (key == "children") {
        ApplyChildren(base["children"], value, place);
      } else if (IsClassName(key)) {
        MergeClass(base[key], value);
      } else if (std::find(std::begin(kPlainKeys), std::end(kPlainKeys), key) != std::end(kPlainKeys)) {
        base[key] = value;
      } else {
        Log::Error(place + ": unknown key \"" + key + "\"");
      }
    }
  }

  void ApplyUsed(Json& base, const Json& use, const std::string& place) {
    if (!use.IsText()) return Log::Error(place + ".use: expected a text, found " + use.KindName());
    const std::string& id = use.AsText();
    // Has to come before Merged, which would otherwise call itself without end.
    if (std::find(merging.begin(), merging.end(), id) != merging.end())
      return Log::Error(place + " uses \"" + id + "\", which uses it in turn");
    const Source* used = Merged(id);
    if (!used) return Log::Error(place + " uses \"" + id + "\", which does not exist");
    // The used record is merged already and holds no "use", so it can be copied as it is. A base
    // with content, such as a child inherited from a template, is merged key by key instead.
    if (base.IsNull())
      base = used->record;
    else
      Apply(base, used->record, place);
  }

  // Merges children with the same name, and appends the others.
  void ApplyChildren(Json& base, const Json& children, const std::string& place) {
    if (!children.IsArray())
      return Log::Error(place + ".children: expected a list, found " + children.KindName());
    base.Items();  // makes it a list
    // Covers the children that were there before, each to be matched once. If the base has two
    // named "lamp" and the record three, the first two merge in order and the third is appended.
    std::vector<bool> isTaken(base.Size());
    for (const Json& child : children.Items()) {
      if (!child.IsObject()) {
        Log::Error(place + ".children: expected an object, found " + child.KindName());
        continue;
      }
      const std::string name = NameOf(child);
      size_t index = 0;
      while (index < isTaken.size() && (isTaken[index] || base[index]["name"].AsText() != name)) ++index;
      if (index < isTaken.size())
        isTaken[index] = true;
      else
        base.Push(Json()), index = base.Size() - 1;
      Json& merged = base.Items()[index];
      Apply(merged, child, place + "/" + name);
      // Stores the name even if it came from the used template or its id, because later merges
      // look for the child by it.
      merged["name"] = name;
    }
  }

  // Tries the record's own name, then that of the used template, then the used id. In a circle it
  // takes the id right away, since Merged would never return.
  std::string NameOf(const Json& record) {
    if (record["name"].IsText()) return record["name"].AsText();
    if (!record["use"].IsText()) return "object";
    const std::string& used = record["use"].AsText();
    const bool isCircle = std::find(merging.begin(), merging.end(), used) != merging.end();
    const Source* source = isCircle ? nullptr : Merged(used);
    return source ? source->record.Get("name", used.c_str()) : used;
  }

  const Blueprint* Find(std::string_view id) {
    if (const auto found = blueprints.find(id); found != blueprints.end()) return found->second.get();
    const Source* source = Merged(id);
    if (!source) return nullptr;
    auto blueprint = std::make_unique<Blueprint>(source->record, std::string(id), source->place);
    return blueprints.emplace(id, std::move(blueprint)).first->second.get();
  }
};

Templates::Templates() : _state(std::make_unique<State>()) {
  for (const Files::Path& file : Files::List(Files::Content() / "templates", ".json", /*below=*/true))
    _state->LoadFile(file);
}
Templates::~Templates() = default;

bool Templates::Has(std::string_view id) const {
  std::string_view matched;
  return _state->own.Has(id) || _state->FindFamily(id, matched);
}

std::vector<std::string> Templates::Ids() const {
  std::vector<std::string> ids;
  // A record with "each" is left out as a mere base; the names it lists are in `own` themselves.
  for (const auto& [id, source] : _state->own)
    if (!source.record.Has("each")) ids.push_back(id);
  return ids;
}

Ref<Object> Templates::Create(std::string_view id, Ref<Object> parent,
                              const std::function<void(Object&)>& prepare) {
  const Blueprint* blueprint = _state->Find(id);
  if (!blueprint) {
    Log::Error("there is no template \"" + std::string(id) + "\"");
    return nullptr;
  }
  Blueprint::Wiring wiring;
  // The order matters: the fields are connected and `prepare` has run before SetActive lets
  // components wake.
  const Ref<Object> object = blueprint->Make(parent, wiring);
  object->SetTemplateId(std::string(id));
  Blueprint::Connect(wiring);
  if (prepare) Guarded([&] { prepare(*object); }, [&] { return object->Path(); });
  // Asks again, because `prepare` may have destroyed the object; the caller then gets none.
  if (object) object->SetActive(blueprint->IsActive());
  return object;
}

// Merges anew on each call. The record has no id, so an "{id}" in its own texts stays.
Blueprint Templates::Read(const Json& record, const std::string& place) {
  Json merged;
  if (record.IsObject())
    _state->Apply(merged, record, place);
  else
    Log::Error(place + ": expected an object, found " + record.KindName());
  return Blueprint(merged, _state->NameOf(record), place);
}

Ref<Object> Templates::Build(const Json& record, Ref<Object> parent, std::string_view where) {
  // Has to live until Connect is done, because the wiring points into it. Unlike Create, this sets
  // no template id.
  const Blueprint blueprint = Read(record, std::string(where));
  Blueprint::Wiring wiring;
  const Ref<Object> object = blueprint.Make(parent, wiring);
  Blueprint::Connect(wiring);
  object->SetActive(blueprint.IsActive());
  return object;
}

void Templates::Reset(Object& object, std::string_view id) {
  if (const Blueprint* blueprint = _state->Find(id))
    blueprint->Restore(object);
  else
    Log::Error("there is no template \"" + std::string(id) + "\"");
}

}  // namespace seaside
