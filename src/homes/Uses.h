#pragma once
#include "core/CommonOption.h"
#include "core/Game.h"
#include "engine/base/Owner.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace seaside {

class BegItem;
class PawnController;
class PlayerController;
class PlayerState;
enum class InspirationScene;

// Shared functions of things that the player can use.
namespace uses {

CommonOption Nothing(std::string name);
CommonOption Back();  // only for menus, not for buttons on the main screen

void PlaySmallBell();
using ItemFunc = std::function<void(const std::shared_ptr<BegItem>&)>;
// Lets the player choose a stack of the bag. The stack stays there. `whyNone` tells what is missing if all
// are prohibited.
void PickFromBag(ItemFunc picked, std::function<bool(const std::shared_ptr<BegItem>&)> isProhibited = nullptr,
                 const char* whyNone = nullptr);
void HideMusic(bool hides);
// Tells the player if that fails, and calls `onWait` if it is too soon for another one.
void WatchAdvert(
    Owner thing, CommonVoidCallBack reward, CommonVoidCallBack onWait = [] {});

// Shows one of the player's thoughts of that family. `then` runs when the dialogue box is closed.
void Muse(std::string_view pageFamily, std::string_view speaker, CommonVoidCallBack then);

// Lets time pass behind a black screen while the player has ideas: a roll for inspiration. `finish` gets the
// quality, from 0.2 up, before the screen is clear again.
struct Reverie {
  std::string_view family;  // of the thoughts: "bath" stands for "bath_begin", "bath_good" and so on
  InspirationScene scene;
  float fadeSeconds, waitSeconds;
  int gameSeconds;
};
void BeginReverie(const Reverie& reverie, std::function<void(float quality)> finish);

// Raises the player's values for resting and shows the number. Returns false if the amount is 0.
bool Restore(PawnController& pawn, std::string_view propertyId, int amount, float height);

}  // namespace uses

}  // namespace seaside
