#pragma once
#include "tasks/PawnTask.h"

namespace seaside {

struct DivingTaskInfo;

// A commission of the diving club, made from one of its offers. It pays what that promised.
class DivingTask : public PawnTask {
 public:
  explicit DivingTask(std::string task_id);

  std::shared_ptr<DivingTaskInfo> _divingTaskInfo;  // set before it is added to a list
  void Interrupt() { SetTStatus(TaskStatus::FAIL); }

  void EndPawnTask() override;
  std::string GetTitle() const override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 protected:
  void Watch(const char* type, std::function<void(const AH_Message&)> hear);  // beside others of its kind

 private:
  void Pay() const;
  void AskToGiveUp();
};

// So many things have to happen down there: rubbish picked up, animals caught, weeds cut.
class DivingCountTask : public DivingTask {
 public:
  struct Goal {
    const char* message;
    bool (*counts)(const DivingTaskInfo& offer, const AH_Message& message);
    int need;
    const char* progressName = nullptr;  // none: one deed, with nothing to show or save
    const char* needKey = nullptr;       // in saves
  };
  static const Goal kRubbish, kLostProperty, kPlague, kWeeds;

  DivingCountTask(std::string task_id, const Goal& goal);
  void StartPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  const Goal& _goal;
  int _this_number = 0, _needNumber;
};

// So many of each of the offer's items have to be in the bag, and leave it at the end.
class DivingOrderTask : public DivingTask {
 public:
  DivingOrderTask(std::string task_id, int needNumber);
  void StartPawnTask() override;
  void EndPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  void onChangeItem();

  int _needNumber;
};

}  // namespace seaside
