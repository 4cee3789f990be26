#include "engine/audio/Sound.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/driver/ContentCheck.h"

namespace seaside {

namespace {

// Ids can get a number while the game runs. This checks them with 0.
void Check(std::string id, const Files::Path& where) {
  if (const size_t number = id.find('{'); number != id.npos) id.replace(number, id.npos, "0");
  if (id.ends_with('_')) id += '0';
  if (!id.empty() && !Sounds::instance().Has(id))
    Log::Error(where.string() + ": there is no sound \"" + id + "\"");
}

// Checks the fields that hold a sound's id, and the events of figures that play a sound.
void CheckContent(const Json& json, const Files::Path& where) {
  if (json.IsArray())
    for (const Json& item : json.Items()) CheckContent(item, where);
  if (!json.IsObject()) return;
  for (const auto& [name, value] : json.Members()) {
    const std::string_view key = name;
    const bool isId = key.ends_with("lipId") || key.ends_with("clip_id") || key == "_audioId" ||
                      (key == "with" && json.Get("call", "") == "PlayShot");
    if (isId && value.IsText()) Check(value.AsText(), where);
    CheckContent(value, where);
  }
}

// Nobody would notice a wrong id, because it plays nothing. Also reads the code, if it is there.
const ContentCheck soundsCheck("sounds", [] {
  std::string text;
  for (const char* folder : {"templates", "scenes", "figures"})
    for (const Files::Path& file : Files::List(Files::Content() / folder, ".json", /*below=*/true))
      if (Files::Read(file, text)) CheckContent(Json::Parse(text), file);
  for (const Files::Path& file :
       Files::List(Files::Content().parent_path() / "src", ".cpp", /*below=*/true)) {
    if (!Files::Read(file, text)) continue;
    for (const std::string_view call : {"->PlayShot", "PlaySound"})
      for (size_t at = text.find(call); at != text.npos; at = text.find(call, at + 1)) {
        if (!std::string_view(text).substr(at + call.size()).starts_with('(')) continue;
        const auto parts = Split(std::string_view(text).substr(at, text.find(';', at) - at), '"');
        for (size_t i = 1; i < parts.size(); i += 2) Check(std::string(parts[i]), file);
      }
  }
});

}  // namespace

}  // namespace seaside
