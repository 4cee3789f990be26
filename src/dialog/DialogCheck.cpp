// Checks that everything that talk lines name exists.
#include "core/GameDataAssetConfigFile.h"
#include "dialog/NeedTags.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "tables/CharacterSpecDialog.h"
#include "tables/PeopleLookConfig.h"

namespace seaside {

namespace {

const ContentCheck talkCheck("talk", [] {
  CharacterSpecDialog::Init();
  PeopleLookConfig::Init();
  for (const CharacterSpecDialog& line : CharacterSpecDialog::Rows()) {
    const bool isFromElsewhere = line.DialogCharacter == "visitor" || line.DialogCharacter == "a_dou";
    if (!PeopleLookConfig::GetData(line.DialogCharacter) && !isFromElsewhere)
      Log::Error(Format("talk: {0}: there is no {1}", {line.ID, line.DialogCharacter}));
    for (const std::string& tag : line.NeedTags)
      if (!NeedTags::IsKnown(tag)) Log::Error(Format("talk: {0}: no condition {1}", {line.ID, tag}));
  }
  const Json more = GameDataAssetConfigFile::LoadTextAsset("more_lines");
  for (const Json& entry : more["dialog_list"].Items())
    for (const Json& tag : entry["need_tags"].Items())
      if (!NeedTags::IsKnown(tag.AsText())) Log::Error("more_lines: no condition " + tag.AsText());
});

}  // namespace

}  // namespace seaside
