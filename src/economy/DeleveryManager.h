#pragma once
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "world/ScenePosPair.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class PlayerState;

// An order of a townsperson for goods from a shop. Times are in game seconds.
class DeleveryOrder {
 public:
  using DeleveryDelegate = std::function<void(std::shared_ptr<DeleveryOrder>)>;
  using GetTargetPosFunc = std::function<ScenePosPair()>;
  struct SpeicalReward {
    std::string title;
    int addMoneyVal = 0, addCreditVal = 0;
  };

  std::vector<std::string> need_item_list;  // one id for each unit
  int target_player_uuid = 0;
  std::string get_shop_id;
  bool has_get_delevery = false;   // the rider has got the goods from the shop
  GetTargetPosFunc get_targetPos;  // returns the customer's present position
  std::string target_name;         // the name of the place
  int reward_money = 0, reward_credit = 0;
  std::vector<SpeicalReward> _specialRewardList;
  int limit_seconds = 0;  // counted from when a rider accepts the order
  float difficult = 0;    // from 0.5 (excluded) to 1
  int max_wait_got_time = 600, acc_wait_got_time = 0, _acc_running_time = 0;
  int _worker_uuid = 0;
  Event<std::shared_ptr<DeleveryOrder>> _onDeleveryTimeOver, _onDeleveryFinished;

  void AddSpecialReward(std::string title, int money, int credit) {
    _specialRewardList.push_back({std::move(title), money, credit});
  }
};

// The orders that wait for a rider, and those on their way. They aren't saved.
class DeleveryManager : public Tracked {
 public:
  using Order = std::shared_ptr<DeleveryOrder>;
  using Callback = DeleveryOrder::DeleveryDelegate;

  void OnGameStart();
  void Postpone(int seconds) { _lastSecondStamp += seconds; }  // when the clock was set by a cut-scene
  void AddDeleveryOrder(int customerUUID, std::vector<std::string> itemIds, const std::string& shopId,
                        const std::string& placeName, Callback onTimeOver = nullptr,
                        Callback onFinished = nullptr);
  // Takes the order with the nearest difficulty out of the waiting ones that suit the rider. A rider who
  // refuses it must drop it.
  Order GetOneWaittingDelveryOrder(float target_diffcult,
                                   const std::function<bool(const DeleveryOrder&)>& suits = nullptr);
  // Accepts the order.
  void GetDeleveryOrder(int riderUUID, Order order, Callback onTimeOver, Callback onFinished);
  void FinishedDeleveryOrder(Order order);
  Order GetWattingDeleveryOrderByPlayer(Ref<PlayerState> customer) const;
  Order GetRunningDeleveryOrderByPlayer(Ref<PlayerState> customer) const;
  void TickSeconds();
  void OnRunningDeleveryTimeOver(Order order) { order->_onDeleveryTimeOver(order); }

 private:
  std::vector<Order> _allWattingDeleveryOrder, _allRunningDeleveryOrder;
  int _lastSecondStamp = 0;
};

}  // namespace seaside
