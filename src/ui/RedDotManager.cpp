/*
 * Saves and loads the counts under the key "all_red_dot". Loading sends ON_REDDOT_UPDATE after
 * filling the map, so listeners that read it then find the loaded counts.
 */
#include "ui/RedDotManager.h"

#include "core/DataTranslateTool.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"

namespace seaside {

Json RedDotManager::ArchiveSave() {
  return Json::MakeObject({{"all_red_dot", DataTranslateTool::StrIntDictToJson(_all_red_dot)}});
}

void RedDotManager::ArchiveLoad(const Json& json) {
  DataTranslateTool::JsonToStrInt(_all_red_dot, json.At("all_red_dot"));
  InGameManager::instance->MsgDispatcher().SendMessage({MESSAGE_TYPE::ON_REDDOT_UPDATE});
}

}  // namespace seaside
