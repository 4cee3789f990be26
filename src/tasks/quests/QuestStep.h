#pragma once
#include "tasks/PawnTask.h"

namespace seaside {

class QuestStep;

// The goal and the reward of a quest step. Each step ends with its story mark. Usually the talk with the
// target person sets that mark after the goal was reached.
struct QuestRule {
  struct Reward {
    int popularity = 0, friendly = 0, coupons = 0;  // `friendly`: the friendship with the target person
  };

  const char* id;
  const char* ownerKey;                // for messages
  const char* finishedMark = nullptr;  // if null, the id + "_finished"
  const char* startMark = nullptr;

  // The goal is a number, either measured directly or counted from messages. Without `need` there is no
  // number.
  int need = 0;
  std::function<int(const QuestStep&)> measure = {};
  std::vector<const char*> watches = {};  // messages after which the goal is looked at at once
  std::function<int(int count, const AH_Message&)> count = {};
  const char* countKey = nullptr;  // the key in saves
  bool isStreakOfADay = false;     // counts from 0 again each day; hidden after the goal was reached

  // For the task page: the goal in words, and the name of the number
  std::function<KeyValueStringPair()> demand = {};
  const char* progressName = nullptr;

  const char* handedIn = nullptr;  // `need` of this item are taken from the bag
  Reward reward = {};
  void (*afterwards)() = nullptr;

  bool isOpenEnd = false;  // nothing can end it, so it stands on the task page only, and leads to nobody

  static const std::vector<QuestRule>& All();
};

class QuestStep : public PawnTask {
 public:
  explicit QuestStep(const QuestRule& rule);

  void StartPawnTask() override;
  void TickFunc() override;
  void EndPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  int Progress() const;
  void GiveRewards() const;
  void WithdrawIfOpenEnd();

  const QuestRule& _rule;
  std::string _finishedMark;
  int _count = 0;
};

// Complete as soon as the player takes a job.
class Guide_FindWorkTask : public PawnTask {
 public:
  explicit Guide_FindWorkTask(std::string task_id);
  void StartPawnTask() override;
  void EndPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
};

}  // namespace seaside
