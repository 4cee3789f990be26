/*
 * Reaches the parts of the running game through the managers' static instances, so callers needn't
 * know who owns what. The functions that return a manager check nothing: they need one that has
 * been made. GameSeconds and Send test for a game first and can be called without one.
 */
#include "core/Game.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/InGameManager.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/audio/CommonSoundPlayer.h"
#include "core/time/ClockManager.h"
#include "tables/ItemConfig.h"
#include "tables/WordConfig.h"

namespace seaside {

InGameManager& Game() { return *InGameManager::instance; }
// Needs a main controller; Player and MainBag build on it.
PlayerController& Hero() { return *PawnManager::instance->MainController(); }
Ref<PlayerState> Player() { return Hero().Player(); }
std::shared_ptr<TBeg> MainBag() { return Player()->MainBeg(); }

G_Time& Clock() { return ClockManager::instance->G_Time(); }
// Items are also created outside a game, where the time is 0.
int64_t GameSeconds() { return ClockManager::instance ? Clock().SecondTimeStamp() : 0; }
MessageDispatcher& Messages() { return InGameManager::instance->MsgDispatcher(); }
void Send(std::string messageType, std::vector<std::any> params) {
  if (InGameManager::instance) Messages().SendMessage({std::move(messageType), std::move(params)});
}
FateManager& Story() { return InGameManager::instance->FateMgr(); }
FeatureDialogManager& Dialogs() { return InGameManager::instance->FeatureDialogMgr(); }
SocialManager& Social() { return InGameManager::instance->SocialMgr(); }
ResourceManager& Resources() { return TotalGameManager::instance->RscMgr(); }

// The reference points into the table's row, so nothing is copied.
const std::string& Word(std::string_view wordId) {
  const WordConfig* word = WordConfig::GetData(wordId);
  if (!word) throw std::runtime_error("there is no word " + std::string(wordId));
  return word->content;
}

// An unknown id is returned as it is, where Word would throw.
std::string ItemName(std::string_view itemId) {
  const ItemConfig* item = ItemConfig::GetData(itemId);
  return item ? GText::GetLocalizeText(item->textName) : std::string(itemId);
}

void PlaySound(std::string_view soundId, float volume) {
  CommonSoundPlayer::instance->PlayShot(soundId, volume);
}

}  // namespace seaside
