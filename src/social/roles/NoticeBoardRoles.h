#pragma once
#include "social/roles/Romance.h"
#include "social/roles/SimpleWorker.h"

// The three townspeople who put notices on the town's board.
namespace seaside {

class BaseScene;
class HuangmenjiTask;
class ShopAcquireItem;
class TownTask;

// Runs the chicken restaurant, asks for goods, and teaches landowners to keep animals.
class LiuFang : public SimpleWorker {
 public:
  std::vector<std::shared_ptr<ShopAcquireItem>> _taskAcqItem;  // the goods of the present request
  std::shared_ptr<HuangmenjiTask> ThisTask() const;            // none if there is no request

  void Init(Ref<PawnController> pawn) override;
  void onNewDay() override;
  void OnFrame() override;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  void onGetNewItem(const BegItem& item);
  bool CanInvite() const;  // a landowner stands in her restaurant, who hasn't heard about animals yet
  void PostRequest();

  std::vector<std::shared_ptr<ShopAcquireItem>> _taskNeedItems;  // the goods that can be requested
  int _taskUUID = -1, _taskLastDay = 0;
};

// The guitarist. Each morning she decides whether to play at the campfire, and which songs.
class Fuyue : public Lovable<SimpleWorker> {
 public:
  // The ids of the songs, and their names.
  static const OrderedMap<std::string, std::string> _guitar_name_dict;
  int _thisTaskUUID = -1;
  std::vector<std::string> _thisDaySongs;
  std::shared_ptr<TownTask> ThisShowTask() const;  // none if she doesn't play today

  void PlanShow();

  void OnNewDay() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

// Sits at the front desk of the office, and on some days asks for lunch.
class TangYuXin : public Lovable<SimpleWorker> {
 public:
  std::shared_ptr<TownTask> ThisDinnerTask() const;
  void OnNewDay() override;
  void OnBeginWork() override;
  void OnEndWork() override;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  int _dinnerTaskUUID = -1;
  bool _isBackAtWork = false;  // the game was saved while she worked today, and she hasn't gone on yet
};

}  // namespace seaside
