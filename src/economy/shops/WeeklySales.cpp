/*
 * Runs two weekly events on the game clock: a new choice of garments, and a sale on one kind of
 * vehicle that lasts a day. Each manager stores the time stamp of its next event, with -1 for none
 * planned. OnGameStart starts from the loaded stamps, catches up on one that has passed and then
 * lets Watch repeat the check on minute, day and year events. A check that finds the stamp reached
 * makes the choice, moves the stamp on by whole weeks and sends a mail.
 */
#include "economy/shops/WeeklySales.h"

#include "core/Game.h"
#include "core/KeptText.h"
#include "core/time/ClockManager.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "social/mail/MailManager.h"
#include "social/mail/MailStruct.h"
#include "tables/ItemConfig.h"

namespace seaside {

namespace {

constexpr int HourSeconds = 3600, DaySeconds = 86400, WeekSeconds = 604800;
// Weekdays count from Monday as 0.
constexpr int kMonday = 0, kWednesday = 2, kSaleHour = 14;

// That hour of the next such weekday. Today counts, even if the hour is over.
int NextWeekDay(const G_Time& time, int weekDay, int hour) {
  const int midnight =
      time.SecondTimeStamp() - time.Hour() * HourSeconds - time.Minute() * 60 - time.Second();
  // On a Friday (4), Monday (0) gives (7 + 0 - 4) % 7 = 3 days ahead. On the same weekday it gives
  // 0, so the result can lie earlier today, and callers must deal with that.
  return midnight + (7 + weekDay - time.WeekDay()) % 7 * DaySeconds + hour * HourSeconds;
}

// The last time, not after now, that is whole weeks after `due`.
int LatestWeekly(int due) { return GameSeconds() - (GameSeconds() - due) % WeekSeconds; }

// A time skip of whole hours raises no minute event, so this listens to days, too. Weekdays begin anew each
// year, so `plan` finds the next date again.
void Watch(const Tracked* owner, const std::function<void()>& check, const std::function<void()>& plan) {
  Clock().minuteUpdate.Set(owner, check);
  Clock().dayUpdate.Set(owner, check);
  Clock().yearUpdate.Set(owner, [check, plan] {
    // The check comes first because the plan overwrites the stamp with a coming date, and an event
    // already due would be lost.
    check();
    plan();
  });
}

void Unwatch(const Tracked* owner) {
  // At shutdown the clock may be gone before its listeners, and then there is nothing to remove.
  if (!ClockManager::instance) return;
  Clock().minuteUpdate.RemoveAll(owner);
  Clock().dayUpdate.RemoveAll(owner);
  Clock().yearUpdate.RemoveAll(owner);
}

// An id without a table row is refused, which also weeds out ids from a save that the table no
// longer has.
bool IsEligible(std::string_view id) {
  const ItemConfig* row = ItemConfig::GetData(id);
  return row && row->IsMLRChoice >= 1 && row->ItemType == BegItemType::CLOTH_;
}

}  // namespace

// The garments of the week

int MLRWeeklySupplyManager::GetNextMondayMorning(const G_Time& time) {
  const int morning = NextWeekDay(time, kMonday, RefreshHour);
  // On a Monday at 09:00, NextWeekDay gives 08:00 of the same day, so a week is added. At exactly
  // 08:00 the result is also a week ahead.
  return morning > time.SecondTimeStamp() ? morning : morning + WeekSeconds;
}

void MLRWeeklySupplyManager::OnGameStart() {
  const auto check = [this] { CheckWeeklyRefresh(); };
  const auto plan = [this] { _nextRefreshStamp = GetNextMondayMorning(Clock()); };
  if (_nextRefreshStamp < 0) SelectWeeklyItems();
  // A coming date is worked out again rather than taken from the save. A stamp that has passed is
  // kept, so that the check below still sees the missed refresh.
  if (_nextRefreshStamp < 0 || _nextRefreshStamp > GameSeconds()) plan();
  check();
  // Raised even if the check changed nothing, so that listeners also learn of garments just loaded
  // or chosen.
  StockChanged();
  Watch(this, check, plan);
}

void MLRWeeklySupplyManager::OnGameEnd() { Unwatch(this); }

void MLRWeeklySupplyManager::CheckWeeklyRefresh() {
  // The selection stands last, so it runs only when the refresh is due. If it fails, the stamp
  // stays as it is and the next check tries again.
  if (_nextRefreshStamp < 0 || GameSeconds() < _nextRefreshStamp || !SelectWeeklyItems()) return;
  // If the stamp is 17 days old, LatestWeekly gives the stamp plus 14 days, and the next refresh
  // is at plus 21. Several missed weeks thus bring one new choice and one mail.
  _nextRefreshStamp = LatestWeekly(_nextRefreshStamp) + WeekSeconds;
  StockChanged();
  SendNewStockMail();
}

bool MLRWeeklySupplyManager::SelectWeeklyItems() {
  std::vector<std::string> eligible, fresh;
  for (const std::string& id : ItemConfig::GetKeys()) {
    if (!IsEligible(id)) continue;
    eligible.push_back(id);
    if (!Contains(_itemIds, id)) fresh.push_back(id);
  }
  if (eligible.empty()) {
    Log::Warning("M.L.R每周特供没有可用的甄选服饰。");
    return false;
  }
  // Garments of the last choice return only when there are too few others. With 12 eligible ones
  // and 7 of them on the stand, just 5 are fresh, so the choice is made from the 12.
  _itemIds = fresh.size() >= WeeklyItemCount ? fresh : eligible;
  const int size = static_cast<int>(_itemIds.size()), count = std::min(WeeklyItemCount, size);
  // A partial shuffle: place i gets a random item from place i onwards, so no item is taken twice.
  // It relies on Random::Int leaving out its upper bound. With 3 candidates, count is 3 and the
  // list stays that short.
  for (int i = 0; i < count; ++i)
    std::iter_swap(_itemIds.begin() + i, _itemIds.begin() + Random::Int(i, size));
  _itemIds.resize(static_cast<size_t>(count));
  return true;
}

void MLRWeeklySupplyManager::SendNewStockMail() {
  const auto mail = MailManager::CreateMailFromNoPeople(
      "M.L.R服饰店",
      KeptText(
          "亲爱的居民：\nM.L.R每周特供上新啦！\n本周精选{0}件M.L."
          "R甄选服饰，欢迎到店挑选。\n每周一早上8点（游戏时间）更新。\n点击下方“前往”，即可直达M.L.R服饰店。",
          {static_cast<int>(_itemIds.size())}));
  mail->_isMLRWeeklySupplyMail = true;
  MailManager::instance->AddRegularMailToPlayer(mail);
}

Json MLRWeeklySupplyManager::ArchiveSave() {
  return Json::MakeObject({{"next_refresh_stamp", _nextRefreshStamp},
                           {"item_ids", Json::Array(_itemIds.begin(), _itemIds.end())}});
}

void MLRWeeklySupplyManager::ArchiveLoad(const Json& json) {
  _itemIds.clear();
  // The reset comes before the early return, so a save without a plan leaves -1 and OnGameStart
  // then makes the first choice.
  _nextRefreshStamp = -1;
  if (!json.Has("next_refresh_stamp") || !json["item_ids"].IsArray()) return;
  _nextRefreshStamp = json.Get("next_refresh_stamp", -1);
  for (const Json& id : json["item_ids"].Items())
    if (id.IsText() && IsEligible(id.AsText()) && !Contains(_itemIds, id.AsText()))
      _itemIds.push_back(id.AsText());
  // If ids were dropped as unknown, ineligible or double, the whole list is chosen anew instead of
  // being topped up.
  if (_itemIds.size() != WeeklyItemCount) SelectWeeklyItems();
}

// The sale of vehicles

bool BalingWeeklySaleManager::IsActive() const {
  // The start counts and the end does not: a sale begun at 1000 is active up to 87399 and over at
  // 87400.
  return _vehicleKind != BalingSaleVehicleKind::None && GameSeconds() >= _saleStartStamp &&
         GameSeconds() - SaleDurationSeconds < _saleStartStamp;
}

std::string BalingWeeklySaleManager::VehicleKindName() const {
  // Indexed by the enum's value, so the order has to match BalingSaleVehicleKind.
  constexpr const char* kNames[] = {"", "三轮车", "汽车", "摩托车"};
  return kNames[static_cast<int>(_vehicleKind)];
}

bool BalingWeeklySaleManager::IsDiscounted(std::string_view itemId) const {
  if (!IsActive()) return false;
  if (_vehicleKind == BalingSaleVehicleKind::Tricycle) return itemId == "san_lun_che";
  const std::string model = _vehicleKind == BalingSaleVehicleKind::Car ? "bao_leng_100" : "dian_dong_che";
  // The underscore lets variants of the model match, but not a longer name: bao_leng_100_x counts,
  // bao_leng_1000 does not.
  return itemId == model || itemId.starts_with(model + "_");
}

// SalePrice works in whole numbers and drops the rest: 999 becomes 7992 / 10 = 799.
int BalingWeeklySaleManager::GetPurchasePrice(std::string_view itemId, int normalPrice) const {
  return IsDiscounted(itemId) ? SalePrice(normalPrice) : normalPrice;
}

int BalingWeeklySaleManager::GetRecyclePrice(int normalPrice) const {
  return IsActive() ? 2 * normalPrice : normalPrice;
}

void BalingWeeklySaleManager::OnGameStart() {
  const auto check = [this] { CheckWeeklySale(); };
  const auto plan = [this] {
    _nextSaleStamp = NextWeekDay(Clock(), kWednesday, kSaleHour);
    // On a Wednesday at 15:00 the hour is over, so the sale moves to the next week. At exactly
    // 14:00 the stamp stays, and the check that follows starts the sale at once.
    if (_nextSaleStamp < GameSeconds()) _nextSaleStamp += WeekSeconds;
  };
  if (_nextSaleStamp < 0 || _nextSaleStamp > GameSeconds()) plan();
  check();
  Watch(this, check, plan);
}

void BalingWeeklySaleManager::OnGameEnd() { Unwatch(this); }

void BalingWeeklySaleManager::CheckWeeklySale() {
  if (_nextSaleStamp < 0 || GameSeconds() < _nextSaleStamp) return;
  // The sale starts at its due hour, not at the time of the check. If a Wednesday sale is first
  // noticed on Friday, it is already over and SendSaleMail sends nothing.
  _saleStartStamp = LatestWeekly(_nextSaleStamp);
  _nextSaleStamp = _saleStartStamp + WeekSeconds;
  ChooseVehicleKind();
  SendSaleMail();
}

void BalingWeeklySaleManager::ChooseVehicleKind() {
  // Draws 1 to 3, as the upper bound is left out, so None is never chosen.
  _vehicleKind = static_cast<BalingSaleVehicleKind>(Random::Int(1, 4));
}

// A running sale keeps its vehicle and is only announced again. The next weekly date is not
// touched.
void BalingWeeklySaleManager::StartTestSale() {
  if (!IsActive()) {
    _saleStartStamp = GameSeconds();
    ChooseVehicleKind();
  }
  SendSaleMail();
}

void BalingWeeklySaleManager::SendSaleMail() {
  if (!IsActive()) return;
  const auto mail = MailManager::CreateMailFromNoPeople(
      "八棱汽车", KeptText("亲爱的居民：\n想给出行添点新风采吗？八棱汽车限时特卖来啦！\n本轮{0}"
                           "全色系八折，旧车回收价也更高！\n优惠仅限24个游戏小时，到期恢复原价。\n点击"
                           "下方“前往”，来店里挑一辆心仪的座驾吧！",
                           {VehicleKindName()}));
  mail->_isBalingSaleMail = true;
  mail->_limitedSeconds = SaleDurationSeconds;
  // The mail carries the start of the sale and not the time of sending, so a mail sent hours later
  // still ends with the sale.
  mail->_secondStamp = _saleStartStamp;
  MailManager::instance->AddRegularMailToPlayer(mail);
}

Json BalingWeeklySaleManager::ArchiveSave() {
  return Json::MakeObject({{"next_sale_stamp", _nextSaleStamp},
                           {"sale_start_stamp", _saleStartStamp},
                           {"vehicle_kind", static_cast<int>(_vehicleKind)}});
}

void BalingWeeklySaleManager::ArchiveLoad(const Json& json) {
  _nextSaleStamp = json.Get("next_sale_stamp", -1);
  _saleStartStamp = json.Get("sale_start_stamp", -1);
  const int kind = json.Get("vehicle_kind", 0);
  // A number outside 1 to 3 becomes None, which keeps the index in VehicleKindName within its
  // table.
  _vehicleKind = static_cast<BalingSaleVehicleKind>(kind >= 1 && kind <= 3 ? kind : 0);
}

}  // namespace seaside
