#pragma once
#include "engine/base/Ref.h"

#include <memory>
#include <string>
#include <string_view>

// Short ways to what every room of a running game keeps asking for.

namespace seaside {

class FateManager;
class G_Time;
class MessageDispatcher;
class PlayerController;
class PlayerState;
class ResourceManager;
class TBeg;

// The player's character: what moves it, who it is, and what it carries.
PlayerController& Hero();
Ref<PlayerState> Player();
std::shared_ptr<TBeg> MainBag();

G_Time& Clock();
int GameSeconds();  // since the calendar began
MessageDispatcher& Messages();
FateManager& Story();
ResourceManager& Resources();

const std::string& Word(std::string_view id);   // of the word table; throws when there is none
std::string ItemName(std::string_view itemId);  // in the player's language
void PlaySound(std::string_view id, float volume = 0.55f);

}  // namespace seaside
