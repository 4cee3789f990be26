#pragma once
#include "characters/PawnState.h"
#include "characters/state/ManProperty.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Animator;
class AudioSource;
class Body;
class BoxCollider;
class Collider;
class HandedItem;
class PawnController;
class PeopleAccForceCircle;

// The body of a character: it shows, moves and uses tools, but decides nothing. A PawnController controls it.
class Pawn : public Component {
 public:
  enum JumpState { NONE, UP, DOWN };

  // Called once at the start of a game, after the controller's Init.
  void Init();
  void OnShow();
  void OnHide() {}

  // ---- Pose and facing
  PawnState PState() const { return _pstate; }
  void SetPState(PawnState state);
  SecondPawnState SecondPState() const { return _secondPState; }
  void SetSecondPState(SecondPawnState state);
  bool IsLeft() const { return _isleft; }
  void SetIsLeft(bool isLeft);
  float WalkTypeBlend() const { return _walkTypeBlend; }  // the variant of the walking animation
  void SetWalkTypeBlend(float blend) { _walkTypeBlend = blend; }
  float WalkBlend() const { return _walkBlend; }  // 1: bent, because of hunger or tiredness
  void SetWalkBlend(float blend);
  float SpeedUpBlend() const { return _speedUpBlend; }
  void SetSpeedUpBlend(float blend);
  void SetAim(float rise);  // of a bow: 1 is straight up, -1 straight down

  Ref<Object> TBody() const { return _body; }  // the visible body, with "root" and "base_sprites" in it
  Ref<PawnController> PController() const { return _controller; }
  Ref<Animator> TAnimator() const { return _animator; }
  Ref<PeopleAccForceCircle> ForceCircle() const { return _forceCircle; }

  // ---- Held things
  Ref<HandedItem> LeftHandItem() const { return _leftHandItem; }
  void SetLeftHandItem(Ref<HandedItem> item) { SetHand(_leftHandItem, item, _left_hand_root); }
  Ref<HandedItem> RightHandItem() const { return _rightHandleItem; }
  void SetRightHandItem(Ref<HandedItem> item) { SetHand(_rightHandleItem, item, _right_hand_root); }
  Ref<HandedItem> BodyHandItem() const { return _bodyHandleItem; }
  void SetBodyHandItem(Ref<HandedItem> item) { SetHand(_bodyHandleItem, item, _body_hand_root); }
  Ref<HandedItem> FaceHandItem() const { return _faceHandItem; }
  void SetFaceHandItem(Ref<HandedItem> item) { SetHand(_faceHandItem, item, _face_hand_root); }
  Ref<Object> LeftHandRoot() const { return _left_hand_root; }
  Ref<Object> RightHandRoot() const { return _right_hand_root; }
  Ref<Object> BodyHandRoot() const { return _body_hand_root; }
  Ref<Object> FaceHandRoot() const { return _face_hand_root; }

  // ---- Movement. Speeds are in units per second.
  ManProperty _val_speedRatio{0, 1, 1}, _val_jumpRatio{0, 1, 1};  // only their maximum is used
  float _waterSpeedRatio = 0.3f;                                  // the speed of swimming; flippers raise it
  float _oxgenUseSpeedRatio = 1;  // how fast it uses up its breath under water
  float _beAttackInWaterRatio = 1;
  float WalkSpeed() const { return _walkSpeed; }
  void SetWalkSpeed(float speed) { _walkSpeed = speed; }
  float RunSpeedRatio() const { return _runSpeedRatio; }
  float RunSpeedPlusRatio() const { return _runSpeedPlusRatio; }

  void MoveTo(Vec3 target);  // moves one step toward the target
  void Jump();               // in water: a stroke upward
  void DownJump();           // drops through the platform below
  void OnVehilceStateChanged();
  bool IsInWater() const { return _isInWater; }
  void SetIsInWater(bool isInWater);
  bool IsHeadInWater() const { return _isHeadInWater; }
  void SetIsHeadInWater(bool isHeadInWater);
  JumpState TJumpState() const { return _jumpState; }
  void SetTJumpState(JumpState state);
  bool IsInJump() const { return _isInJump; }
  Ref<Collider> GroundCollider() const { return _grounds.empty() ? nullptr : _grounds.back(); }
  bool IsInReverseMove() const { return _isInReverseMove; }  // it walks backwards
  void SetIsInReverseMove(bool isReverse) { _isInReverseMove = isReverse; }
  void BeAttacked(Ref<Object> attacker, float change);  // a negative change hurts
  // `lastTickCount`: the fixed steps until the call.
  void addFixedTickDelegate(std::function<void()> action, int lastTickCount = 1);

