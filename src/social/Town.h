#pragma once
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MessageDispatcher.h"
#include "core/time/ClockManager.h"
#include "dialog/FateManager.h"
#include "engine/base/Random.h"
#include "social/SocialManager.h"

// Short functions for what social code needs often. Only for .cpp files, and while a game runs.
namespace seaside::town {

inline SocialManager& Social() { return InGameManager::instance->SocialMgr(); }
inline FeatureDialogManager& Pages() { return InGameManager::instance->FeatureDialogMgr(); }
inline ClothingTagManager& Clothes() { return InGameManager::instance->TClothTagManager(); }

// Changes the friendship between this person and the player.
inline void AddFriendly(const PlayerState& person, int change) {
  Social().AddFriendly(person.PlayerNameId(), Player()->PlayerNameId(), change);
}

// Returns true only once in a game: it sets the story mark.
inline bool IsFirstTime(const std::string& mark) {
  if (Story().HasMark(mark)) return false;
  Story().AddMark(mark);
  return true;
}

}  // namespace seaside::town
