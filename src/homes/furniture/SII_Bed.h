#pragma once
#include "homes/furniture/SII_HoldPeople.h"

namespace seaside {

class PlayerState;
class TBeg;

// A bed. Whoever uses it sleeps until seven in the morning.
class SII_Bed : public SII_HoldPeople {
 public:
  // The player's night: the screen turns black, the clock runs fast, a dream follows, the player chooses the
  // next day's fortune, and the game is saved. This works without a bed.
  static void BeginSleep();
  static void SleepHere();  // in the bed of the player's present home, if there is one
  static int SecondsUntilMorning(int secondOfDay);
  static void onSleepFinish(int secondsSlept);
  static void ShowClothes(PlayerState& sleeper, bool isShown);  // they would stick out of the blanket

  bool CanInteracted(Ref<PawnController> pawn) override;
  bool KeepsSitter(const PawnController& pawn) const override;
  void Describe(Fields& fields) override;

 protected:
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;
  void OnHoldPawn(Ref<PawnController> pawn) override;
  void OnUnHoldPawn(Ref<PawnController> pawn) override;

 private:
  Ref<Object> _blanket;  // shown over the sleeper
};

// A bed with a cabinet below.
class SII_SofaBed : public SII_Bed {
 public:
  std::shared_ptr<TBeg> OwnBeg() const { return _ownBeg; }

  const char* MoveRefusal(Ref<PawnController> pawn) override;
  bool IsEmpty() const override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;

 private:
  int _capacity = 12;
  std::shared_ptr<TBeg> _ownBeg;
};

}  // namespace seaside
