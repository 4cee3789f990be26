/*
 * Keeps picture records by id and turns one, on request, into a record whose references are
 * resolved. Add sets ids with a star aside as family rules, and Look is the shared way from an id
 * to its entry. Find works in two passes: Merged joins a record with those it builds on while
 * colours are still names, then Fill swaps names for values and shown pictures for groups of
 * layers. That order lets a record recolour the layers it inherits. Faults below Find travel as
 * exceptions, which it logs.
 */
#include "engine/draw/PictureCatalogue.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace seaside {

namespace {

constexpr int kDeepest = 16;  // more steps than this from picture to picture mean a circle

// Puts `part` for every "*" in the texts of the value.
void FillStar(Json& value, std::string_view part) {
  if (value.IsText()) {
    if (value.AsText().find('*') != std::string::npos) value = ReplaceAll(value.AsText(), "*", part);
  } else if (value.IsArray()) {
    for (Json& item : value.Items()) FillStar(item, part);
  } else if (value.IsObject()) {
    for (auto& [key, member] : value.Members()) FillStar(member, part);
  }
}

// The members of `over` replace those of `record`; colours are joined one by one, and what it adds goes on
// top.
void Merge(Json& record, const Json& over) {
  // While `record` still has "use", the layers it builds on aren't in it yet. Additions then wait
  // under "add", until the last Merge in Merged puts them on top of the inherited layers.
  for (const auto& [key, member] : over.Members()) {
    if (key == "colors" && record.Has(key))
      for (const auto& [name, color] : member.Members()) record[key][name] = color;
    else if (key == "add")
      for (const Json& layer : member.Items())
        record[record.Has("use") ? "add" : "layers"].Items().push_back(layer);
    else
      record[key] = member;
  }
}

}  // namespace

void PictureCatalogue::Load() {
  const auto read = [](const Files::Path& file) -> Json {
    std::string text;
    if (!Files::Read(file, text)) {
      Log::Error("can't read " + file.string());
      return {};
    }
    try {
      Json json = Json::Parse(text);
      // The result is dropped. The call stands inside the try so that whatever it throws is logged
      // like a parse error.
      json.Members();
      return json;
    } catch (const std::exception& error) {
      Log::Error(file.filename().string() + ": " + error.what());
      return {};
    }
  };
  SetPalette(read(Files::Content() / "settings" / "palette.json"));
  for (const Files::Path& file : Files::List(Files::Content() / "sprites", ".json", /*below=*/true))
    Add(read(file), file.filename().string());
}

void PictureCatalogue::Add(const Json& records, std::string_view file) {
  for (const auto& [id, record] : records.Members()) {
    const std::string where = std::string(file) + ": " + id + ": ";
    if (!record.IsObject()) {
      Log::Error(where + "expected an object, found " + record.KindName());
    } else if (const Entry* other = _entries.Find(id)) {
      Log::Error(where + "is already in " + other->file);
    } else {
      _entries[id] = {record, std::string(file)};
      if (std::string_view(id).find('*') != std::string::npos) _families.emplace_back(id);
    }
  }
  // Look takes the first family that fits, so the longest and most specific must come first. Among
  // equal lengths the one added earlier stays ahead.
  std::stable_sort(_families.begin(), _families.end(),
                   [](const std::string& a, const std::string& b) { return a.size() > b.size(); });
}

PictureCatalogue::Match PictureCatalogue::Look(std::string_view id) const {
  if (id.find('*') != id.npos) return {};
  if (const Entry* entry = _entries.Find(id)) return {entry, {}};
  for (const std::string_view family : _families) {
    const size_t star = family.find('*'), tail = family.size() - star - 1;
    // The length test makes the star stand for at least one character and keeps start and end from
    // overlapping. "rock_*_big" has 10 characters, so "rock_red_big" with 12 fits and leaves "red"
    // as the rest.
    if (id.size() < family.size() || !id.starts_with(family.substr(0, star)) ||
        !id.ends_with(family.substr(star + 1)))
      continue;
    const std::string_view rest = id.substr(star, id.size() - star - tail);
    const Entry* entry = _entries.Find(family);
    // A family with "each" takes just the names listed there; for others the search goes on to
    // shorter families.
    if (!entry->record.Has("each") || entry->record["each"].Has(rest)) return {entry, rest};
  }
  return {};
}

bool PictureCatalogue::Has(std::string_view id) const { return Look(id).entry; }

const std::string& PictureCatalogue::FileOf(std::string_view id) const {
  static const std::string kNone;
  const Match match = Look(id);
  return match.entry ? match.entry->file : kNone;
}

std::vector<std::string> PictureCatalogue::Ids() const {
  std::vector<std::string> ids;
  for (const auto& [id, entry] : _entries) {
    if (id.find('*') == std::string::npos) {
      ids.push_back(id);
    } else if (entry.record["each"].IsObject()) {
      // A family without "each" has no list of names, so it adds nothing here. Names with a record
      // of their own are skipped, as that record is listed itself.
      for (const auto& [name, value] : entry.record["each"].Members())
        if (std::string one = ReplaceAll(id, "*", name); !_entries.Has(one)) ids.push_back(std::move(one));
    }
  }
  return ids;
}

