#pragma once
#include "tasks/PawnTask.h"

namespace seaside {

class QuestStep;

// What a step of a quest line asks for, and what it brings. Every step ends with its story mark, which as a
// rule the talk with its target person sets once the goal is met.
struct QuestRule {
  enum class Tested { FromTheStart, OnAnyNews, OnWatchedNews };
  struct Reward {
    int popularity = 0, friendly = 0, coupons = 0;  // friendliness with the target person
  };

  const char* id;
  const char* ownerKey;                // on the bus
  const char* finishedMark = nullptr;  // else the id and "_finished"
  const char* startMark = nullptr;

  // The goal is a number, measured as things stand or counted from messages. Without `need` there is none.
  int need = 0;
  std::function<int(const QuestStep&)> measure = {};
  std::vector<const char*> watches = {};  // besides story marks
  std::function<int(int count, const AH_Message&)> count = {};
  const char* countKey = nullptr;  // in saves
  bool isStreakOfADay = false;     // begins anew each day, and is not shown once it was long enough
  Tested tested = Tested::FromTheStart;

  // On the task page: the goal in words, and the name of the number
  std::function<KeyValueStringPair()> demand = {};
  const char* progressName = nullptr;

  const char* handedIn = nullptr;  // `need` of this item leave the bag
  Reward reward = {};
  void (*afterwards)() = nullptr;

  static const std::vector<QuestRule>& All();
};

class QuestStep : public PawnTask {
 public:
  explicit QuestStep(const QuestRule& rule);

  void StartPawnTask() override;
  void EndPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  int Progress() const;
  void checkFinished(bool testsGoal);
  void GiveRewards() const;

  const QuestRule& _rule;
  std::string _finishedMark;
  int _count = 0;
};

// Is done as soon as the player takes any job.
class Guide_FindWorkTask : public PawnTask {
 public:
  explicit Guide_FindWorkTask(std::string task_id);
  void StartPawnTask() override;
  void EndPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
};

}  // namespace seaside
