/*
 * Maps the poses of both enums to their names and to animation states. The tables are read by the
 * number of the enum value, so their entries must stand in the order of the enum, and a new pose
 * needs its entry at the same position. The animations of PawnState have a table of their own,
 * while those of SecondPawnState are derived from its names.
 */
#include "characters/PawnState.h"

namespace seaside {

// The argument has no name because only its type matters: it selects the overload.
std::vector<const char*> NamesOf(PawnState) {
  return {"Idle",         "Walk",           "Run",        "SitDown",   "Sleep",      "Drive_0",
          "Drive_2",      "Drive_3",        "Ride_0",     "Idle_Bike", "Drive_Bike", "Syncope",
          "Jump",         "Cook",           "Proposal",   "Gratitude", "Bar_Boss",   "SitDown_1",
          "Walk_Reverse", "Run_Reverse",    "Play_Piano", "buddy_0",   "buddy_1",    "buddy_2",
          "buddy_3",      "buddy_4",        "Drive_4",    "Drive_5",   "Repair",     "Drive_Yaoyaoche",
          "Sit_Yaoyi",    "Drive_0_SpeedUp"};
}

std::vector<const char*> NamesOf(SecondPawnState) {
  return {"None",
          "Drink",
          "Eat_Small",
          "Eat_Big",
          "Reading",
          "Transport_Item",
          "Guitar",
          "Piano",
          "Greet",
          "Greet_Far",
          "Boxing",
          "Reclamation",
          "Mining",
          "Sweeping",
          "Watering",
          "Chop",
          "Cry",
          "Fork",
          "Grasp",
          "Lu_Mao",
          "Hug_Baby",
          "Scoop",
          "Mow",
          "Fishing",
          "Drill",
          "Fishing_Get",
          "Yahoo",
          "Badminition",
          "Shot_Arrow",
          "Lion_Dance_Idle",
          "Lion_Dance_Attack",
          "Shake_Tree",
          "Bat",
          "Poke",
          "Kiss",
          "Massage",
          "Be_Massage",
          "Squatting",
          "Laugh",
          "Meditate",
          "Tick_Head",
          "Look_up",
          "HairCut",
          "SLEEP_ON_CHAIR",
          "Curse",
          "Shrug",
          "Nod"};
}

const char* AnimationOf(PawnState state) {
  // Written out because many differ from the state's name: SitDown plays "sit" and Jump plays
  // "jump_up".
  constexpr const char* kNames[] = {
      "idle",         "walk",           "run",        "sit",       "sleep",      "drive_0",
      "drive_2",      "drive_3",        "ride_0",     "idle_bike", "drive_bike", "syncope",
      "jump_up",      "cook",           "proposal",   "gratitude", "bar_boss_0", "sit_1",
      "walk_reverse", "run_reverse",    "play_piano", "buddy_0",   "buddy_1",    "buddy_2",
      "buddy_3",      "buddy_4",        "drive_4",    "drive_5",   "repair",     "drive_yaoyaoche",
      "sit_yaoyi",    "drive_0_speedUp"};
  const auto index = static_cast<size_t>(state);
  // A number outside the table gives "idle". A negative one becomes huge as size_t, so the one
  // comparison covers it too.
  return kNames[index < std::size(kNames) ? index : 0];
}

// Most have the name of the state in lower case.
const std::string& AnimationOf(SecondPawnState state) {
  // Built once, on the first call. Being static, the strings outlive the call, so a reference to
  // one can be returned.
  static const std::vector<std::string> names = [] {
    std::vector<std::string> made;
    for (std::string name : NamesOf(SecondPawnState())) {
      for (char& letter : name) letter = static_cast<char>(std::tolower(letter));
      made.push_back(name);
    }
    // The exceptions replace "reading" and "fork", which the loop has made.
    made[static_cast<size_t>(SecondPawnState::Reading)] = "read";
    made[static_cast<size_t>(SecondPawnState::Fork)] = "forking";
    return made;
  }();
  const auto index = static_cast<size_t>(state);
  // An unknown number falls back to "none".
  return names[index < names.size() ? index : 0];
}

}  // namespace seaside
