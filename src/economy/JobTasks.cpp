/*
 * Runs two jobs on a shared base: delivering orders and selling tagged goods for a commission.
 * Credit decides the stars, and the stars set the quota and bonus when a day begins. For
 * deliveries, the job's tick picks a waiting order and offers it in a popup; accepting adds a
 * separate order task, which reports its success or failure back to the job. Sales arrive as
 * messages instead. Either way the job adds credit, pays, checks the quota and then finishes the
 * work, with one HolidayExtra collecting the extras of all its payments.
 */
#include "economy/JobTasks.h"

#include "ai/AIController.h"
#include "ai/schedules/ScheduleAgent.h"
#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/GlobalDefinition.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/time/DurationEffectManager.h"
#include "core/time/G_Time.h"
#include "dialog/FateManager.h"
#include "economy/Counter.h"
#include "economy/shops/WorkPlace.h"
#include "engine/base/Random.h"
#include "items/Giving.h"
#include "items/bags/FullBag.h"
#include "items/bags/TBeg.h"
#include "social/roles/Worker.h"
#include "tables/ItemConfig.h"
#include "tasks/HeadArrowManager.h"
#include "tasks/PlayerTaskManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/notices/RightDownPopPanel.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"

namespace seaside {

namespace {

// Each row holds the credit to exceed, the day's quota and the bonus, so 100 credit is still no
// star and 101 is the first, with 10 orders for 90. The thresholds must rise, because
// SetTotalCredit searches from the top. Jobs keep a reference to the table, so it has to outlive
// them.
constexpr JobTask::Ranks kRiderRanks{
    {{0, 6, 50}, {100, 10, 90}, {380, 16, 160}, {770, 25, 240}, {1300, 35, 360}, {2150, 50, 500}}};
constexpr JobTask::Ranks kPromoterRanks{
    {{0, 3, 15}, {200, 5, 30}, {630, 8, 40}, {1400, 12, 60}, {2500, 16, 80}, {4300, 25, 100}}};
// kMostStars is also the last index of a Ranks table; the two must change together.
constexpr int kMostStars = 5, kStarsForSeveralOrders = 3, kOrdersForACoin = 20;
constexpr int kMostCounted = 1'000'000'000;           // no counter goes beyond this, whatever a save says
constexpr int kDay = 24 * 3600, kEvening = 6 * 3600;  // game seconds
constexpr int kLeastStay = 3600;        // how long the shopkeeper and the customer must still be there
constexpr const char* kShop = "_shop";  // ends the id of the arrow over the shopkeeper
constexpr const char* kCoupon = "houhai_coupon";

// Adds in 64 bits so that nothing overflows before the clamp: 900 million plus 200 million gives 1
// billion.
int Sum(int a, int b) {
  return static_cast<int>(std::clamp<int64_t>(int64_t{a} + b, -kMostCounted, kMostCounted));
}
int Part(int whole, float share) { return Truncate(static_cast<float>(whole) * share); }

// Callers here use the result without a check, so an order's customer must be known to the
// PawnManager.
Ref<PlayerState> CustomerOf(const DeleveryOrder& order) {
  return PawnManager::instance->GetPlayerByUUID(order.target_player_uuid);
}

// Gives an empty text when the shop can't be found.
std::string ShopNameOf(const DeleveryOrder& order) {
  const Ref<WorkPlace> shop = BaseSceneManager::instance->GetWorkPlaceById(order.get_shop_id);
  return shop ? GText::GetLocalizeText(shop->WorkPlaceName()) : "";
}

// Hands the goods over; none while the shop is closed.
Ref<PlayerState> ShopkeeperOf(const DeleveryOrder& order) {
  const Ref<WorkPlace> shop = BaseSceneManager::instance->GetWorkPlaceById(order.get_shop_id);
  // The chain may stop at a missing shop or a shop without a main worker, so callers must expect
  // null.
  const Ref<Worker> keeper = shop ? shop->MainWorker() : nullptr;
  return keeper ? keeper->Host().Get<PlayerState>() : nullptr;
}

std::string Describe(const DeleveryOrder& order) {
  return GText::GFormat(
      "将{0}的外卖送往{1}<color=yellow>{2}</color>处",
      {ShopNameOf(order), GText::GetLocalizeText(order.target_name), CustomerOf(order)->PeopleName()});
}

// Game seconds until the person goes home. Who doesn't work today can be found all day.
int SecondsAtWork(const Ref<PlayerState>& person) {
  const Ref<ScheduleAgent> day = person->Host().Get<ScheduleAgent>();
  const auto hours = day ? day->WorkingHours() : std::vector<SimpleTimeSection>();
  const auto ofDay = [](const SimpleTime& time) { return time.Hour * 3600 + time.Minute * 60; };
  const SimpleTime now = Clock().ToSimpleTime();
  // Adding a day before the remainder handles shifts that pass midnight: at 22:00 with an end at
  // 02:00, 7200 - 79200 + 86400 leaves 14400 seconds.
  for (const SimpleTimeSection& section : hours)
    if (section.CheckIsInSection(now)) return (ofDay(section.end) - ofDay(now) + kDay) % kDay;
  // Someone who has working hours but is outside them counts as gone, which is 0.
  return hours.empty() ? kDay : 0;
}

bool IsOpen(const DeleveryOrder& order) {
  const Ref<WorkPlace> shop = BaseSceneManager::instance->GetWorkPlaceById(order.get_shop_id);
  return shop && shop->IsOpen();
}

// Goes by what the customer's AI is doing now and not by the timetable, so Suits asks for both.
bool IsAtWork(const DeleveryOrder& order) {
  const Ref<AIController> customer = CustomerOf(order)->Host().Get<AIController>();
  return customer && customer->IsInStableStatus();
}

// A room's name, and where its door is.
std::string AddressOf(const Ref<BaseScene>& place, Vec3 at) {
  const std::string name = GText::GetLocalizeText(place->SceneName());
  // For an open place, or when no door is found, the plain name is returned without the outer
  // scene.
  const Ref<SceneEntrance> door = place->IsClose() ? place->GetNearestEntranceToOuter(at) : nullptr;
  const Ref<BaseScene> outside = door ? door->Host().GetAbove<BaseScene>() : nullptr;
  return outside ? Format("{0} ({1})", {name, GText::GetLocalizeText(outside->SceneName())}) : name;
}

// Null if the rider has no such task, for example after leaving the job while an order was still
// running.
std::shared_ptr<DelevaryWorkTask> JobOf(const PlayerState& rider) {
  return std::dynamic_pointer_cast<DelevaryWorkTask>(
      rider.Host().Get<PlayerTaskManager>()->GetTaskByID("delivery_work"));
}

}  // namespace

// Both jobs

void JobTask::StartPawnTask() {
  PawnTask::StartPawnTask();
  // The handler is registered under this task as its owner, which is how EndPawnTask finds it
  // again.
  Clock().dayUpdate.Set(shared_from_this(), [this] { onNewDay(); });
  // Sets the first quota at once; without it the quota would stay 0 until the next day and the
  // first piece of work would already earn the bonus.
  onNewDay();
  Story().AddMark("has_work");
}

void JobTask::EndPawnTask() {
  PawnTask::EndPawnTask();
  Clock().dayUpdate.RemoveAll(shared_from_this());
}

// Quota and bonus are fixed here for the whole day. A rider who gains the first star at noon keeps
// the quota of 6 and the bonus of 50 until this runs again.
void JobTask::onNewDay() {
  const Rank& rank = _ranks[static_cast<size_t>(_star_num)];
  _thisDayAccTaskNum = 0;
  _isInAwarding = false;
  _dayNeedTaskNum = rank.quota;
  _thisDayAwardVal = rank.bonus;
}

// Walks down from the highest star to the first threshold that the credit exceeds. A rider with
// 400 fails 2150, 1300 and 770 but passes 380, so gets 2 stars. Row 0 isn't tested, so negative
// credit ends at 0 stars. Stars can be lost this way too.
void JobTask::SetTotalCredit(int credit) {
  _total_credit = credit;
  int stars = kMostStars;
  while (stars > 0 && credit <= _ranks[static_cast<size_t>(stars)].aboveCredit) --stars;
  SetStarNum(stars);
}

// The clamp keeps the number a valid index into _ranks. A rise by several stars shows one popup
// with the new number, and a fall shows none.
void JobTask::SetStarNum(int stars) {
  stars = std::clamp(stars, 0, kMostStars);
  if (stars > _star_num)
    CommonUIUtils::AddRightDownPop("星级提升", GText::GFormat(_praise, {stars}), nullptr, nullptr, nullptr,
                                   /*showTime=*/true, 6);
  _star_num = stars;
}

// Changes the credit of this period alone; the total and the stars stay as they are.
void JobTask::ChangePerformance(int change) { _this_credit = Sum(_this_credit, change); }

void JobTask::AddCredit(int credit) {
  ChangePerformance(credit);
  SetTotalCredit(Sum(_total_credit, credit));
}

// Pays the plain amounts and adds what the holiday activity returns to `extra`, so that FinishWork
// can show one sum for several payments.
void JobTask::Pay(int money, int popularity, HolidayExtra& extra) {
  OwnPlayer()->ChangeMoney(static_cast<float>(money));
  extra.money += Game().IngameTownActivityMgr().ApplyLaborDayMoneyBonus(TaskID(), money);
  if (popularity == 0) return;
  OwnPlayer()->ChangePopularty(static_cast<float>(popularity));
  extra.popularity += Game().IngameTownActivityMgr().ApplyLaborDayPopularityBonus(TaskID(), popularity);
}

// The bonus also counts as credit for this period, but not towards the stars. Callers check
// _isInAwarding first, which limits it to once a day.
void JobTask::PayQuotaBonus(HolidayExtra& extra) {
  _isInAwarding = true;
  ChangePerformance(_thisDayAwardVal);
  Pay(_thisDayAwardVal, 0, extra);
}

// Call this after the last Pay, or the message will lack part of the holiday extras.
void JobTask::FinishWork(const HolidayExtra& extra) {
  IngameTownActivityManager& town = Game().IngameTownActivityMgr();
  town.ShowLaborDayBonusRewardQuickMsg(
      TaskID(),
      {town.GetLaborDayMoneyRewardDesc(extra.money), town.GetLaborDayPopularityRewardDesc(extra.popularity)},
      ItemConfig::GetData(kCoupon)->Sprite(), 4);
  town.TryGrantLaborDayTicket(TaskID());
  Send(MESSAGE_TYPE::ON_FINISH_NORMAL_TASK);
}

std::shared_ptr<PawnTaskInfo> JobTask::GetPawnTaskInfo() {
  const auto info = PawnTask::GetPawnTaskInfo();
  info->_useStar = true;
  info->_star_num = _star_num;
  return info;
}

void JobTask::DescribeSave(SaveFields fields) {
  PawnTask::DescribeSave(fields);
  fields("this_credit", _this_credit, -kMostCounted, kMostCounted);
  fields("total_credit", _total_credit, -kMostCounted, kMostCounted);
  // The bounds match the rows of _ranks, which this number indexes.
  fields("star_num", _star_num, 0, kMostStars);
  // Quota and bonus are saved as well, because they belong to the stars held when onNewDay last
  // ran and star_num may have changed since.
  fields("day_need_task_count", _dayNeedTaskNum, -kMostCounted, kMostCounted);
  fields("day_acc_task_count", _thisDayAccTaskNum, -kMostCounted, kMostCounted);
  fields("is_in_awarding", _isInAwarding);
  fields("day_rewarding_val", _thisDayAwardVal, -kMostCounted, kMostCounted);
}

// One order

DelevaryOrderTask::DelevaryOrderTask(std::shared_ptr<DeleveryOrder> order, int seconds)
    : PawnTask("delivery_order", seconds), _delevery_order(std::move(order)) {
  _isInfinity = _showRedDot = false;
  _isShowInMainScreen = true;
}

void DelevaryOrderTask::InitPawnTask(Ref<PlayerState> player, int uuid) {
  PawnTask::InitPawnTask(player, uuid);
  // The callback holds the task weakly, so it doesn't keep a finished task alive, and a timeout
  // that comes after the task is gone does nothing.
  const auto onTimeOver = [self = weak_from_this()](DeleveryManager::Order order) {
    if (const auto task = std::static_pointer_cast<DelevaryOrderTask>(self.lock()))
      task->Fail(GText::GFormat("您送晚了，{0}的外卖已经超时", {CustomerOf(*order)->PeopleName()}));
  };
  Game().DeleveryMgr().GetDeleveryOrder(player->UUID(), _delevery_order, onTimeOver, nullptr);
  const Ref<PlayerState> customer = CustomerOf(*_delevery_order);
  SetTargetPlayerNameId(customer->PlayerNameId());
  // The uuid keeps apart the arrows of two orders for the same customer. The shop's arrow has the
  // same id with kShop at the end, so both can be removed later without storing a second id.
  _headArrowId = Format("delevery_{0}_{1}", {uuid, customer->PlayerNameId()});
  HeadArrowManager::instance->CreateHeadArrow(_headArrowId, customer->Host(), 0);
  if (const Ref<PlayerState> keeper = ShopkeeperOf(*_delevery_order))
    HeadArrowManager::instance->CreateHeadArrow(_headArrowId + kShop, keeper->Host(), 0);
}

void DelevaryOrderTask::StartPawnTask() {
  PawnTask::StartPawnTask();
  CommonUIUtils::PlayerAddQuickMsg(OwnPlayer()->Controller(), "您接受了新的订单");
  Story().AddMark("has_get_knight_order");
}

// May be called again: once the meal is fetched it returns true without making another one, and
// after a full bag nothing has changed, so the player can come back.
bool DelevaryOrderTask::OnGetDelevery() {
  if (_delevery_order->has_get_delevery) return true;
  if (OwnPlayer()->MainBeg()->GetIsFull()) {
    TellBagIsFull("背包满了,不能放入外卖");
    return false;
  }
  const auto meal = std::make_shared<BegItem>("wai_mai");
  // The order task isn't saved, so a saved meal would come back without its order.
  meal->_isArchive = false;
  meal->_releventDeleveryOrder = std::static_pointer_cast<DelevaryOrderTask>(shared_from_this());
  CommonUIUtils::AddItemToPlayer(meal, /*isRightDownPop=*/true);
  _deleveryBegItem = meal;
  // From here on TickFunc watches the meal, so the meal must already be in the bag and stored in
  // _deleveryBegItem, or the order would fail at once.
  _delevery_order->has_get_delevery = true;
  HeadArrowManager::instance->RemoveHeadArrow(_headArrowId + kShop);
  CommonUIUtils::AddRightDownPop("获取外卖",
                                 GText::GFormat("获取了来自{0}的外卖", {ShopNameOf(*_delevery_order)}));
  SetCanBeFinshed(true);
  return true;
}

// The order fails when the meal no longer exists or lies in no bag. Which bag it is in makes no
// difference.
void DelevaryOrderTask::TickFunc() {
  if (!_delevery_order->has_get_delevery) return;
  const auto meal = _deleveryBegItem.lock();
  if (!meal || !meal->owningBeg()) OnWaimaiItemDroped();
}

void DelevaryOrderTask::OnFinishDelevery() {
  SetTStatus(TaskStatus::SUCCESS);
  Game().DeleveryMgr().FinishedDeleveryOrder(_delevery_order);
}

// The first outcome stands. EndPawnTask takes the meal out of the bag, which looks like a dropped
// meal to TickFunc, and this check keeps that from failing an order that is already over.
void DelevaryOrderTask::Fail(std::string_view reason) {
  if (IsOver()) return;
  CommonUIUtils::AddQuickMsg(reason);
  SetTStatus(TaskStatus::FAIL);
}

// Cleans up after success and failure alike. The meal may be gone by now, and the shop's arrow may
// have been removed by OnGetDelevery or not created at all.
void DelevaryOrderTask::EndPawnTask() {
  PawnTask::EndPawnTask();
  const auto meal = _deleveryBegItem.lock();
  if (meal && meal->owningBeg()) meal->owningBeg()->RemoveItem(meal);
  HeadArrowManager::instance->RemoveHeadArrow(_headArrowId);
  HeadArrowManager::instance->RemoveHeadArrow(_headArrowId + kShop);
}

void DelevaryOrderTask::OnTaskSuccess() {
  PawnTask::OnTaskSuccess();
  // Without the job there is nobody to report to, and the order ends without pay or credit from
  // here.
  if (const auto job = JobOf(*OwnPlayer())) job->OnOrderTaskSuccess(*this);
}

void DelevaryOrderTask::OnTaskFailed() {
  PawnTask::OnTaskFailed();
  if (const auto job = JobOf(*OwnPlayer())) job->OnOrderTaskFailed(*this);
}

std::shared_ptr<PawnTaskInfo> DelevaryOrderTask::GetPawnTaskInfo() {
  const auto info = PawnTask::GetPawnTaskInfo();
  const DeleveryOrder& order = *_delevery_order;
  const ScenePosPair customer = order.get_targetPos();
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetScene(customer.scene_id);
  info->_isShowInMainScreen = true;
  info->_target = scene ? scene->SceneName() : order.target_name;
  info->_desc =
      (order.has_get_delevery ? GText::GetLocalizeText("<color=red>[已获取]</color>") : "") + Describe(order);
  for (const DeleveryOrder::SpeicalReward& reward : order._specialRewardList)
    info->_desc +=
        GText::GFormat("\n<color=red>{0}</color> 奖励金钱 : {1}  奖励绩效 : {2}\n",
                       {GText::GetLocalizeText(reward.title), reward.addMoneyVal, reward.addCreditVal});
  // Turns seconds from now into a clock time, wrapping at midnight: at 22:30, 7200 seconds ahead
  // gives 24:30, shown as 00:30.
  const auto hourIn = [](int seconds) {
    const int then = Clock().Hour() * 3600 + Clock().Minute() * 60 + seconds;
    const auto two = [](int number) { return GlobalDefinition::formatTime(std::to_string(number), 2); };
    return two(then / 3600 % 24) + ":" + two(then / 60 % 60);
  };
  int left = order.limit_seconds - order._acc_running_time;
  // The deadline is the earlier of the order's limit and the customer's way home: with 5400
  // seconds left and a customer leaving in 3600, it is 3600. A stay of 0 is ignored, as it would
  // show the present time as the deadline.
  if (const int stay = SecondsAtWork(CustomerOf(order)); stay > 0) left = std::min(left, stay);
  info->_twoLineTxtList = {
      {"委托地点", scene ? AddressOf(scene, customer.pos) : order.target_name},
      {"最晚送达", hourIn(left)},
      {"完成奖励", GText::GetLocalizeText("现金") + ": " + std::to_string(order.reward_money)}};
  const Ref<PlayerState> keeper = order.has_get_delevery ? nullptr : ShopkeeperOf(order);
  if (keeper) {
    info->_twoLineTxtList.push_back({"取货", Format("{0} ({1})", {keeper->PeopleName(), ShopNameOf(order)})});
    // The pickup deadline is listed when the shopkeeper leaves before the delivery is due;
    // otherwise the delivery time is the tighter one.
    if (const int stay = SecondsAtWork(keeper); stay < left)
      info->_twoLineTxtList.push_back({"最晚取货", hourIn(stay)});
  }
  return info;
}

// The rider

DelevaryWorkTask::DelevaryWorkTask(std::string task_id)
    : JobTask(std::move(task_id), kRiderRanks, "恭喜你，经过你的努力配送，你的骑士星级提升到了{0}星！") {}

void DelevaryWorkTask::TickFunc() {
  // Withdraws an open offer. Its buttons compare their order with _thisChoiceDeleveryOrder, so a
  // later press has no effect.
  if (Game().DurationEffectMgr().IsInWork()) {
    _thisChoiceDeleveryOrder = nullptr;  // nobody waits hours for an answer
    return;
  }
  if (!_isInRunning || _thisChoiceDeleveryOrder) return;
  // Below three stars a rider gets no new offer while another order is running.
  if (StarNum() < kStarsForSeveralOrders &&
      OwnPlayer()->Host().Get<PlayerTaskManager>()->GetTaskByID("delivery_order"))
    return;
  // More stars shorten the wait between offers and are passed on to the choice of order. With 3
  // stars, skill is 0.6 and the wait is 480 - 0.6 * 420 = 228 game seconds. The wait counts from
  // the last offer, so a search that finds nothing is repeated on the next tick.
  const float skill = static_cast<float>(StarNum()) / kMostStars;
  if (static_cast<float>(GameSeconds() - _lastGetWaitDeleveryTimeStamp) < Lerp(480.f, 60.f, skill)) return;
  const auto suits = [this](const DeleveryOrder& order) { return Suits(order); };
  if (const auto order = Game().DeleveryMgr().GetOneWaittingDelveryOrder(skill, suits)) Offer(order);
}

bool DelevaryWorkTask::Suits(const DeleveryOrder& order) const {
  const auto last = _lastOffers.find(ErrandOf(order));
  // The same shop and customer are left out for six game hours after an offer, whatever the answer
  // was: one made at 10:00 can come again from 16:00.
  if (last != _lastOffers.end() && GameSeconds() - last->second < kEvening) return false;
  const Ref<PlayerState> keeper = ShopkeeperOf(order);
  // The keeper must be tested first, because SecondsAtWork uses the person without a check.
  return keeper && IsOpen(order) && IsAtWork(order) && SecondsAtWork(keeper) >= kLeastStay &&
         SecondsAtWork(CustomerOf(order)) >= kLeastStay;
}

void DelevaryWorkTask::Offer(const std::shared_ptr<DeleveryOrder>& order) {
  if (_isInAwarding) order->AddSpecialReward("超额配送", 8, 10);
  _thisChoiceDeleveryOrder = order;
  _lastGetWaitDeleveryTimeStamp = _lastOffers[ErrandOf(*order)] = GameSeconds();
  // Makes the handlers for both buttons. The weak pointer is tested before any member is read,
  // since the popup can outlast the job. Comparing the order makes a second press, or one on a
  // withdrawn offer, do nothing.
  const auto answer = [this, order, self = weak_from_this()](bool accepts) {
    return [=, this](const std::shared_ptr<RightDownPopInfo>&) {
      if (self.expired() || _thisChoiceDeleveryOrder != order) return;
      // Cleared before Accept, so that the next offer can come even if Accept turns the order
      // down.
      _thisChoiceDeleveryOrder = nullptr;
      if (accepts) Accept(order);
    };
  };
  UIManager::instance->GetPanel<RightDownPopPanel>()
      ->AddPopInfo("骑士订单", Describe(*order), nullptr, answer(true), answer(false), /*showTime=*/true, 6)
      ->_isAnswered = [this, order, self = weak_from_this()] {
    return self.expired() || _thisChoiceDeleveryOrder != order;
  };
}

// Shop and customer are checked again, as either may have changed while the popup was open.
void DelevaryWorkTask::Accept(const std::shared_ptr<DeleveryOrder>& order) {
  if (!IsOpen(*order)) return CommonUIUtils::AddQuickMsg("由于商店已打烊，无法接受该订单");
  if (!IsAtWork(*order)) return CommonUIUtils::AddQuickMsg("无法接受该订单");
  OwnPlayer()->Host().Get<PlayerTaskManager>()->AddTask(
      std::make_shared<DelevaryOrderTask>(order, order->limit_seconds));
}

void DelevaryWorkTask::OnOrderTaskSuccess(const DelevaryOrderTask& task) {
  const DeleveryOrder& order = *task._delevery_order;
  int money = order.reward_money, credit = order.reward_credit;
  for (const DeleveryOrder::SpeicalReward& reward : order._specialRewardList) {
    money += reward.addMoneyVal;
    credit += reward.addCreditVal;
  }
  // Both counters go up before StillNeeded and GiveCoins read them, so this order counts towards
  // the quota and the coin.
  ++_success_task;
  ++_thisDayAccTaskNum;
  AddCredit(credit);

  HolidayExtra extra;
  // An order worth 64 pays 64 money and 22 popularity (22.4 rounded). The coat below adds 12 and
  // 2, cut down from 12.8 and 2.56.
  const int popularity = RoundHalfEven(static_cast<float>(money) * 0.35f);
  Pay(money, popularity, extra);
  CommonUIUtils::AddQuickMsg(GText::GFormat(
      "骑士订单完成啦！金钱奖励: <color=yellow>{0}</color> 人气奖励: <color=yellow>{1}</color>",
      {money, popularity}));
  if (OwnPlayer()->GetHasEquip("wai_mai_yuan_da_yi")) {
    const int tip = Part(money, 0.2f), fame = Part(money, 0.04f);
    Pay(tip, fame, extra);
    CommonUIUtils::AddQuickMsg(GText::GFormat(
        "由于身着骑士大衣，额外获得金钱奖励: <color=yellow>{0}</color> 人气奖励: <color=yellow>{1}</color>",
        {tip, fame}));
  }
  // With a quota of 6, the first five orders show what is left and the sixth pays the bonus. After
  // that neither branch runs for the rest of the day.
  if (!_isInAwarding && StillNeeded() > 0)
    CommonUIUtils::AddQuickMsg(GText::GFormat("今日还需配送<color=red>{0}</color>单即可获得奖励哦！",
                                              {StillNeeded(), _thisDayAwardVal}),
                               6);
  else if (!_isInAwarding) {
    PayQuotaBonus(extra);
    CommonUIUtils::AddQuickMsg(
        GText::GFormat("今日配送达标，奖励<color=yellow>{0}</color>元！", {_thisDayAwardVal}), 6);
  }
  GiveCoins();
  FinishWork(extra);
}

// The two chances are independent of each other and of the sure coin on every twentieth success,
// so one order can bring two coins. After 47 successes, 7 have passed since the last sure coin and
// 13 remain.
void DelevaryWorkTask::GiveCoins() {
  if (Random::Chance(0.1f)) Give(kCoupon, 1, /*isRightDownPop=*/true);
  if (Random::Chance(0.05f)) Give("knight_coin", 1, /*isRightDownPop=*/true);
  const int sinceLast = _success_task % kOrdersForACoin;
  if (sinceLast == 0) return Give("knight_coin", 1, /*isRightDownPop=*/true);
  CommonUIUtils::AddQuickMsg(GText::GFormat("再完成{0}单将必定奖励一枚<color=yellow>骑士币</color>，加油！",
                                            {kOrdersForACoin - sinceLast}));
}

void DelevaryWorkTask::OnOrderTaskFailed(const DelevaryOrderTask& task) {
  ++_failed_task;
  // Costs half the order's credit, rounded towards zero, so 15 takes away 7. This can cost a star.
  AddCredit(-task._delevery_order->reward_credit / 2);
  CommonUIUtils::AddQuickMsg("您的配送失败，已被取消");
}

// Switching off stops new offers; accepted orders go on, and an offer already on screen can still
// be answered.
void DelevaryWorkTask::Toggle() {
  _isInRunning = !_isInRunning;
  CommonUIUtils::PlayerAddQuickMsg(OwnPlayer()->Controller(),
                                   _isInRunning ? "你已经开始配送骑士订单" : "您已经停止配送骑士订单");
  if (_isInRunning) Story().AddMark("has_open_knight_order");
  Send(MESSAGE_TYPE::PLAYER_TASK_UPDATE);
}

std::shared_ptr<PawnTaskInfo> DelevaryWorkTask::GetPawnTaskInfo() {
  const auto info = JobTask::GetPawnTaskInfo();
  const GameDataAssetConfigFile& config = TotalGameManager::instance->GamedataAssetConfigFile();
  // The second number is all orders that ended, so 12 successes and 3 failures show as 12/15.
  info->_twoLineTxtList = {{"配送单量", Format("{0}/{1}", {_success_task, Sum(_success_task, _failed_task)})},
                           {"当前状态", _isInRunning ? "配送中" : "未开始"}};
  info->_optionList = {{_isInRunning ? "结束配送" : "开始配送", [this, self = weak_from_this()] {
                          if (!self.expired()) Toggle();
                        }}};
  info->_optionColorList = {_isInRunning ? config.col_red : config.col_green};
  return info;
}

// The open offer and the times of earlier offers aren't saved.
void DelevaryWorkTask::DescribeSave(SaveFields fields) {
  JobTask::DescribeSave(fields);
  fields("is_running", _isInRunning);
  fields("success_task", _success_task, -kMostCounted, kMostCounted);
  fields("failed_task", _failed_task, -kMostCounted, kMostCounted);
}

// The promoter

MLRPromotionWorkTask::MLRPromotionWorkTask(std::string task_id)
    : JobTask(std::move(task_id), kPromoterRanks,
              "恭喜你，经过你的努力工作，你的MLR销售员星级提升到了{0}星！") {}

void MLRPromotionWorkTask::StartPawnTask() {
  JobTask::StartPawnTask();
  // The uuid gives each worker a listener name of their own.
  Listen(MESSAGE_TYPE::ON_PROMOTION_SUCCESS, "MLRPromotionWorkTask" + std::to_string(OwnPlayer()->UUID()),
         [this](const AH_Message& message) { OnPromotionSuccess(message); });
}

void MLRPromotionWorkTask::OnPromotionSuccess(const AH_Message& message) {
  const auto sold = message.Param<std::shared_ptr<BegItem>>(0);
  if (!sold || !sold->CheckHasTag("mlr_promotion")) return;
  // A price of 200 earns 20 to 50, and the credit differs from that by at most 5.
  int earned = Part(message.Param<int>(1), Random::Real(0.1f, 0.25f));
  int credit = earned + Random::Int(-5, 5);
  // After the quota bonus, each further sale has the bonus added to its earnings, and its credit
  // grows by the number of sales made before it today.
  if (_isInAwarding) {
    earned += _thisDayAwardVal;
    credit += _thisDayAccTaskNum;
  }
  AddCredit(credit);
  // Possible from the sixth sale of the day.
  if (++_thisDayAccTaskNum > 5 && Random::Chance(0.1f)) Give("mlr_choice_card");

  HolidayExtra extra;
  if (OwnPlayer()->IsPlayer()) {
    // The player receives 80 percent, cut down to a whole number: 57 becomes 45. Other workers get
    // no commission paid here, but their earnings still go into the total.
    earned = Part(earned, 0.8f);
    PayCommission(earned, *sold, extra);
  }
  // Sums up the earnings, not the prices of the goods.
  _total_sale_money = Sum(_total_sale_money, earned);
  if (!_isInAwarding && StillNeeded() <= 0) {
    PayQuotaBonus(extra);
    CommonUIUtils::AddRightDownPop(
        "MLR销售奖励",
        GText::GFormat("由于您今日的推销单量已经达到奖励标准，M.L.R旗舰店特别奖励您<color=red>{0}</"
                       "color>现金，以及<color=green>{1}</color>绩效",
                       {_thisDayAwardVal, _thisDayAwardVal}),
        nullptr, nullptr, nullptr, /*showTime=*/true, 7);
  }
  FinishWork(extra);
}

// Runs after the sale was counted, so the number still needed is up to date, and before the quota
// bonus, which has its own popup.
void MLRPromotionWorkTask::PayCommission(int commission, const BegItem& sold, HolidayExtra& extra) {
  Pay(commission, RoundHalfEven(static_cast<float>(commission) * 0.15f), extra);
  std::string text = GText::GFormat(
      "由于您成功地推销出了商品，M.L.R旗舰店奖励您<color=yellow>{0}</color>激励金。", {commission});
  if (StillNeeded() > 0)
    text += GText::GFormat("当前还需拿下<color=red>{0}</color>单即可获得奖励", {StillNeeded()});
  CommonUIUtils::AddRightDownPop("拿下一单", text, sold.Config().Sprite(), nullptr, nullptr,
                                 /*showTime=*/true, 6);
  if (Random::Chance(0.05f)) Give(kCoupon, 1, /*isRightDownPop=*/true);
}

std::shared_ptr<PawnTaskInfo> MLRPromotionWorkTask::GetPawnTaskInfo() {
  const auto info = JobTask::GetPawnTaskInfo();
  info->_twoLineTxtList = {{"累计销售额", std::to_string(_total_sale_money)}};
  return info;
}

void MLRPromotionWorkTask::DescribeSave(SaveFields fields) {
  JobTask::DescribeSave(fields);
  fields("total_sale_money", _total_sale_money, -kMostCounted, kMostCounted);
}

}  // namespace seaside
