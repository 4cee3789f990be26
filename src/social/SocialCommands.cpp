// Short cuts to friendship, for play scripts.
#include "engine/driver/Command.h"
#include "social/Town.h"

namespace seaside {

namespace {

// Goes through AddFriendly, so the limits, the message and the player's moods apply as in play.
const Command addFriend("add_people_friend", "add people friend", {"player_0", "player_1", "val"},
                        [](const std::string& a, const std::string& b, int val) { town::Social().AddFriendly(a, b, val, true); });

// Sets the flag in both directions without SetLover's test for an existing partner. A direction
// that has no record is skipped.
const Command setLover("set_lover", "set lover", {"playerNameId"}, [](const std::string& person) {
  const std::string player = town::Player()->PlayerNameId();
  for (const auto& fetter : {town::Social().GetPlayerFetter(player, person), town::Social().GetPlayerFetter(person, player)})
    if (fetter) fetter->_is_lover = true;
});

}  // namespace

}  // namespace seaside
