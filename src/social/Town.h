#pragma once
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MessageDispatcher.h"
#include "core/time/ClockManager.h"
#include "dialog/FateManager.h"
#include "engine/base/Random.h"
#include "social/SocialManager.h"

// Short ways to what all of social life turns to. For .cpp files, while a game runs.
namespace seaside::town {

inline SocialManager& Social() { return InGameManager::instance->SocialMgr(); }
inline FeatureDialogManager& Pages() { return InGameManager::instance->FeatureDialogMgr(); }
inline ClothingTagManager& Clothes() { return InGameManager::instance->TClothTagManager(); }

// Changes how that one and the player get on.
inline void AddFriendly(const PlayerState& person, int change) {
  Social().AddFriendly(person.PlayerNameId(), Player()->PlayerNameId(), change);
}

// True once in a playthrough: it sets the story mark.
inline bool IsFirstTime(const std::string& mark) {
  if (Story().HasMark(mark)) return false;
  Story().AddMark(mark);
  return true;
}

}  // namespace seaside::town
