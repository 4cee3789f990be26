// The part of IngameTownActivityManager that hides eggs at Christmas and blessings at the New Year.
#include "core/TotalGameManager.h"
#include "core/save/ArchiveManager.h"
#include "engine/base/Dates.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "homes/festive/LanternRiddleConfigManager.h"
#include "items/bags/BegItem.h"
#include "platform/Platform.h"
#include "tables/ItemConfig.h"
#include "tasks/events/HiddenThings.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "world/objects/SceneItem.h"

#include <chrono>

namespace seaside {

namespace {

// Only a new game uses these counts. After a load the count comes from the server's record, or
// from the caller of the Regenerate methods.
constexpr int kFirstEggs = 5, kFirstWufus = 20;

}  // namespace

// Without a TotalGameManager it is no season at all: this and the New Year check then both return
// false instead of failing.
bool IngameTownActivityManager::CanGrantChristmasEventItem() {
  return TotalGameManager::instance && TotalGameManager::instance->_is_chirstmas;
}

bool IngameTownActivityManager::CanGrantNewYearEventItem() {
  return TotalGameManager::instance && TotalGameManager::instance->_is_new_year;
}

// Both collections are created even out of season, because saving and loading use them without a
// check.
void IngameTownActivityManager::StartSeasons() {
  _chirstmasEggs = std::make_shared<HiddenThings>(HiddenThings::ChirstmasEggs());
  _wufus = std::make_shared<HiddenThings>(HiddenThings::Wufus());
  if (CanGrantChristmasEventItem()) {
    // Only sends a request. The eggs appear when the server answers, and not at all if a save has
    // been loaded by then.
    _chirstmasEggs->Begin(kFirstEggs);
    FetchEggGifts();
  }
  if (CanGrantNewYearEventItem()) _wufus->Begin(kFirstWufus);
}

// Appends to the gift list without clearing it, so a second call would list each gift twice and
// change the odds. Rows with an unknown item or a count below 1 are dropped, which lets
// GetRandomEgg draw from the list without further checks.
void IngameTownActivityManager::FetchEggGifts() {
  const auto keep = [this](const Answer<std::vector<CloudObject>>& answer) {
    for (const CloudObject& row : answer.value) {
      ItemCountPair gift{std::string(Trim(row.fields.Get("item_id", ""))), row.fields.Get("number", 0)};
      if (gift.Count > 0 && ItemConfig::GetData(gift.ItemId)) _allIEggGetItemList.push_back(std::move(gift));
    }
  };
  Platform::instance().cloudObjects->Query("chirstmas_egg_config", this, keep);
}

void IngameTownActivityManager::SaveSeasons(Json& json) const {
  _chirstmasEggs->Save(json);
  json["last_get_sock_gift_day"] = _lastGetSockGiftDay;
  _wufus->Save(json);
  json["play_firework_today"] = _playFireworkToday;
}

// Needs StartSeasons to have run. Both collections load before either resumes, as Resume compares
// the server's campaign with the one that Load has read.
void IngameTownActivityManager::LoadSeasons(const Json& json) {
  _lastGetSockGiftDay = json.Get("last_get_sock_gift_day", _lastGetSockGiftDay);
  _chirstmasEggs->Load(json);
  _wufus->Load(json);
  if (CanGrantChristmasEventItem())
    _chirstmasEggs->Resume([] {
      CommonUIUtils::AddQuickMsg("<color=yellow>圣诞行者在城镇各处放置了彩蛋，赶紧去寻找吧！</color>", 5);
    });
  // Out of season the saved firework flag is not taken over, so a flag saved during the New Year
  // cannot start a show after it.
  if (!CanGrantNewYearEventItem()) return;
  _playFireworkToday = json.Get("play_firework_today", false);
  _wufus->Resume([] {
    CommonUIUtils::AddQuickMsg(
        "<color=yellow>喜迎新春，五福降临！快去地图上找“德、康、寿、善、富”吧！</color>", 5);
    // Reached only when the server names a campaign other than the saved one. With the same
    // campaign the riddles stay as they are.
    LanternRiddleConfigManager::ForceRefreshAllLanternRiddles();
    CommonUIUtils::AddQuickMsg("<color=yellow>灯谜已刷新，快去试试新题目吧！</color>", 5);
    ArchiveManager::instance->HourCache();
  });
}

void IngameTownActivityManager::RegenerateChirstmasEgg(int count) { _chirstmasEggs->Hide(count); }
void IngameTownActivityManager::RegenerateNewyearFuzi(int count) { _wufus->Hide(count); }
// Takes the egg off the list, so that it is neither saved again nor destroyed by a later Hide. The
// object itself is left to the caller.
void IngameTownActivityManager::OnUseChirstmasEgg(Ref<SceneItem> egg) {
  _chirstmasEggs->Forget(&egg->Host());
}
void IngameTownActivityManager::OnUseWufu(Ref<SceneItem> wufu) { _wufus->Forget(&wufu->Host()); }

std::optional<IngameTownActivityManager::ItemCountPair> IngameTownActivityManager::GetRandomEgg() const {
  if (_allIEggGetItemList.empty()) return {};
  return Random::OneOf(_allIEggGetItemList);
}

std::optional<IngameTownActivityManager::ItemCountPair> IngameTownActivityManager::GetSockGift() {
  // A day before the recorded one counts as taken too: after a gift on day 20000, days 19999 and
  // 20000 refuse and 20001 gives again.
  if (_lastGetSockGiftDay >= GetDay()) {
    CommonUIUtils::AddQuickMsg("今天已经领取过礼物啦，明天再来看看吧！");
    return {};
  }
  const auto gift = GetRandomEgg();
  // The day is recorded only when a gift was drawn. If the list is still empty, the player can try
  // again on the same day.
  if (gift) _lastGetSockGiftDay = GetDay();
  return gift;
}

int IngameTownActivityManager::GetDay() {
  using namespace std::chrono;
  const LocalDate today = ToLocalDate();
  // Built from the calendar date alone, so the number changes at local midnight. 1 January 1970
  // gives 0 and 1 February 1970 gives 31.
  return static_cast<int>(sys_days(year(today.year) / today.month / today.day).time_since_epoch().count());
}

}  // namespace seaside
