#pragma once
#include "social/roles/Romance.h"
#include "social/roles/SimpleWorker.h"

// The three who pin notices to the town's board.
namespace seaside {

class BaseScene;
class HuangmenjiTask;
class ShopAcquireItem;
class TownTask;

// Runs the chicken restaurant, asks for goods, and teaches whoever has land to keep animals.
class LiuFang : public SimpleWorker {
 public:
  std::vector<std::shared_ptr<ShopAcquireItem>> _taskAcqItem;  // what the request asks for
  std::shared_ptr<HuangmenjiTask> ThisTask() const;            // none while there is no request

  void Init(Ref<PawnController> pawn) override;
  void onNewDay() override;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  void onGetNewItem(const BegItem& item);
  void onPlayerSceneChanged(Ref<BaseScene> scene);
  void PostRequest();

  std::vector<std::shared_ptr<ShopAcquireItem>> _taskNeedItems;  // all that may be asked for
  int _taskUUID = -1, _taskLastDay = 0;
};

// The guitarist. In the morning she decides whether she plays at the campfire, and what.
class Fuyue : public Lovable<SimpleWorker> {
 public:
  static const OrderedMap<std::string, std::string> _guitar_name_dict;  // songs, and their names
  int _thisTaskUUID = -1;
  std::vector<std::string> _thisDaySongs;
  std::shared_ptr<TownTask> ThisShowTask() const;  // none when there is no show today

  void OnNewDay() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  void PlanShow();
};

// Sits at the office's front desk, and on some days would like a lunch brought.
class TangYuXin : public Lovable<SimpleWorker> {
 public:
  std::shared_ptr<TownTask> ThisDinnerTask() const;
  void OnBeginWork() override;
  void OnEndWork() override;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  int _dinnerTaskUUID = -1;
};

}  // namespace seaside
