#pragma once
#include "homes/furniture/SII_HoldPeople.h"

namespace seaside {

class AudioSource;

// The player's bath takes half an hour and some of the house's energy. Townspeople bathe for nothing.
class SII_Bath : public SII_HoldPeople {
 public:
  void OnAIUseBath(Ref<PawnController> pawn);        // if it is free
  void OnAIFinishUseBath(Ref<PawnController> pawn);  // if that is who bathes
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
