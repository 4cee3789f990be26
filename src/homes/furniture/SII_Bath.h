#pragma once
#include "homes/furniture/SII_HoldPeople.h"

namespace seaside {

class AudioSource;

// A bath. For the player it takes half an hour and some of the house's energy; townspeople bathe for free.
class SII_Bath : public SII_HoldPeople {
 public:
  void OnAIUseBath(Ref<PawnController> pawn);        // ignored if the bath is occupied
  void OnAIFinishUseBath(Ref<PawnController> pawn);  // ignored if somebody else is in the bath
  void Describe(Fields& fields) override;

 protected:
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;
  void OnUnHoldPawn(Ref<PawnController> pawn) override;

 private:
  void Bathe(Ref<PawnController> pawn);
  void onPlayerBathFinish(float quality);
  void RunWater(bool runs);

  Ref<Object> _obj_effect;
  Ref<AudioSource> _audio_bath;
  int _needEnergy = 30;
};

}  // namespace seaside