Json PictureCatalogue::Find(std::string_view id) const {
  const Match match = Look(id);
  if (!match.entry) return {};
  try {
    Json record = Merged(id, 0);
    const Json colors = record["colors"];
    // The copy above serves for looking names up; the member goes, so that Fill doesn't work on
    // the colours too.
    record.Members().Remove("colors");
    Fill(record, colors, 0);
    return record;
  } catch (const std::exception& error) {
    Log::Error(match.entry->file + ": " + std::string(id) + ": " + error.what());
    return {};
  }
}

// The record with those below it that it uses, colours still by name.
Json PictureCatalogue::Merged(std::string_view id, int depth) const {
  const Match match = Look(id);
  if (!match.entry) throw std::runtime_error("there is no picture \"" + std::string(id) + "\"");
  if (depth == kDeepest) throw std::runtime_error("\"" + std::string(id) + "\" leads back to itself");
  Json record = match.entry->record;
  if (!match.rest.empty()) {
    // With "each" {"oak": "brown"} the star becomes "brown". If the member is an object, it is
    // merged first, so that its own stars are filled as well, and the star becomes "oak".
    const Json each = record["each"][match.rest];
    record.Members().Remove("each");
    if (each.IsObject()) Merge(record, each);
    FillStar(record, each.IsText() ? std::string_view(each.AsText()) : match.rest);
  }
  Json whole = Json::MakeObject();
  if (record.Has("use")) whole = Merged(record["use"].AsText(), depth + 1);
  if (record.Has("colorsOf"))
    Merge(whole, Json::MakeObject({{"colors", Merged(record["colorsOf"].AsText(), depth + 1)["colors"]}}));
  // If "use" were copied into `whole`, Merge could put additions under "add" instead of on the
  // inherited layers.
  record.Members().Remove("use");
  record.Members().Remove("colorsOf");
  Merge(whole, record);
  return whole;
}

// Colours by name become values; layers that show another picture become groups of its layers.
void PictureCatalogue::Fill(Json& value, const Json& colors, int depth) const {
  if (value.IsText()) {
    if (value.AsText().starts_with('$')) value = ValueOf(value.AsText(), colors, 0);
  } else if (value.IsArray()) {
    for (size_t i = 0; i < value.Size(); ++i) {
      Json& item = value.Items()[i];
      if (!item.IsObject()) {
        Fill(item, colors, depth);
        continue;
      }
      try {
        Fill(item, colors, depth);
      } catch (const std::exception& error) {
        throw std::runtime_error("layer " + std::to_string(i + 1) + ": " + error.what());
      }
    }
  } else if (value.IsObject()) {
    // Members come first, so names in this layer's own "colors" are resolved with the surrounding
    // colours before they override those of the shown picture.
    for (auto& [key, member] : value.Members()) Fill(member, colors, depth);
    if (!value.Has("picture")) return;
    Json other = Merged(value["picture"].AsText(), depth);
    Json own = other["colors"].IsNull() ? Json::MakeObject() : other["colors"];
    for (const auto& [name, color] : std::as_const(value)["colors"].Members()) own[name] = color;
    Json& layers = other["layers"];
    // The depth grows with each picture inside a picture, so one that shows itself ends in the
    // exception from Merged.
    Fill(layers, own, depth + 1);
    value.Members().Remove("picture");
    value.Members().Remove("colors");
    value["group"] = std::move(layers);
    value["size"] = std::as_const(other)["size"];
  }
}

// "$main", or "$main -2 50%" with changes that the composer applies.
Json PictureCatalogue::ValueOf(const std::string& text, const Json& colors, int depth) const {
  const size_t end = std::min(text.find(' '), text.size());
  const std::string_view name = std::string_view(text).substr(1, end - 1);
  const Json& value = (colors.Has(name) ? colors : _palette)[name];
  if (value.IsNull()) throw std::runtime_error("there is no colour \"" + text.substr(0, end) + "\"");
  if (depth == kDeepest) throw std::runtime_error("the colour \"" + text + "\" leads back to itself");
  if (!value.IsText()) return value;
  // Changes pile up from the inside out: if "main" is "$sea 50%" and "sea" is "#204060", then
  // "$main -2" becomes "$sea 50% -2" and then "#204060 50% -2".
  const std::string whole = value.AsText() + text.substr(end);
  if (!whole.starts_with('$')) return whole;
  // A record's "sea": "$sea -1" starts from the palette's.
  const bool isOwn = std::string_view(whole).substr(1, whole.find(' ') - 1) == name;
  // With the record's colours still in use, such a name would find itself again until the depth
  // limit throws.
  return ValueOf(whole, isOwn ? Json() : colors, depth + 1);
}

}  // namespace seaside
