/*
 * Keeps the marks and counters that record what has happened in a game, and once a second lets
 * invokers set or clear marks and triggers play their effects. Invokers run before triggers, so a
 * trigger can act on a mark from the same second. Marks, counters and the remaining triggers go
 * into the save; loading matches saved triggers by id with those already in the list, which must
 * therefore be filled beforehand.
 */
#include "dialog/FateManager.h"

#include "core/ExceptionHandler.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/save/DataTranslateTool.h"
#include "core/time/G_Time.h"
#include "dialog/FateTrigger.h"
#include "dialog/MarkInvoker.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

#include <algorithm>

namespace seaside {

namespace {

using FateCounts = OrderedMap<std::string, int>;

int FateCountOf(const FateCounts& counts, std::string_view key) {
  const int* count = counts.Find(key);
  return count ? *count : 0;
}

void Add(FateCounts& counts, std::string_view key, int more) {
  // Adds in 64 bits, as an overflowing int would be undefined behaviour, and then brings the sum
  // back to 32 bits.
  counts.Set(key, Wrap32(int64_t{FateCountOf(counts, key)} + more));
}

Json FateCountsToJson(const FateCounts& counts) {
  Json list = Json::MakeArray();
  for (const auto& [key, value] : counts) list.Push(Json::MakeObject({{"key", key}, {"value", value}}));
  return list;
}

void LoadFateCounts(FateCounts& counts, const Json& list) {
  // Without a list in the save the present counts stay.
  if (!list.IsArray()) return;
  counts.Clear();
  for (const Json& entry : list.Items()) counts.Set(entry.Get("key", ""), entry.Get("value", 0));
}

void Report(const char* warning, const std::exception& error) {
  Log::Warning(std::string(warning) + ": " + error.what());
  TotalGameManager::instance->TExceptionHandler()->UploadWarnning(warning);
}

}  // namespace

void FateManager::StartUse() {
  // If fate is not in use the checks each second do not run, but marks and counts can still be set
  // and read.
  if (InGameManager::instance->UseFate()) Clock().secondUpdate.Add(this, [this] { secondUpdate(); });
}

// Marks and counts

bool FateManager::HasMark(std::string_view mark) const { return Contains(_allMarks, mark); }

void FateManager::AddMark(const std::string& newMark) {
  // Keeps marks unique and the message rare: a lasting invoker adds its mark again every second
  // while its check holds.
  if (HasMark(newMark)) return;
  _allMarks.push_back(newMark);
  Send(MESSAGE_TYPE::FATE_CHANGED);
}

// Sets the mark as it answers, so a second call gives false until the mark is removed.
bool FateManager::IsFirstTime(const std::string& newMark) {
  if (HasMark(newMark)) return false;
  AddMark(newMark);
  return true;
}

void FateManager::RemoveMark(const std::string& mark) {
  std::erase(_allMarks, mark);
  // Sent even if the mark was not there, unlike in AddMark.
  Send(MESSAGE_TYPE::FATE_CHANGED);
}

int FateManager::GetCountMark(std::string_view mark) const { return FateCountOf(_allCountMarks, mark); }

void FateManager::AddCountMark(std::string_view newMark) { Add(_allCountMarks, newMark, 1); }

int FateManager::GetAchievementCount(std::string_view achievement_id) const {
  return FateCountOf(_achievementDict, achievement_id);
}

void FateManager::AddAchievementCount(std::string_view achievement_id, int count) {
  Add(_achievementDict, achievement_id, count);
  Send(MESSAGE_TYPE::ON_ACHIEVEMENT_UPDATE);
}

// Each second

std::shared_ptr<FateTrigger> FateManager::GetFateTrigger(std::string_view fateId) const {
  for (const std::shared_ptr<FateTrigger>& trigger : _fateTriggers)
    if (trigger->GetUniqueId() == fateId) return trigger;
  return nullptr;
}

void FateManager::secondUpdate() {
  try {
    CheckMarkInvokers();
    CheckAndPlayFateTriggers();
  } catch (const std::exception& error) {
    Report("FateManager::SecondUpdate Warnning", error);
  }
}

void FateManager::CheckMarkInvokers() {
  // Goes backwards because an invoker may be erased on the way: the ones that move up have already
  // been checked. An empty list ends the loop at once.
  for (size_t i = _allMarkInvokers.size(); i-- > 0;) {
    // A copy, not a reference: it keeps the invoker alive, and std::erase must not compare with an
    // element that it is moving.
    const std::shared_ptr<MarkInvoker> invoker = _allMarkInvokers[i];
    if (!invoker->Check()) {
      // The invoker stays in the list, so its mark can come back in a later second.
      RemoveMark(invoker->_markId);
      continue;
    }
    AddMark(invoker->_markId);
    // One that is not lasting leaves after its first success, and from then on no longer takes its
    // mark away.
    if (!invoker->_isInFinity) std::erase(_allMarkInvokers, invoker);
  }
}

void FateManager::CheckAndPlayFateTriggers() {
  try {
    for (const std::shared_ptr<FateTrigger>& trigger : _fateTriggers) {
      // A used-up trigger is still in the list if a later one threw.
      if (trigger->_lastUseCount < 1 || !trigger->CheckFateTrigger()) continue;
      // Marks are used up before the effect plays, so a mark that the effect sets anew is kept.
      if (trigger->_consumeMark)
        for (const std::string& mark : trigger->_needMarkList) RemoveMark(mark);
      trigger->PlayFateTriggerEffect();
      // Counted after the effect, so an effect that throws does not cost a use.
      --trigger->_lastUseCount;
    }
    // Waits for the end of the loop, since erasing inside it would invalidate the loop's
    // iterators.
    std::erase_if(_fateTriggers, [](const auto& trigger) { return trigger->_lastUseCount < 1; });
  } catch (const std::exception& error) {
    // An exception ends this pass; the triggers after the failing one have to wait for the next
    // second.
    Report("FateManager Warnning", error);
  }
}

// Saves

Json FateManager::ArchiveSave() {
  Json triggers = Json::MakeArray();
  for (const std::shared_ptr<FateTrigger>& trigger : _fateTriggers) triggers.Push(trigger->ArchiveSave());
  return Json::MakeObject({{"fate_trigger_list", triggers},
                           {"mark_list", DataTranslateTool::StrListToJson(_allMarks)},
                           {"achievement_dict", FateCountsToJson(_achievementDict)},
                           {"count_mark_list", FateCountsToJson(_allCountMarks)}});
}

void FateManager::ArchiveLoad(const Json& json) {
  std::vector<std::shared_ptr<FateTrigger>> alive;
  for (const Json& saved : json["fate_trigger_list"].Items()) {
    const std::shared_ptr<FateTrigger> trigger = GetFateTrigger(saved.Get("fate_id", ""));
    // A saved trigger that is no longer in the list is passed over.
    if (!trigger) continue;
    trigger->ArchiveLoad(saved);
    alive.push_back(trigger);
  }
  // Triggers that the save lacks are dropped, as used-up ones are not saved. With A, B and C in
  // the list and A and C in the save, B goes and does not play again.
  std::erase_if(_fateTriggers, [&](const auto& trigger) { return !Contains(alive, trigger); });
  DataTranslateTool::JsonToStrList(_allMarks, json.At("mark_list"));
  LoadFateCounts(_achievementDict, json["achievement_dict"]);
  LoadFateCounts(_allCountMarks, json["count_mark_list"]);
}

}  // namespace seaside
