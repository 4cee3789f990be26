#include "front/AdManager.h"

#include "core/ClockManager.h"

namespace seaside {

void AdManager::OnStartGame() {
  _dayListener = ClockManager::instance->G_Time().dayUpdate.Add(
      [this] { day_watch_litang_count = day_jingxibox_guanggao_count = day_watch_newyearTv_count = 0; });
}

void AdManager::OnEndGame() {
  if (ClockManager::instance) ClockManager::instance->G_Time().dayUpdate.Remove(_dayListener);
}

Json AdManager::ArchiveSave() {
  return Json::MakeObject({{"day_watch_litang_count", day_watch_litang_count},
                           {"day_jingxibox_guanggao_count", day_jingxibox_guanggao_count},
                           {"day_watch_newyearTv_count", day_watch_newyearTv_count},
                           {"flee_func_timestamp", flee_func_timestamp},
                           {"cancel_afdian_count", cancel_afdian_count}});
}

void AdManager::ArchiveLoad(const Json& json) {
  day_watch_litang_count = json.At("day_watch_litang_count").AsInt();
  day_jingxibox_guanggao_count = json.At("day_jingxibox_guanggao_count").AsInt();
  day_watch_newyearTv_count = json.At("day_watch_newyearTv_count").AsInt();
  flee_func_timestamp = json.Get("flee_func_timestamp", flee_func_timestamp);
  cancel_afdian_count = json.Get("cancel_afdian_count", cancel_afdian_count);
}

}  // namespace seaside
