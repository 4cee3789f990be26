#pragma once
#include "characters/PawnController.h"
#include "world/ScenePosPair.h"

#include <any>
#include <map>
#include <string>

namespace seaside {

class AIDector;
class AILandMark;
class BaseScene;
class Bus;
class DeleveryOrder;
class GoalAgent;
class TBeg;
struct PawnGenData;

// A message to a townsperson's goals. It expires after a few seconds.
struct AIMsg {
  static constexpr const char* kNewCustomer = "new_customer_come_in";

  std::string msg_id;
  std::any msg_content = {};
  float maxSeconds = 5, _thisSeconds = 0;
};

// Controls a townsperson: runs the goals, lets the townsperson eat and order food, and reports what is near.
// The body exists only while somebody can see it.
class AIController : public PawnController {
 public:
  std::shared_ptr<PawnGenData> _pawnGenData;  // the data from which the townsperson was created

  // The home: a house of the town, or one that is created behind a front door.
  std::string _set_house_entrance;
  bool _has_really_house = false;
  std::string _really_house_id;
  std::vector<Ref<AILandMark>> _loveLandMarks;  // favourite landmarks
  const std::vector<Ref<AILandMark>>& LoveLandMarks() const { return _loveLandMarks; }
  ScenePosPair GetRandomLoveLandMarkPos();

  void Init() override;
  void TickMinute() override;
  void controllerFixedUpdate() override;
  bool IsWaiting() const override;
  Ref<GoalAgent> TGoalAgent() const { return _goalAgent; }
  Ref<BaseScene> Scene();  // the present place; fast enough to call each frame
  ScenePosPair GetScenePosPair();
  Ref<SII_HoldPeople> NearSeat() const { return _nearSeat; }

  // ---- Whether somebody can see the townsperson
  bool IsInPlayerSight() const { return _isInPlayerSight; }
  void SetIsInPlayerSight(bool isSeen) { SetSeen(_isInPlayerSight, isSeen); }
  bool IsInSceneWindowShow() const { return _isInSceneWindowShow; }  // visible through a window
  void SetIsInSceneWindowShow(bool isSeen) { SetSeen(_isInSceneWindowShow, isSeen); }
  bool IsInFlowing() const { return _isInFlowing; }  // follows the player, or performs
  void SetIsInFlowing(bool follows) { SetSeen(_isInFlowing, follows); }
  void SetIsInShow(bool isInShow) override;
  void updateAIShowStatus();

  // ---- While this counter is above 0, the townsperson stays in place and the goals wait.
  int InterruptBehaviourTreeCount() const { return _interruptBehaviourTreeCount; }
  void SetInterruptBehaviourTreeCount(int count);
  bool IsInInterruptBehaviourTree() const { return _interruptBehaviourTreeCount > 0; }
  void AddInterrupt() override { SetInterruptBehaviourTreeCount(_interruptBehaviourTreeCount + 1); }
  void RemoveInterrupt() override { SetInterruptBehaviourTreeCount(_interruptBehaviourTreeCount - 1); }
  void SetIsInDialog(bool isInDialog) override;
  bool IsInDialogWithOtherAI() const { return _isInDialogWithOtherAI; }
  void SetIsInDialogWithOtherAI(bool talks);
  // Cancels the present goal. The goal agent then chooses a new one.
  bool InterruptAI() const { return _interruptInAI; }
  void SetInterruptAI(bool interrupts);
  // Plans the present goal again. It doesn't end, so whoever is at work stays on duty.
  void ReturnToPlace() override;
  // Drops the present goal, because it was planned from another position. A new one is chosen as soon as
  // possible.
  void BeginAnew();
  // For the first game seconds after a load, in which everybody goes on where they were.
  bool IsJustLoaded() const { return HasAIActionTimer(kLoaded); }
  void SetJustLoaded() { SetAIActionTimer(kLoaded, 10); }
  // Takes all steps that need no time: after a load, whoever was at work is at work in the first picture.
  void GoOn();

  // ---- Values and messages for the goals
  bool IsInStableStatus() const { return _isInStableStatus; }  // settled at work; can order deliveries now
  void SetIsInStableStatus(bool isSettled) { _isInStableStatus = isSettled; }
  bool IsInSleep() const;  // whoever lies in a bed sleeps
  void AISpeedUp() { SetIsInputNormalSpeedUp(true); }
  void AICancelSpeedUp() { SetIsInputNormalSpeedUp(false); }
  void StopMove();

  void AddAIMsg(AIMsg message) { _aiMsgList.push_back(std::move(message)); }
  std::optional<AIMsg> CheckAndUseAiMsg(std::string_view id);  // removes the first message with that id
  void RemoveAIMsg(std::string_view id);                       // removes the last message with that id
  bool HasAIActionTimer(const std::string& id) const;
  void SetAIActionTimer(const std::string& id, int seconds);  // in game seconds; added to a running timer

  // ---- Food and deliveries
  bool GetIsHungry() const;
  bool CheckEatFood();
  bool BuyItem(const TBeg& supply, std::string_view itemId);  // gets a copy of the item for free
  std::shared_ptr<DeleveryOrder> ThisWaittingDeleveryOrder() const;
  std::shared_ptr<DeleveryOrder> ThisRunningDeleveryOrder() const;
  ScenePosPair ThisRunningDeleveryOrderScenePos();  // without an order, the present position
  bool CheckShouldGoToGetDelevery() const;
  bool CreateDeleveryOrder();

  // ---- The bus that the townsperson drives. These do nothing without a bus.
  bool OnBusArriveStop();
  bool OnBusExitStop();
  bool RunBus() const;
  void SetRunBus(bool runs);
  bool IsBehindBus() const;  // another one, going the same way, that hasn't left the next stop yet
  std::optional<ScenePosPair> GetNextStationPos();  // turns the bus round at the end of the line
  std::optional<ScenePosPair> GetNearestStationScenePosPair() const;
  std::optional<ScenePosPair> GetFirstStationPos() const;
  std::optional<ScenePosPair> GetLastStationPos() const;

  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  void SetSeen(bool& flag, bool isSeen);
  void MoveIn();
  void StayHere();
  void KeepAboveGround();
  void ChooseAgain();
  void OnDectored(Ref<Object> object, bool hasEntered);
  std::string DeleveryPlaceName();
  Ref<Bus> TBus() const;

  static constexpr const char* kLoaded = "game_loaded";  // a timer
  Ref<GoalAgent> _goalAgent;
  Ref<AIDector> _aiDector;
  Ref<BaseScene> _scene;  // the last known place
  Ref<SII_HoldPeople> _nearSeat;
  Vec2 _lastPos;
  float _unthought = 0;  // the seconds since the goals were run
  int _accMinute = 0;    // the minutes without eating or ordering
  bool _isInPlayerSight = false, _isInSceneWindowShow = false, _isInFlowing = false;
  bool _isInDialogWithOtherAI = false, _isInStableStatus = false;
  bool _interruptInAI = false;
  int _interruptBehaviourTreeCount = 0;
  std::vector<AIMsg> _aiMsgList;
  std::map<std::string, int64_t> _aiActionTimerDict;  // the game seconds at which the timers end
};

}  // namespace seaside
