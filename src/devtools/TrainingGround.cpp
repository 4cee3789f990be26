/*
 * Registers two developer commands: one sets up a training ground away from the town and moves the
 * player beside it, the other puts an item with the given id into the player's hand.
 */
#include "core/Game.h"
#include "engine/assets/Templates.h"
#include "engine/driver/Command.h"
#include "items/bags/BegItem.h"
#include "player/PlayerController.h"

namespace seaside {

namespace {

const Command train("train", "Takes the player to a ground for trying out how people move", {}, [] {
  constexpr Vec2 kPlace{-400, -400};  // far from the town
  Templates::instance().Create("training_ground")->SetPosition(kPlace);
  // Beside the ground's own origin, at (-402.5, -400).
  Hero().Host().SetPosition(kPlace - Vec2{2.5f, 0});
});

const Command hand("hand_item", "Puts an item into the player's hand", {"item"},
                   [](const std::string& id) { Hero().HandItem(std::make_shared<BegItem>(id)); });

}  // namespace

}  // namespace seaside