  // ---- Tools. The held tool selects the action; the player starts it.
  float ToolSpeed() const { return _toolSpeed; }
  void SetToolSpeed(float speed);
  float AttackRatio() const { return _attackRatio; }
  void SetAttackRatio(float ratio) { _attackRatio = ratio; }
  void SetPawnAction(std::string_view actionId);
  void ClearPawnAction();
  bool PlayPawnAction(bool isClick, int index);  // returns true if the action continues until EndPawnAction
  void EndPawnAction();
  bool IsInRunningAction() const { return _isActionRunning; }
  // The character stands still and can't start another action.
  bool IsInAction() const { return _isInAction; }
  void SetIsInAction(bool isInAction) { _isInAction = isInAction; }

  void Reclamation();
  void Badminition();
  void Mow();
  void Scoop();
  void Chop();
  void Mining();
  void Forking();
  void Poke();
  void Grasp();
  void Sweeping();
  void Watering();
  void LionDanceAttack();
  void DragonDanceAttack();
  void Fishing_Get();
  void ShotArrow();
  void ShotArrowFinished();

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnFixedStep() override;
  void OnFrame() override;
  void OnCollisionEnter(const Contact& contact) override;
  void OnCollisionExit(Collider& mine, Collider& other) override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnTriggerExit(Collider& mine, Collider& other) override;

 private:
  // A way to use a tool, selected by the held tool
  struct PawnSetAction {
    std::string_view _actionId;
    void (Pawn::*_actionCallback)();
    void (Pawn::*_actionEndCallback)() = nullptr;
    bool _isSeperateAction = false;  // begins with the press and ends with the release
  };
  static const PawnSetAction kActions[];
  struct FixedTickDelegateCell {
    std::function<void()> _action;
    int _lastTickCount;
  };
  struct Swing;

  void SetHand(Ref<HandedItem>& slot, Ref<HandedItem> item, Ref<Object> root);
  void changeAnimationState(std::string_view state, int layer, float seconds);

  // The parts of a fixed step and of a frame
  void CheckFixedTickDelegates();
  void CheckArrival();
  void CheckEarth();
  void CheckJumpState();
  void checkAction();
  void CheckAttacked();
  void CheckWater();
  void CheckFallOutOfWorld();

  bool IsInEarth() const;
  void MoveOnGround(float side);
  void MoveInAir(float side);
  void Swim(float dx, float dy);
  void PlaySteps();
  float GroundSpeed() const;
  void MoveBy(Vec2 way);
  void Face(float side);
  void Sprint();

  bool PlaySwing(const Swing& swing, std::function<void()> strike = nullptr,
                 std::function<void()> end = nullptr);
  void PlayStrike();
  void Consume(float energy, float fullness);

  Ref<PawnController> _controller;
  Ref<Animator> _animator;
  Ref<Body> _physics;
  Ref<BoxCollider> _feet;
  float _walkTypeBlend = 0.667f, _toolSpeed = 1, _attackRatio = 1, _walkBlend = 0, _speedUpBlend = 0;
  float _walkSpeed = 1, _runSpeedRatio = 1.5f, _runSpeedPlusRatio = 2.5f;
  Ref<Object> _body;
  bool _isleft = false;
  Ref<PeopleAccForceCircle> _forceCircle;
  std::vector<FixedTickDelegateCell> _allFixedTickDelegateCellList;
  std::array<Vec3, 5> _pos_pre_frames;  // the positions after the last steps, oldest first

  float _jumpForce = 10;
  int _maxDownJumpTickCount = 12;
  JumpState _jumpState = NONE;
  bool _isInJump = false, _isInDownJumpTick = false;
  std::vector<Ref<Collider>> _grounds;  // the ground colliders that it touches; it stands on the last one
  float _drag_normal = 0, _gravity_normal = 2, _drag_water = 1, _gravity_water = 1;
  bool _isInWater = false, _isHeadInWater = false;
  float _downSpeedInWater = 0.5f;
  Ref<Object> _lung_bubble;

  Ref<AudioSource> _actionAudio;
  std::string _clip_boxing;
  const PawnSetAction* _setAction = nullptr;
  bool _isActionRunning = false;
  bool _isInAction = false;
  double _lastCheckTime = 0;
  bool _isInReverseMove = false, _isRunBlended = false;
  bool _hasSprinted = false, _swims = false;  // since the last fixed step

  Vec2 _beAttackForce{600, 6000};
  float _attackedCoolTime = 1.5f, _thisAttackedCoolTime = 0, _beAttackAnimSpeed = 1;
  bool _isInAttacked = false;
  Color _col_attacked;

  std::string _currentAnimationState_0, _currentAnimationState_1;
  PawnState _pstate = PawnState::Idle;
  SecondPawnState _secondPState = SecondPawnState::None;

  Ref<Object> _left_hand_root, _right_hand_root, _body_hand_root, _face_hand_root;
  Ref<HandedItem> _leftHandItem, _rightHandleItem, _bodyHandleItem, _faceHandItem;
  Ref<AudioSource> audio_foot, audio_run, audio_jump, audio_inwater;
  Ref<AudioSource> audio_land, audio_splash, audio_swim;  // only the player's are heard
};

}  // namespace seaside
