#pragma once
#include "tasks/PawnTask.h"

namespace seaside {

struct DivingTaskInfo;

// Whether what comes into the player's bag now was gathered under water. After a faint it was only rescued.
bool GathersUnderWater();

// A task of the diving club. It is created from an offer and pays the offer's reward.
class DivingTask : public PawnTask {
 public:
  explicit DivingTask(std::string task_id);

  std::shared_ptr<DivingTaskInfo> _divingTaskInfo;  // must be set before the task is added to a list
  // How many times more often than else the sea brings this kind: what the player has to gather or to clear
  // is there in plenty.
  static float Demand(std::string_view id);
  // How many of a kind there can be where there is room for `most`: of what is in demand, at least
  // `mostWanted`.
  static int Most(std::string_view id, int most, int mostWanted);
  void Interrupt() { SetTStatus(TaskStatus::FAIL); }

  void EndPawnTask() override;
  std::string GetTitle() const override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  void DescribeSave(SaveFields fields) override;

 protected:
  // The listener's key includes the task, so that several can run at once.
  void Watch(const char* type, std::function<void(const AH_Message&)> hear);

 private:
  void Pay() const;
  void AskToGiveUp();
};

// Counts things that the player does under water: collecting rubbish, catching animals, cutting weeds.
class DivingCountTask : public DivingTask {
 public:
  struct Goal {
    const char* message;
    bool (*counts)(const DivingTaskInfo& offer, const AH_Message& message);
    int need;
    const char* progressName = nullptr;  // null for a single deed, which needs no counter
    const char* needKey = nullptr;       // the key in saves
  };
  static const Goal kRubbish, kLostProperty, kPlague, kWeeds;

  DivingCountTask(std::string task_id, const Goal& goal);
  void StartPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  void DescribeSave(SaveFields fields) override;

 private:
  const Goal& _goal;
  int _this_number = 0, _needNumber;
};

// The player must have a number of each of the offer's items. They are taken from the bag at the end.
class DivingOrderTask : public DivingTask {
 public:
  DivingOrderTask(std::string task_id, int needNumber);
  void StartPawnTask() override;
  void TickFunc() override;
  void EndPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  void DescribeSave(SaveFields fields) override;

 private:
  int _needNumber;
};

}  // namespace seaside
