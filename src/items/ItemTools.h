#pragma once
#include "engine/base/Ref.h"

#include <memory>
#include <string>
#include <string_view>

namespace seaside {

class BegItem;
class FeatureDialog;
class PlayerState;
class TBeg;

// Short ways to what the code around items keeps asking for.
namespace items {

Ref<PlayerState> Player();
std::shared_ptr<TBeg> MainBag();
std::shared_ptr<BegItem> NewStack(std::string id, int number = 1);
std::string NameOf(std::string_view itemId);  // in the player's language
std::string Word(std::string_view id);        // of the word table
int Now();                                    // game seconds
void PlaySound(std::string_view id);          // at the volume of the interface

// A page of that family of the dialog table, for the caller to change.
std::shared_ptr<FeatureDialog> PageOf(std::string_view family, bool withReply = false);
// What the player thinks, in the dialogue box.
void Think(std::shared_ptr<FeatureDialog> page);
void Think(std::string text);
void Tell(std::string text, std::string_view speaker = "");

}  // namespace items
}  // namespace seaside
