#pragma once
#include "characters/PawnController.h"

#include <string>

namespace seaside {

class AILandMark;
struct PawnGenData;

// Drives a townsperson. Its body is there only while somebody can see it.
class AIController : public PawnController {
 public:
  std::shared_ptr<PawnGenData> _pawnGenData;  // what it was made from

  // Where it lives: in a house of the town, or in one that is made behind a front door.
  std::string _set_house_entrance;
  bool _has_really_house = false;
  std::string _really_house_id;
  std::vector<Ref<AILandMark>> _loveLandMarks;  // where it likes to be
  const std::vector<Ref<AILandMark>>& LoveLandMarks() const { return _loveLandMarks; }

  void Init() override;

  // ---- Who can see it
  bool IsInPlayerSight() const { return _isInPlayerSight; }
  void SetIsInPlayerSight(bool isSeen) { SetSeen(_isInPlayerSight, isSeen); }
  bool IsInSceneWindowShow() const { return _isInSceneWindowShow; }  // through a window
  void SetIsInSceneWindowShow(bool isSeen) { SetSeen(_isInSceneWindowShow, isSeen); }
  bool IsInFlowing() const { return _isInFlowing; }  // it follows the player
  void SetIsInFlowing(bool follows) { SetSeen(_isInFlowing, follows); }
  void SetIsInShow(bool isInShow) override;

  // ---- While something goes on with it, it stays where it is. Counted.
  int InterruptBehaviourTreeCount() const { return _interruptBehaviourTreeCount; }
  void SetInterruptBehaviourTreeCount(int count);
  bool IsInInterruptBehaviourTree() const { return _interruptBehaviourTreeCount > 0; }
  void AddInterrupt() override { SetInterruptBehaviourTreeCount(_interruptBehaviourTreeCount + 1); }
  void RemoveInterrupt() override { SetInterruptBehaviourTreeCount(_interruptBehaviourTreeCount - 1); }
  void SetIsInDialog(bool isInDialog) override;
  bool IsInDialogWithOtherAI() const { return _isInDialogWithOtherAI; }
  void SetIsInDialogWithOtherAI(bool talks);

  void Describe(Fields& fields) override;

 private:
  void SetSeen(bool& flag, bool isSeen);
  void updateAIShowStatus();
  void MoveIn();
  void StayHere();

  bool _isInPlayerSight = false, _isInSceneWindowShow = false, _isInFlowing = false;
  bool _isInDialogWithOtherAI = false;
  int _interruptBehaviourTreeCount = 0;
};

}  // namespace seaside
