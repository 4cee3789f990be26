#pragma once
#include "world/objects/SceneInteractItem.h"

#include <memory>
#include <vector>

namespace seaside {

class Animator;
class AudioSource;
class Dust;
class GroundActiveSpace;
class HouseState;
class TBeg;

// The cleaning robot. It drives to and fro on the floor of its house, removes dust and collects droppings.
// After loading a save it is switched off.
class SII_MachineCleaner : public SceneInteractItem {
 public:
  enum class State { OFF, ON, ON_CLEANING, FULL_SIZE };

  State ThisState() const { return _thisState; }
  void SetThisState(State state);
  void SwitchOn();
  const std::shared_ptr<TBeg>& ShitBeg() const { return _shitBeg; }
  bool CheckBegIsFull() const;

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  bool IsEmpty() const override;
  const char* MoveRefusal(Ref<PawnController> pawn) override {
    const char* why = SceneInteractItem::MoveRefusal(pawn);
    return why == kBelongsHere ? why : "想挪动它，就先关掉，再选“收起”";
  }
  void OnPlaceFinished() override;
  void OnMoveFinished(Vec3) override { _activeSpace = nullptr; }
  void UpdateSelfIsShowStatus() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void InitFunc() override;
  bool IsOn() const { return _thisState == State::ON || _thisState == State::ON_CLEANING; }
  void UpdateActiveSpace();
  void Drive();
  void Clean();
  void PutAway();

  std::shared_ptr<TBeg> _shitBeg;
  int _shitBegSize = 20;
  float _moveSpeed = 1;      // in units per second
  float _shitDamage = 0.1f;  // how much dust it removes each frame
  float _shitCleanRadius = 2;
  float _eletricFeePreMinute = 0.1f;
  Ref<Animator> _animator;
  Ref<AudioSource> _audio_work;
  Ref<Object> _obj_incleaning;  // optional

  State _thisState = State::OFF;
  Ref<GroundActiveSpace> _activeSpace;
  Ref<HouseState> _housestate;
  Vec2 _targetPosMin, _targetPosMax, _thisTargetPos;
  Ref<Dust> _thisDust;
};
std::vector<const char*> NamesOf(SII_MachineCleaner::State);

}  // namespace seaside
