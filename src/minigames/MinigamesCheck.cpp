// What --check-content knows about cards and scores.
#include "engine/audio/Sound.h"
#include "engine/base/Log.h"
#include "engine/draw/Picture.h"
#include "engine/driver/ContentCheck.h"
#include "minigames/CardBuffFuncGroup.h"
#include "minigames/CardFuncGroup.h"
#include "tables/CardBuffConfig.h"
#include "tables/CardConfig.h"
#include "tables/ItemConfig.h"

namespace seaside {

namespace {

// Goes through the ids in the tables and looks up each one's function and picture. The tests are
// independent, so a card that lacks both gives two warnings.
const ContentCheck cards("cards", [] {
  for (const std::string& id : CardConfig::GetKeys()) {
    if (!CardFuncGroup::Has(id)) Log::Warning("the card \"" + id + "\" does nothing");
    if (!Pictures::instance().Has("card_art_" + id)) Log::Warning("the card \"" + id + "\" has no picture");
  }
  for (const std::string& id : CardBuffConfig::GetKeys())
    if (!CardBuffFuncGroup::Has(id)) Log::Warning("the card buff \"" + id + "\" does nothing");
});

// Sheet music is recognised by the "乐谱]" in its name. The sound is looked up by the item's id
// because GuitarPlayManager loads it by that same id.
const ContentCheck scores("scores", [] {
  for (const std::string& id : ItemConfig::GetKeys())
    if (ItemConfig::GetData(id)->textName.find("乐谱]") != std::string::npos && !Sounds::instance().Has(id))
      Log::Warning("the score \"" + id + "\" has no music");
});

}  // namespace

}  // namespace seaside
