#pragma once
#include <string>
#include <vector>

namespace seaside {

// The pose of a character's whole body.
enum class PawnState {
  Idle,
  Walk,
  Run,
  SitDown,
  Sleep,
  Drive_0,
  Drive_2,
  Drive_3,
  Ride_0,
  Idle_Bike,
  Drive_Bike,
  Syncope,
  Jump,
  Cook,
  Proposal,
  Gratitude,
  Bar_Boss,
  SitDown_1,
  Walk_Reverse,
  Run_Reverse,
  Play_Piano,
  buddy_0,
  buddy_1,
  buddy_2,
  buddy_3,
  buddy_4,
  Drive_4,
  Drive_5,
  Repair,
  Drive_Yaoyaoche,
  Sit_Yaoyi,
  Drive_0_SpeedUp
};
std::vector<const char*> NamesOf(PawnState);

// The pose of the arms and the head, on top of the PawnState.
enum class SecondPawnState {
  None,
  Drink,
  Eat_Small,
  Eat_Big,
  Reading,
  Transport_Item,
  Guitar,
  Piano,
  Greet,
  Greet_Far,
  Boxing,
  Reclamation,
  Mining,
  Sweeping,
  Watering,
  Chop,
  Cry,
  Fork,
  Grasp,
  Lu_Mao,
  Hug_Baby,
  Scoop,
  Mow,
  Fishing,
  Drill,
  Fishing_Get,
  Yahoo,
  Badminition,
  Shot_Arrow,
  Lion_Dance_Idle,
  Lion_Dance_Attack,
  Shake_Tree,
  Bat,
  Poke,
  Kiss,
  Massage,
  Be_Massage,
  Squatting,
  Laugh,
  Meditate,
  Tick_Head,
  Look_up,
  HairCut,
  SLEEP_ON_CHAIR,
  Curse,
  Shrug,
  Nod
};
std::vector<const char*> NamesOf(SecondPawnState);

// The names of the animation states for these poses.
const char* AnimationOf(PawnState state);
const std::string& AnimationOf(SecondPawnState state);

}  // namespace seaside
