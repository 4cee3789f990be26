#pragma once
#include "player/tools/HI_Tool.h"

namespace seaside {

class WildAnimalPawn;

// The hook of a fishing line.
class FishingHook : public Component {
 public:
  bool CanBite() const;  // the hook is empty, and the line is running out
  Ref<WildAnimalPawn> TAnimalPawn() const { return _animalPawn; }
  void SetTAnimalPawn(Ref<WildAnimalPawn> animal);  // with a fish on it, the line comes in

 private:
  Ref<WildAnimalPawn> _animalPawn;
};

// A fishing rod. The hook swings to and fro; casting sends it off in its present direction.
class HI_Yugan : public HI_Tool {
 public:
  enum FishingStatus { READY, TRANSFER, PUT };  // the line waits, runs out, or comes in

  FishingStatus TFishingStatus() const { return _fishingStatus; }
  void InvokeFish();    // casts the line
  void OnGetFishObj();  // a fish has bitten, or got away
  void OnAutoPut();     // the line is at its full length
  void ReInitilizeHook();
  Box Reach() const;                             // where the hook can come
  bool IsAtWater() const { return _isAtWater; }  // whether there is water with fish

  void OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  void onGet();  // the line is back in
  void PlaceHook();
  // Turns the camera there, and tells newcomers how to fish; or turns it back to the player.
  void LookAtWater(bool isThere);
  bool HasFishNear(Vec2 point, float reach) const;
  bool IsInFishWater() const;  // whether the line crosses water with fish

  Ref<Object> _hook_origin;  // the tip of the rod
  Ref<FishingHook> _hook;
  float _swing_speed = 1, _put_speed = 1;  // how often in a second
  float _min_radius = 3, _max_radius = 10;
  float _start_angle = -30, _end_angle = -150;
  float _this_angle_ratio = 0;  // from 0 to 2: 1 is the other end of the swing, 2 is back
  float _this_length_ratio = 0;
  bool preAutoNormalSpeedUp = true;
  FishingStatus _fishingStatus = READY;
  bool _isAtWater = false;
  float _secondsToLook = 0;
};

}  // namespace seaside
