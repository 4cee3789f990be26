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

// A word to a townsperson's goals, which they take or miss within a few seconds.
struct AIMsg {
  static constexpr const char* kNewCustomer = "new_customer_come_in";

  std::string msg_id;
  std::any msg_content = {};
  float maxSeconds = 5, _thisSeconds = 0;
};

// Drives a townsperson: ticks its goals, lets it eat and order, and tells it what is near. Its body is there
// only while somebody can see it.
class AIController : public PawnController {
 public:
  std::shared_ptr<PawnGenData> _pawnGenData;  // what it was made from

  // Where it lives: in a house of the town, or in one that is made behind a front door.
  std::string _set_house_entrance;
  bool _has_really_house = false;
  std::string _really_house_id;
  std::vector<Ref<AILandMark>> _loveLandMarks;  // where it likes to be
  const std::vector<Ref<AILandMark>>& LoveLandMarks() const { return _loveLandMarks; }
  ScenePosPair GetRandomLoveLandMarkPos();

  void Init() override;
  void TickMinute() override;
  void controllerFixedUpdate() override;
  Ref<GoalAgent> TGoalAgent() const { return _goalAgent; }
  Ref<BaseScene> Scene();  // the one it is in; cheap enough for each frame
  ScenePosPair GetScenePosPair();
  Ref<SII_HoldPeople> NearSeat() const { return _nearSeat; }

  // ---- Who can see it
  bool IsInPlayerSight() const { return _isInPlayerSight; }
  void SetIsInPlayerSight(bool isSeen) { SetSeen(_isInPlayerSight, isSeen); }
  bool IsInSceneWindowShow() const { return _isInSceneWindowShow; }  // through a window
  void SetIsInSceneWindowShow(bool isSeen) { SetSeen(_isInSceneWindowShow, isSeen); }
  bool IsInFlowing() const { return _isInFlowing; }  // it follows the player, or performs
  void SetIsInFlowing(bool follows) { SetSeen(_isInFlowing, follows); }
  void SetIsInShow(bool isInShow) override;
  void updateAIShowStatus();

  // ---- While something goes on with it, it stays where it is and its goals wait. Counted.
  int InterruptBehaviourTreeCount() const { return _interruptBehaviourTreeCount; }
  void SetInterruptBehaviourTreeCount(int count);
  bool IsInInterruptBehaviourTree() const { return _interruptBehaviourTreeCount > 0; }
  void AddInterrupt() override { SetInterruptBehaviourTreeCount(_interruptBehaviourTreeCount + 1); }
  void RemoveInterrupt() override { SetInterruptBehaviourTreeCount(_interruptBehaviourTreeCount - 1); }
  void SetIsInDialog(bool isInDialog) override;
  bool IsInDialogWithOtherAI() const { return _isInDialogWithOtherAI; }
  void SetIsInDialogWithOtherAI(bool talks);
  // This one cancels its goal, and it chooses anew afterwards.
  bool InterruptAI() const { return _interruptInAI; }
  void SetInterruptAI(bool interrupts);
  // Drops its goal, which was planned from another spot, and chooses anew as soon as it may.
  void BeginAnew();

  // ---- What its goals note down, and do with it
  bool IsInStableStatus() const { return _isInStableStatus; }  // settled at work: it orders deliveries
  void SetIsInStableStatus(bool isSettled) { _isInStableStatus = isSettled; }
  bool IsInSleep() const { return _isInSleep; }
  void SetIsInSleep(bool sleeps) { _isInSleep = sleeps; }
  void AISpeedUp() { SetIsInputNormalSpeedUp(true); }
  void AICancelSpeedUp() { SetIsInputNormalSpeedUp(false); }
  void StopMove();

  void AddAIMsg(AIMsg message) { _aiMsgList.push_back(std::move(message)); }
  std::optional<AIMsg> CheckAndUseAiMsg(std::string_view id);  // takes the first out
  void RemoveAIMsg(std::string_view id);                       // the last
  bool HasAIActionTimer(const std::string& id) const;
  void SetAIActionTimer(const std::string& id, int seconds);  // game seconds; a running one grows by them

  // ---- Food and deliveries
  bool GetIsHungry() const;
  bool CheckEatFood();
  bool BuyItem(const TBeg& supply, std::string_view itemId);  // a copy, for nothing
  std::shared_ptr<DeleveryOrder> ThisWaittingDeleveryOrder() const;
  std::shared_ptr<DeleveryOrder> ThisRunningDeleveryOrder() const;
  ScenePosPair ThisRunningDeleveryOrderScenePos();  // without an order, where it is
  bool CheckShouldGoToGetDelevery() const;
  bool CreateDeleveryOrder();

  // ---- The bus that it sits in. Without one these do nothing.
  bool OnBusArriveStop();
  bool OnBusExitStop();
  bool RunBus() const;
  void SetRunBus(bool runs);
  std::optional<ScenePosPair> GetNextStationPos();  // turns the bus round at either end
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

  Ref<GoalAgent> _goalAgent;
  Ref<AIDector> _aiDector;
  Ref<BaseScene> _scene;  // where it was last
  Ref<SII_HoldPeople> _nearSeat;
  float _lastX = 0;
  int _accMinute = 0;  // those in which it neither ate nor ordered
  bool _isInPlayerSight = false, _isInSceneWindowShow = false, _isInFlowing = false;
  bool _isInDialogWithOtherAI = false, _isInStableStatus = false, _isInSleep = false;
  bool _interruptInAI = false;
  int _interruptBehaviourTreeCount = 0;
  std::vector<AIMsg> _aiMsgList;
  std::map<std::string, int64_t> _aiActionTimerDict;  // the stamps at which they run out
};

}  // namespace seaside
