#include "dialog/FateManager.h"

#include "core/DataTranslateTool.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "dialog/FateTrigger.h"

#include <algorithm>

namespace seaside {

bool FateManager::HasMark(std::string_view mark) const {
  return std::find(_mark_list.begin(), _mark_list.end(), mark) != _mark_list.end();
}

void FateManager::AddMark(const std::string& mark) {
  if (HasMark(mark)) return;
  _mark_list.push_back(mark);
  InGameManager::instance->MsgDispatcher().SendMessage({MESSAGE_TYPE::FATE_CHANGED});
}

void FateManager::RemoveMark(const std::string& mark) {
  std::erase(_mark_list, mark);
  InGameManager::instance->MsgDispatcher().SendMessage({MESSAGE_TYPE::FATE_CHANGED});
}

std::shared_ptr<FateTrigger> FateManager::GetFateTrigger(std::string_view fateId) const {
  for (const std::shared_ptr<FateTrigger>& trigger : _fateTriggers)
    if (trigger->GetUniqueId() == fateId) return trigger;
  return nullptr;
}

Json FateManager::ArchiveSave() {
  return Json::MakeObject({{"fate_trigger_list", Json::MakeArray()},
                           {"mark_list", DataTranslateTool::StrListToJson(_mark_list)},
                           {"achievement_dict", Json::MakeArray()},
                           {"count_mark_list", Json::MakeArray()}});
}

void FateManager::ArchiveLoad(const Json& json) {
  DataTranslateTool::JsonToStrList(_mark_list, json.At("mark_list"));
}

}  // namespace seaside
