#pragma once
#include "tasks/PawnTask.h"

namespace seaside {

class HouseState;
enum class HouseOwnerState;

// The document that makes a home the player's.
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

// A title deed. It never ends.
class HouseOwnerTask : public HouseTask {
 public:
  using HouseTask::HouseTask;
  void StartPawnTask() override;
};

// A rental contract. The rent is due on the same day of each month.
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

// The mayor's test, with the house by the sea as the prize. It is passed as soon as all conditions are true.
class BeachVillaTask : public PawnTask {
 public:
  using PawnTask::PawnTask;
  void StartPawnTask() override;
  void TickFunc() override;
  void EndPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
};

}  // namespace seaside
