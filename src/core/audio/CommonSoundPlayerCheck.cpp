/*
 * Registers a content check that walks the JSON files of templates, scenes and figures and logs
 * each sound id that Sounds doesn't know. The ids in PlaySound calls in the source code are
 * checked against the same list.
 */
#include "engine/audio/Sound.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "engine/driver/SourceCode.h"

namespace seaside {

namespace {

void Check(const std::string& id, const Files::Path& where) {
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
    // "with" is a general argument, so it counts as a sound id only if the same object's "call" is
    // PlayShot.
    const bool isId = key.ends_with("lipId") || key.ends_with("clip_id") || key == "_audioId" ||
                      (key == "with" && json.Get("call", "") == "PlayShot");
    if (isId && value.IsText()) Check(value.AsText(), where);
    // A piece names its successor in "_next", which must be a key of the same dictionary. An empty
    // one passes.
    if (key == "_audio_clip_dict")
      for (const auto& piece : value.Members())
        if (const std::string next = piece.value.Get("_next", ""); !next.empty() && !value.Has(next))
          Log::Error(where.string() + ": there is no piece \"" + next + "\"");
    // Goes down into nested values; plain texts and numbers return at once.
    CheckContent(value, where);
  }
}

// Nobody would notice a wrong id, because it plays nothing.
const ContentCheck soundsCheck("sounds", [] {
  std::string text;
  for (const char* folder : {"templates", "scenes", "figures"})
    for (const Files::Path& file : Files::List(Files::Content() / folder, ".json", /*below=*/true))
      if (Files::Read(file, text)) CheckContent(Json::Parse(text), file);
  SourceCode::CheckCalls("PlaySound", [](std::string_view id) { return Sounds::instance().Has(id); });
});

}  // namespace

}  // namespace seaside
