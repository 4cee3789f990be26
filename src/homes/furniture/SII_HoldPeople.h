#pragma once
#include "characters/PawnState.h"
#include "core/audio/MusicSource.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// A seat, bed, bath or ride. It holds a character in a pose. The two refer to each other, and either can end
// it: this object with UnHoldPawn, the character by walking away or with CheckAndUnHoldItem.
class SII_HoldPeople : public SceneInteractItem {
 public:
  Ref<PawnController> HoldPawn() const { return _holdPawn; }
  bool IsSeat() const { return _isSeat; }  // townspeople look for free seats of this kind
  PawnState HoldPState() const { return _holdPState; }
  bool HoldIsLeft() const { return Host().Scale().x < 0; }
  bool HoldChangeSOrder() const { return _changeSOrder; }
  int HoldSorderDelta() const { return _sorderDelta; }
  Vec3 HoldPos() const;  // the position of the character's feet
  void HoldPeopleComputeDeltaPos(const Object& point);

  virtual void ToHoldPawn(Ref<PawnController> pawn);  // ignored if it is occupied
  virtual void UnHoldPawn(Ref<PawnController> pawn);  // releases the character
  // Loading a save restores characters on plain seats, and townspeople in beds. Baths and rides are free
  // after loading.
  virtual bool KeepsSitter(const PawnController&) const { return _isSeat; }
  virtual bool IsPaidRide() const { return false; }               // the game isn't saved during the ride
  static void SeatAgain(Ref<PawnController> pawn, Vec3 seatPos);  // ignored if the seat no longer exists
  // The options on the main screen while the player uses it.
  virtual std::vector<CommonOption> GetHoldPeopleItemOptions(Ref<PawnController>) { return {}; }

  bool CanInteracted(Ref<PawnController> pawn) override;
  const char* MoveRefusal(Ref<PawnController> pawn) override;
  void OnRemovePlaced() override;
  void OnMoveFinished(Vec3 from) override;
  void Describe(Fields& fields) override;

 protected:
  static constexpr const char* kInUse = "有人正在用";

  // The character's state before the use
  struct HoldBackup {
    Vec3 prePos;
    float gravityScale = 0;
  };
  // Where a character was attached before the seat, to restore that afterwards
  struct SeatAttachment {
    Ref<Object> preParent;
    float preRotation = 0;
    Vec2 preLocalScale{1, 1};

    static SeatAttachment Of(const Object& rider);
    void Restore(Object& rider) const;
  };
  HoldBackup Park(PawnController& pawn);
  void SetDown(PawnController& pawn, const HoldBackup& backup);  // called after the character was released

  virtual void OnHoldPawn(Ref<PawnController> pawn);
  virtual void OnUnHoldPawn(Ref<PawnController> pawn);
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;

  PawnState _holdPState = PawnState::Idle;
  bool _isSeat = true;

 private:
  bool _changeSOrder = false;
  int _sorderDelta = 0;  // relative to this object's drawing order
  Vec2 _holdDeltaPos;    // in world units, for an object that faces right
  std::string _optionName;
  bool _setParent = false;  // the character moves with this object
  Ref<PawnController> _holdPawn;
  HoldBackup _backup;
  SeatAttachment _attachment;
};

// A bench.
class SII_LongChair : public SII_HoldPeople {};

// A seat that wobbles when somebody sits down or gets up.
class SII_MidAutumnCushion : public SII_HoldPeople {
 protected:
  void InitFunc() override;
  void OnHoldPawn(Ref<PawnController> pawn) override;
  void OnUnHoldPawn(Ref<PawnController> pawn) override;

 private:
  void Rewind(float speed);
};

// A seat on which reading is faster.
class SII_BookDesk : public SII_HoldPeople {
 public:
  float EnvironmentAddRatio() const { return _environment_add_ratio; }
  void Describe(Fields& fields) override;

 protected:
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;

 private:
  float _environment_add_ratio = 0.3f;
};

// A piano.
class SII_Gangqin : public SII_HoldPeople, public MusicSource {
 public:
  std::vector<CommonOption> GetHoldPeopleItemOptions(Ref<PawnController> pawn) override;
  Ref<Object> GetObj() const override { return Host(); }
  bool GetIsPlay() const override;

 protected:
  void OnUnHoldPawn(Ref<PawnController> pawn) override;

 private:
  void Play(const std::shared_ptr<BegItem>& sheet);  // repeats the song until the player gets up or is tired
};

// Holds nobody: the player walks to it and sits for a moment.
class SII_Chair : public SceneInteractItem {
 public:
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  Vec2 delta_pos;
};

}  // namespace seaside
