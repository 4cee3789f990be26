#pragma once
#include "economy/DeleveryManager.h"
#include "tasks/PawnTask.h"

#include <array>
#include <map>

namespace seaside {

class BegItem;

// A job without an end. Credit earns stars, and the stars decide the day's quota and the bonus for reaching
// it.
class JobTask : public PawnTask, public PerfomanceTask {
 public:
  struct Rank {
    int aboveCredit, quota, bonus;
  };
  using Ranks = std::array<Rank, 6>;  // the index is the number of stars

  int ThisCredit() const { return _this_credit; }  // in this period
  void SetThisCredit(int credit) { _this_credit = credit; }
  int TotalCredit() const { return _total_credit; }
  void SetTotalCredit(int credit);  // also updates the stars
  int StarNum() const { return _star_num; }
  void SetStarNum(int stars);
  int GetPerformance() const override { return _this_credit; }
  void ChangePerformance(int change) override;

  void StartPawnTask() override;
  void EndPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  void DescribeSave(SaveFields fields) override;

 protected:
  // The Labour Day bonus for one piece of work
  struct HolidayExtra {
    int money = 0, popularity = 0;
  };

  // `praise` is shown with each new star.
  JobTask(std::string task_id, const Ranks& ranks, const char* praise)
      : PawnTask(std::move(task_id)), _ranks(ranks), _praise(praise) {}
  void AddCredit(int credit);
  void Pay(int money, int popularity, HolidayExtra& extra);
  void PayQuotaBonus(HolidayExtra& extra);
  void FinishWork(const HolidayExtra& extra);
  int StillNeeded() const { return _dayNeedTaskNum - _thisDayAccTaskNum; }

  int _thisDayAccTaskNum = 0, _thisDayAwardVal = 0;
  bool _isInAwarding = false;  // today's bonus has been paid

 private:
  void onNewDay();

  const Ranks& _ranks;
  const char* _praise;
  int _this_credit = 0, _total_credit = 0, _star_num = 0, _dayNeedTaskNum = 0;
};

// An order that the player has accepted: get the goods, carry them and hand them over. It isn't saved.
class DelevaryOrderTask : public PawnTask {
 public:
  DelevaryOrderTask(std::shared_ptr<DeleveryOrder> order, int seconds);

  const std::shared_ptr<DeleveryOrder> _delevery_order;

  bool OnGetDelevery();  // at the shop; returns false if the bag is full
  void OnFinishDelevery();
  void OnWaimaiShopClosed() { Fail("由于外卖店面已经关闭，外卖订单自动取消"); }
  void OnTargetPlayerOffWork() { Fail("由于顾客已经下班，外卖订单自动取消"); }
  void OnWaimaiItemDroped() { Fail("由于外卖被丢弃，外卖订单自动失败"); }

  void InitPawnTask(Ref<PlayerState> player, int uuid) override;
  void StartPawnTask() override;
  void TickFunc() override;
  void EndPawnTask() override;
  void OnTaskSuccess() override;
  void OnTaskFailed() override;
  int GetShowProperty() const override { return 1; }
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  Json ArchiveSave() override { return {}; }

 private:
  void Fail(std::string_view reason);

  std::string _headArrowId;
  std::weak_ptr<BegItem> _deleveryBegItem;  // the meal; it has a reference to this task
};

// The job of a delivery rider. Orders are offered while it is switched on.
class DelevaryWorkTask : public JobTask {
 public:
  explicit DelevaryWorkTask(std::string task_id);

  int SuccessTask() const { return _success_task; }
  void SetRunning(bool isRunning) { _isInRunning = isRunning; }
  void OnOrderTaskSuccess(const DelevaryOrderTask& task);
  void OnOrderTaskFailed(const DelevaryOrderTask& task);

  void TickFunc() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  void DescribeSave(SaveFields fields) override;

 private:
  // From which shop to whom
  using Errand = std::pair<std::string, int>;
  static Errand ErrandOf(const DeleveryOrder& order) { return {order.get_shop_id, order.target_player_uuid}; }
  // Whether there is time to fetch and deliver it, and the same errand wasn't offered this evening.
  bool Suits(const DeleveryOrder& order) const;
  void Offer(const std::shared_ptr<DeleveryOrder>& order);
  void Accept(const std::shared_ptr<DeleveryOrder>& order);
  void GiveCoins();
  void Toggle();

  bool _isInRunning = false;
  int _success_task = 0, _failed_task = 0;
  std::shared_ptr<DeleveryOrder> _thisChoiceDeleveryOrder;  // the order that is offered now
  std::map<Errand, int> _lastOffers;                        // in game seconds
  int _lastGetWaitDeleveryTimeStamp = 0;
};

// The job of selling the clothing shop's goods to townspeople for a commission.
class MLRPromotionWorkTask : public JobTask {
 public:
  explicit MLRPromotionWorkTask(std::string task_id);

  // The arguments are the std::shared_ptr<BegItem> and its price.
  void OnPromotionSuccess(const AH_Message& message);

  void StartPawnTask() override;
  std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() override;
  void DescribeSave(SaveFields fields) override;

 private:
  void PayCommission(int commission, const BegItem& sold, HolidayExtra& extra);

  int _total_sale_money = 0;
};

}  // namespace seaside
