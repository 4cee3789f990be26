/*
 * Keeps delivery orders in two lists, one for those waiting for a rider and one for those on their
 * way. AddDeleveryOrder fills the first; GetOneWaittingDelveryOrder takes an order out, and
 * GetDeleveryOrder puts it into the second. From there it leaves by being finished or by running
 * late, and the matching event tells the listeners. TickSeconds ages both lists by the game time
 * passed since its last run.
 */
#include "economy/DeleveryManager.h"

#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/time/G_Time.h"
#include "economy/shops/ShopManager.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "items/bags/TBeg.h"
#include "social/roles/Worker.h"
#include "world/BaseSceneManager.h"

#include <ranges>

namespace seaside {

namespace {

constexpr int kShortestLimit = 7000, kLongestLimit = 10000, kLeastMoney = 22;

// Empty callbacks aren't added, so callers may pass nullptr for an event they don't need.
void Listen(DeleveryOrder& order, DeleveryManager::Callback onTimeOver,
            DeleveryManager::Callback onFinished) {
  if (onTimeOver) order._onDeleveryTimeOver.Add(Owner(), std::move(onTimeOver));
  if (onFinished) order._onDeleveryFinished.Add(Owner(), std::move(onFinished));
}

// Returns the customer's earliest order in the list, or none, also when there is no customer.
DeleveryManager::Order OrderOf(const std::vector<DeleveryManager::Order>& orders,
                               const Ref<PlayerState>& customer) {
  for (const DeleveryManager::Order& order : orders)
    if (customer && order->target_player_uuid == customer->UUID()) return order;
  return nullptr;
}

}  // namespace

void DeleveryManager::OnGameStart() {
  // Set before the first tick, so that the time before the start isn't charged to any order.
  _lastSecondStamp = GameSeconds();
  Clock().secondUpdate.Set(this, [this] { TickSeconds(); });
}

void DeleveryManager::AddDeleveryOrder(int customerUUID, std::vector<std::string> itemIds,
                                       const std::string& shopId, const std::string& placeName,
                                       Callback onTimeOver, Callback onFinished) {
  const auto order = std::make_shared<DeleveryOrder>();
  // The customer is looked up once, but scene and position are read at each call, so a rider can
  // follow someone who moves. Without a customer or scene the result is an empty pair.
  order->get_targetPos = [customer = PawnManager::instance->GetPlayerByUUID(customerUUID)] {
    const Ref<BaseScene> scene =
        customer ? BaseSceneManager::instance->GetPawnScene(customer->Controller()) : nullptr;
    return scene ? ScenePosPair(scene->SceneId(), customer->Host().Position()) : ScenePosPair();
  };
  order->need_item_list = std::move(itemIds);
  order->target_player_uuid = customerUUID;
  order->target_name = placeName;
  order->get_shop_id = shopId;
  order->limit_seconds = Random::Int(kShortestLimit, kLongestLimit);
  // Less time means more difficulty: 7000 seconds give (0 + 2) * 0.5 = 1, and 8500 give (-0.5 + 2)
  // * 0.5 = 0.75. For 0.75 the money comes to 18 and is raised to 22, and the credit is 18.
  order->difficult =
      (static_cast<float>(order->limit_seconds - kShortestLimit) / (kShortestLimit - kLongestLimit) + 1 + 1) *
      0.5f;
  const float difficulty = Clamp01(order->difficult);
  order->reward_money = std::max(kLeastMoney, Truncate((difficulty * 0.5f + 1.5f) * 10));
  order->reward_credit = Truncate((difficulty * 0.6f + 1.4f) * 10);
  Listen(*order, std::move(onTimeOver), std::move(onFinished));
  _allWattingDeleveryOrder.push_back(order);
}

DeleveryManager::Order DeleveryManager::GetOneWaittingDelveryOrder(
    float target_diffcult, const std::function<bool(const DeleveryOrder&)>& suits) {
  Order nearest;
  const auto distance = [&](const Order& order) { return std::abs(order->difficult - target_diffcult); };
  // With equal distances the order that was added earlier wins, because only a strictly smaller
  // distance replaces it.
  for (const Order& order : _allWattingDeleveryOrder)
    if ((!suits || suits(*order)) && (!nearest || distance(order) < distance(nearest))) nearest = order;
  // From here on the order is in neither list, so it doesn't age until a rider accepts it.
  std::erase(_allWattingDeleveryOrder, nearest);
  return nearest;
}

// The goods leave the shop's supply now, one for each id; if the shop is gone, the order still
// starts. The callbacks join those given when the order was added.
void DeleveryManager::GetDeleveryOrder(int riderUUID, Order order, Callback onTimeOver, Callback onFinished) {
  if (const Ref<Shop> shop = ShopManager::instance->GetShop(order->get_shop_id))
    for (const std::string& id : order->need_item_list) shop->SupplyBeg()->DeleteItem(id);
  order->_worker_uuid = riderUUID;
  _allRunningDeleveryOrder.push_back(order);
  Listen(*order, std::move(onTimeOver), std::move(onFinished));
}

void DeleveryManager::FinishedDeleveryOrder(Order order) {
  // Only a running order can be finished, so a second call hands out no goods and raises no event.
  if (std::erase(_allRunningDeleveryOrder, order) == 0) return;
  if (const Ref<PlayerState> customer = PawnManager::instance->GetPlayerByUUID(order->target_player_uuid))
    for (const std::string& id : order->need_item_list)
      customer->MainBeg()->AddItem(std::make_shared<BegItem>(id, customer));
  order->_onDeleveryFinished(order);
}

DeleveryManager::Order DeleveryManager::GetWattingDeleveryOrderByPlayer(Ref<PlayerState> customer) const {
  return OrderOf(_allWattingDeleveryOrder, customer);
}

DeleveryManager::Order DeleveryManager::GetRunningDeleveryOrderByPlayer(Ref<PlayerState> customer) const {
  return OrderOf(_allRunningDeleveryOrder, customer);
}

void DeleveryManager::TickSeconds() {
  // Takes the difference and renews the stamp in one step, so a jump of the clock counts in full
  // unless Postpone has moved the stamp.
  const int passed = GameSeconds() - std::exchange(_lastSecondStamp, GameSeconds());
  for (const Order& order : _allWattingDeleveryOrder) order->acc_wait_got_time += passed;
  // Waiting orders end silently, without an event: after more than their longest wait, or once the
  // shop or its main worker is missing.
  std::erase_if(_allWattingDeleveryOrder, [](const Order& order) {
    const Ref<Shop> shop = ShopManager::instance->GetShop(order->get_shop_id);
    return order->acc_wait_got_time > order->max_wait_got_time || !shop || !shop->MainWorker();
  });
  // Iterates over a copy, because the callbacks of a late order may change the list of running
  // ones.
  const std::vector<Order> running = _allRunningDeleveryOrder;
  for (const Order& order : running | std::views::reverse) {
    order->_acc_running_time += passed;
    // Reaching the limit exactly is already late: 6990 seconds plus 10 with a limit of 7000 ends
    // the order.
    if (order->_acc_running_time < order->limit_seconds) continue;
    Guarded([&] { OnRunningDeleveryTimeOver(order); }, [] { return std::string("a late delivery"); });
    // Removed only after the event, so its listeners still find the order among the running ones.
    std::erase(_allRunningDeleveryOrder, order);
  }
}

}  // namespace seaside
