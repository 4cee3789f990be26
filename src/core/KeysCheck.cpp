#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "engine/driver/SourceCode.h"
#include "tables/ItemConfig.h"

#include <map>
#include <set>

namespace seaside {

namespace {

using Names = std::set<std::string, std::less<>>;

void ReadNames(const Json& value, Names& keys, Names& texts) {
  if (value.IsText()) texts.insert(value.AsText());
  if (value.IsArray())
    for (const Json& item : value.Items()) ReadNames(item, keys, texts);
  if (!value.IsObject()) return;
  for (const auto& [key, member] : value.Members()) {
    keys.emplace(std::string_view(key));
    ReadNames(member, keys, texts);
  }
}

// Nobody reads a mistyped key. A key is a word of the code, an item, or the name of a list that texts name,
// too.
const ContentCheck keysCheck("keys", [] {
  std::map<std::string, Names> keysOf;
  Names texts;
  const auto read = [&](const Files::Path& file) {
    std::string text;
    Files::Read(file, text);
    const std::string name = file.lexically_relative(Files::Content()).string();
    ReadNames(Json::Parse(text), keysOf[name], texts);
  };
  for (const Files::Path& file : Files::List(Files::Content() / "texts", ".json", /*below=*/true)) read(file);
  read(Files::Content() / "settings/input.json");
  for (const auto& [file, keys] : keysOf)
    for (const std::string& key : keys)
      if (!SourceCode::Names(key) && !texts.contains(key) && !ItemConfig::GetData(key))
        Log::Error(file + ": nothing reads \"" + key + "\"");
});

}  // namespace

}  // namespace seaside
