/*
 * Adds two console commands that start a minigame directly, each from an id.
 */
#include "characters/PawnManager.h"
#include "engine/driver/Command.h"
#include "items/bags/BegItem.h"
#include "minigames/CardFightSystem.h"
#include "minigames/GuitarPlayManager.h"

namespace seaside {

namespace {

const Command negotiate("negotiate", "Begins a negotiation with somebody", {"name_id"},
                        [](const std::string& id) {
                          const Ref<PlayerState> other = PawnManager::instance->GetPlayerByPeopleNameId(id);
                          // An unknown id and the player's own are refused alike; the console
                          // prints the text of the exception.
                          if (!other || other->IsPlayer())
                            throw std::runtime_error("no townsperson is called \"" + id + "\"");
                          CardFightSystem::instance->CreateNewFight(other, "辩论切磋", 5, nullptr);
                        });

const Command play("play_score", "Plays a piece on the guitar, learnt or not", {"item"},
                   [](const std::string& id) {
                     // The item is made from its id here, not taken from a bag.
                     GuitarPlayManager::instance->BeginPlay(std::make_shared<BegItem>(id));
                   });

}  // namespace

}  // namespace seaside
