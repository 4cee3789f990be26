#pragma once
#include "tasks/PawnTask.h"

namespace seaside {

class HouseState;
enum class HouseOwnerState;

// The paper that makes a home the player's.
class HouseTask : public PawnTask {
 public:
  HouseTask(std::string task_id, std::string_view house_id);
  Ref<HouseState> THouse() const { return _house; }

  std::string GetTitle() const override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 protected:
  void HandOver(Ref<PlayerState> owner, HouseOwnerState state);

  Ref<HouseState> _house;
};

// A title deed; it never ends.
class HouseOwnerTask : public HouseTask {
 public:
  using HouseTask::HouseTask;
  void StartPawnTask() override;
};

// A rental contract, paid on the same day (from 0) of each month.
class HouseHireTask : public HouseTask {
 public:
  HouseHireTask(std::string task_id, std::string_view house_id, int day, int hirePrice);
  void InterruptHire() { SetTStatus(TaskStatus::SUCCESS); }

  void StartPawnTask() override;
  void EndPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  void onDayUpdate();
  void AskToCancel();

  int _day, _hirePrice;
};

// The mayor's test, whose prize is the house by the sea. It is passed as soon as all that it asks is there.
class BeachVillaTask : public PawnTask {
 public:
  using PawnTask::PawnTask;
  void StartPawnTask() override;
  void EndPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
};

}  // namespace seaside
