#pragma once
#include "engine/time/Sequence.h"
#include "homes/furniture/SII_HoldPeople.h"

#include <optional>

namespace seaside {

class AudioSource;

// A rocking horse or a similar ride. It raises the rider's values and costs the house electricity. Its times
// are in real seconds and don't depend on the clock.
class SII_YaoYaoMa : public SII_HoldPeople {
 public:
  void ToHoldPawn(Ref<PawnController> pawn) override;
  void UnHoldPawn(Ref<PawnController> pawn) override;
  bool KeepsSitter(const PawnController&) const override { return false; }

  // The player and the partner ride together for a while
  bool CanStartCoupleRide(Ref<PawnController> player, Ref<PawnController> lover) const;
  void BeginCoupleRide(Ref<PawnController> player, Ref<PawnController> lover);
  void HoldSecondaryPawn(Ref<PawnController> pawn, int seatIndex);
  void UnHoldSecondaryPawn(Ref<PawnController> pawn);

  Ref<Object> GetSeatParent(int index) const { return index == 1 ? _seatParentSecond : _seatParent; }
  Vec3 GetSeatLocalOffset(int index) const { return index == 1 ? _seatLocalOffsetSecond : _seatLocalOffset; }
  Vec2 GetSeatLocalScale(int index) const { return index == 1 ? _seatLocalScaleSecond : _seatLocalScale; }

  void Describe(Fields& fields) override;
  void OnDisable() override;

 protected:
  void InitFunc() override;
  void OnHoldPawn(Ref<PawnController> pawn) override;
  void OnUnHoldPawn(Ref<PawnController> pawn) override;
  // No value means without a limit.
  virtual std::optional<float> RideSeconds(const PawnController& pawn) const;

 private:
  struct Rider {
    Ref<PawnController> pawn;
    std::optional<Sequence> gains;
    std::optional<SeatAttachment> attachment;
    std::vector<Ref<Object>> hiddenParts;
  };
  void BeginRestore(Rider& rider, Ref<PawnController> pawn, bool playsSound);
  void StopRestoreRoutine(Rider& rider);
  void ApplyRestore(PawnController& pawn) const;
  void HideSpriteMeshes(Rider& rider) const;
  void Attach(Rider& rider, int seatIndex) const;
  void DuckBgm(bool ducks);
  void EndCoupleRide();
  void ChargeMinute();

  float _restoreIntervalSeconds = 5;
  int _restoreBlood = 5, _restoreMood = 5, _restoreFull = 3, _restoreEnergy = 3;
  float _effectHeightOffset = 1.6f, _effectStackOffset = 0.25f;
  Ref<AudioSource> _loopAudio;
  float _electricFeePerMinute = 0.1f;
  std::vector<std::string> _hideBoneIdList;  // things on these bones are hidden during a ride
  Ref<Object> _seatParent, _seatParentSecond;
  Vec3 _seatLocalOffset, _seatLocalOffsetSecond;
  Vec2 _seatLocalScale{1, 1}, _seatLocalScaleSecond{1, 1};
  float _coupleRideSeconds = 30, _npcRideSeconds = 20;

  Rider _main, _second;
  HoldBackup _secondaryHoldBackup;
  std::optional<Sequence> _rideRoutine, _coupleRideRoutine;
  Ref<PawnController> _couplePlayer, _coupleLover;
  bool _bgmDucked = false, _preBgmOtherMusic = false;
};

// A ride in the street, for which the player pays.
class SII_StreetYaoYaoMa : public SII_YaoYaoMa {
 public:
  bool IsPaidRide() const override { return true; }
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 protected:
  std::optional<float> RideSeconds(const PawnController& pawn) const override;

 private:
  void Pay(Ref<PawnController> pawn);

  int _costMoney = 100;
  float _playerMaxRideSeconds = 180, _npcMinRideSeconds = 20;
};

}  // namespace seaside
