#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/Ref.h"
#include "tasks/TownTask.h"

namespace seaside {

// An offer of the diving club. Its texts are complete and translated.
struct DivingTaskInfo : ArchiveInterface {
  int _add_grade = 0, _add_property = 0, _add_money = 0;  // diving club coins, popularity and money
  std::string _task_id, _task_name, _task_desc;
  std::vector<std::string> _add_param_list;  // the items that it needs

  void DescribeSave(SaveFields fields) override;
};

// The posters of the bulletin board, and this week's offers of the diving club.
class TownTaskManager : public Tracked, public ArchiveInterface {
 public:
  using Poster = std::shared_ptr<TownTask>;
  using Offer = std::shared_ptr<DivingTaskInfo>;

  void Init();
  void OnGameStart();

  // ---- Posters, in the order in which they were put up. Changes send ON_TOWN_TASK_UPDATE.
  void AddTownTask(const Poster& task);
  void RemoveTask(Poster task);
  void RemoveTask(int uuid) { RemoveTask(GetTownTaskByUUID(uuid)); }
  void RemoveTasksById(std::string taskId);
  int TownTaskCount() const { return static_cast<int>(_allTownTaskList.size()); }
  Poster GetTownTask(int index) const { return _allTownTaskList.at(static_cast<size_t>(index)); }
  Poster GetTownTaskById(std::string_view taskId) const;
  Poster GetTownTaskByUUID(int uuid) const;
  std::shared_ptr<NpcHelpTask> GetNpcHelpTaskByPlayerNameId(std::string_view nameId) const;
  bool HasTask(const Poster& task) const;
  // Null if there is none.
  const Json& GetTaskData(std::string_view taskId) const { return _taskDataDict[taskId]; }
  int NextTaskUUID();

  // ---- Offers. There are three new ones each Monday.
  std::vector<Offer> ThisDivingTaskInfoList() const { return _thisDivingTaskInfoList; }
  void RemoveDivingTaskInfo(Offer offer) { std::erase(_thisDivingTaskInfoList, offer); }
  void RegenerateDivingTaskInfo();

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  void onNewDay();

  Json _taskDataDict = Json::MakeObject();  // the posters' texts, by id
  std::vector<Poster> _allTownTaskList;
  int TaskUUID = 0;  // the uuid of the newest poster
  std::vector<Offer> _thisDivingTaskInfoList;
};

}  // namespace seaside
