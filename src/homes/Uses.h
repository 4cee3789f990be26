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

// What many things that one uses have in common.
namespace uses {

// A menu may outlive its thing: the option then does nothing.
CommonOption Option(std::string name, Owner thing, CommonVoidCallBack action);
CommonOption Nothing(std::string name);
CommonOption Back();  // only in menus, never a button on the main screen

void SetShown(const Ref<Object>& part, bool isShown);  // the part may be missing
void PlaySmallBell();
void GiveItem(const std::string& id, int count = 1);  // of money, that much
using ItemFunc = std::function<void(const std::shared_ptr<BegItem>&)>;
// The player points at a stack of the bag, which stays there.
void PickFromBag(ItemFunc picked,
                 std::function<bool(const std::shared_ptr<BegItem>&)> isProhibited = nullptr);
void AutoSave();
void HideMusic(bool hides);
void Say(std::string_view text, std::string_view speaker = "");  // in the dialogue box
void WatchAdvert(Owner thing, CommonVoidCallBack reward);        // the player is told when that fails

// One of the player's thoughts of that family comes into the dialogue box; `then` follows when it is closed.
void Muse(std::string_view family, std::string_view speaker, CommonVoidCallBack then);

// Behind a black screen time flies by, and the mind wanders: a roll for inspiration. `finish` hears how well
// that went, from 0.2 up, before the screen is clear again.
struct Reverie {
  std::string_view family;  // of the thoughts: "bath" for "bath_begin", "bath_good" ...
  InspirationScene scene;
  float fadeSeconds, waitSeconds;
  int gameSeconds;
};
void BeginReverie(const Reverie& reverie, std::function<void(float quality)> finish);

// Resting does good, and a number floats up that says so. False when the amount is 0.
bool Restore(PawnController& pawn, std::string_view propertyId, int amount, float height);

}  // namespace uses

}  // namespace seaside
