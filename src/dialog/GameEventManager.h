#pragma once
namespace seaside {

// The cards of simple events.
class GameEventManager {};

}  // namespace seaside
