#pragma once
#include "engine/time/Sequence.h"
#include "homes/furniture/SII_HoldPeople.h"

#include <optional>

namespace seaside {

class AudioSource;

// A treadmill: an hour's run, in the gym for a small fee.
class SII_Paobuji : public SII_HoldPeople {
 public:
  bool KeepsSitter(const PawnController&) const override { return false; }
  void Describe(Fields& fields) override;
  void OnFrame() override;

 protected:
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;

 private:
  void beginRun();
  void onRunFinished(float quality);

  int _need_energy = 40, _need_full = 20, _fee = 10;
};

// A place that restores the player's values, for as long as the player stays on it or close to it.
class SII_StarShellChair : public SII_HoldPeople {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;
  void OnFrame() override;
  void OnDisable() override { StopRestoreRoutine(); }

 protected:
  void InitFunc() override;

 private:
  void BeginRestore(Ref<PawnController> pawn);
  void StopRestoreRoutine();
  bool IsPawnEligible(const PawnController& pawn) const;

  float _restoreIntervalSeconds = 5;  // in real seconds
  int _restoreBlood = 5, _restoreEnergy = 5;
  float _maxRestoreDistance = 1.5f, _effectHeightOffset = 1.6f;
  Ref<AudioSource> _loopAudio;
  Ref<PawnController> _restingPawn;
  std::optional<Sequence> _restoreRoutine;
};

}  // namespace seaside
