#include "tasks/quests/HouseTasks.h"

namespace seaside {
HouseTask::HouseTask(std::string task_id, std::string_view) : PawnTask(std::move(task_id)) {}
std::string HouseTask::GetTitle() const { return PawnTask::GetTitle(); }
std::shared_ptr<PawnTaskInfo> HouseTask::GetPawnTaskInfo() { return PawnTask::GetPawnTaskInfo(); }
Json HouseTask::ArchiveSave() { return PawnTask::ArchiveSave(); }
void HouseTask::ArchiveLoad(const Json& json) { PawnTask::ArchiveLoad(json); }
void HouseOwnerTask::StartPawnTask() { PawnTask::StartPawnTask(); }
HouseHireTask::HouseHireTask(std::string task_id, std::string_view house_id, int day, int hirePrice)
    : HouseTask(std::move(task_id), house_id), _day(day), _hirePrice(hirePrice) {}
void HouseHireTask::StartPawnTask() { PawnTask::StartPawnTask(); }
void HouseHireTask::EndPawnTask() { PawnTask::EndPawnTask(); }
std::shared_ptr<PawnTaskInfo> HouseHireTask::GetPawnTaskInfo() { return PawnTask::GetPawnTaskInfo(); }
Json HouseHireTask::ArchiveSave() { return PawnTask::ArchiveSave(); }
void HouseHireTask::ArchiveLoad(const Json& json) { PawnTask::ArchiveLoad(json); }
}  // namespace seaside
