/*
 * Looks up a card's table row and colours by its ID and lists its described fields.
 */
#include "minigames/Card.h"

#include "core/TotalGameManager.h"
#include "engine/scene/Fields.h"
#include "tables/CardConfig.h"

namespace seaside {

const CardConfig& Card::Config() const {
  const CardConfig* config = CardConfig::GetData(_cardId);
  if (!config) throw std::runtime_error("there is no card \"" + _cardId + "\"");
  return *config;
}

const CardColors& Card::Colors() const {
  return TotalGameManager::instance->GamedataAssetConfigFile().CardColorsList.at(Config().CardColType);
}

// _cardConsume and _owningPlayerUUID are not among these fields.
void Card::Describe(Fields& fields) { FIELDS(_cardId, _starLevel, _inUse, _hasBeenUnlocked); }

}  // namespace seaside
