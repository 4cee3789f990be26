#pragma once
#include "engine/base/Ref.h"

#include <any>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Short functions for what all parts of a running game need often.

namespace seaside {

class FateManager;
class FeatureDialogManager;
class G_Time;
class InGameManager;
class MessageDispatcher;
class PlayerController;
class PlayerState;
class ResourceManager;
class SocialManager;
class TBeg;

// The player's character: its controller, its state, and its bag.
PlayerController& Hero();
Ref<PlayerState> Player();
std::shared_ptr<TBeg> MainBag();

InGameManager& Game();
G_Time& Clock();
// Game time since the start of the calendar. Wide, so that sums with stored times can't overflow.
int64_t GameSeconds();
MessageDispatcher& Messages();
void Send(std::string messageType, std::vector<std::any> params = {});  // does nothing outside a game
FateManager& Story();
FeatureDialogManager& Dialogs();
SocialManager& Social();
ResourceManager& Resources();

const std::string& Word(std::string_view wordId);  // a row of the word table; throws if there is none
std::string ItemName(std::string_view itemId);     // in the player's language
void PlaySound(std::string_view soundId, float volume = 0.55f);

}  // namespace seaside
