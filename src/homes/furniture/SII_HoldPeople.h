#pragma once
#include "characters/PawnState.h"
#include "core/audio/MusicSource.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// A seat, bed, bath or ride: it holds whoever uses it in a pose. The two know each other, and either may end
// it: this one with UnHoldPawn, the character by walking off or with CheckAndUnHoldItem.
class SII_HoldPeople : public SceneInteractItem {
 public:
  Ref<PawnController> HoldPawn() const { return _holdPawn; }
  bool IsSeat() const { return _isSeat; }  // townspeople look for a free one of these
  PawnState HoldPState() const { return _holdPState; }
  bool HoldIsLeft() const { return Host().Scale().x < 0; }
  bool HoldChangeSOrder() const { return _changeSOrder; }
  int HoldSorderDelta() const { return _sorderDelta; }
  Vec3 HoldPos() const;  // where the feet of whoever it holds are
  void HoldPeopleComputeDeltaPos(const Object& point);

  virtual void ToHoldPawn(Ref<PawnController> pawn);  // takes it, if nobody else is there
  virtual void UnHoldPawn(Ref<PawnController> pawn);  // lets go of whoever it holds
  // Whoever merely sits is seated again by a load. Beds, baths and rides have their times, and are free then.
  virtual bool KeepsSitter() const { return _isSeat; }
  virtual bool IsPaidRide() const { return false; }               // nothing is saved until it ends
  static void SeatAgain(Ref<PawnController> pawn, Vec3 seatPos);  // if it is still there
  // What the main screen offers while it holds the player.
  virtual std::vector<CommonOption> GetHoldPeopleItemOptions(Ref<PawnController>) { return {}; }

  bool CanInteracted(Ref<PawnController> pawn) override;
  bool CanGet(Ref<PawnController> pawn) override;
  void OnRemovePlaced() override;
  void OnMoveFinished(Vec3 from) override;
  void Describe(Fields& fields) override;

 protected:
  // How a character was before it was held
  struct HoldBackup {
    int sortingOrder = 0;
    Vec3 prePos;
    float gravityScale = 0;
  };
  // Where it hung, while it moves with something else
  struct SeatAttachment {
    Ref<Object> preParent;
    float preRotation = 0;
    Vec2 preLocalScale{1, 1};

    static SeatAttachment Of(const Object& rider);
    void Restore(Object& rider) const;
  };
  HoldBackup Park(PawnController& pawn);
  void SetDown(PawnController& pawn, const HoldBackup& backup);  // it is nobody's by now

  virtual void OnHoldPawn(Ref<PawnController> pawn);
  virtual void OnUnHoldPawn(Ref<PawnController> pawn);
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;

  PawnState _holdPState = PawnState::Idle;
  bool _isSeat = true;

 private:
  bool _changeSOrder = false;
  int _sorderDelta = 0;  // from its own drawing order
  Vec2 _holdDeltaPos;    // in units of the world, as when it faces right
  std::string _optionName;
  bool _setParent = false;  // who is held moves with it
  Ref<PawnController> _holdPawn;
  HoldBackup _backup;
  SeatAttachment _attachment;
};

// A bench.
class SII_LongChair : public SII_HoldPeople {};

// It wobbles when somebody sits down or gets up.
class SII_MidAutumnCushion : public SII_HoldPeople {
 protected:
  void InitFunc() override;
  void OnHoldPawn(Ref<PawnController> pawn) override;
  void OnUnHoldPawn(Ref<PawnController> pawn) override;

 private:
  void Rewind(float speed);
};

// Who reads here gets on better.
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
  void Play(const std::shared_ptr<BegItem>& sheet);  // over and over, until the player gets up or is tired
};

// Holds nobody: the player walks there and sits for a moment.
class SII_Chair : public SceneInteractItem {
 public:
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  Vec2 delta_pos;
};

}  // namespace seaside
