#pragma once
#include "player/tools/HI_Tool.h"

namespace seaside {

class WildAnimalPawn;

// The end of a fishing line.
class FishingHook : public Component {
 public:
  bool CanBite() const;  // it is empty, and on its way out
  Ref<WildAnimalPawn> TAnimalPawn() const { return _animalPawn; }
  void SetTAnimalPawn(Ref<WildAnimalPawn> animal);  // with one, the line comes in

 private:
  Ref<WildAnimalPawn> _animalPawn;
};

// A fishing rod. Its hook swings to and fro until it is cast, and then flies on in that direction.
class HI_Yugan : public HI_Tool {
 public:
  enum FishingStatus { READY, TRANSFER, PUT };  // the line waits, runs out, comes in

  FishingStatus TFishingStatus() const { return _fishingStatus; }
  void InvokeFish();    // casts it
  void OnGetFishObj();  // something bit, or got away
  void OnAutoPut();     // the line is all out
  void ReInitilizeHook();

  void OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  void onGet();  // the line is in again
  void PlaceHook();

  Ref<Object> _hook_origin;  // the tip, from which the line hangs
  Ref<FishingHook> _hook;
  float _swing_speed = 1, _put_speed = 1;  // ways a second
  float _min_radius = 3, _max_radius = 10;
  float _start_angle = -30, _end_angle = -150;
  float _this_angle_ratio = 0;  // 0 to 2: there and back
  float _this_length_ratio = 0;
  bool preAutoNormalSpeedUp = true;
  FishingStatus _fishingStatus = READY;
};

}  // namespace seaside
